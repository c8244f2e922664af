import { render, renderHook } from '@testing-library/react-native';
import { useEffect } from 'react';
import type { VellomireApiClient } from './VellomireApiClient';
import { useVellomireApiClient, VellomireApiClientProvider } from './VellomireApiClientProvider';

type CallerProps = { address?: string; call: (client: VellomireApiClient) => void };

const Caller = ({ address, call }: CallerProps) => {
  const { apiClient } = useVellomireApiClient();
  // biome-ignore lint/correctness/useExhaustiveDependencies: call again when the address changes
  useEffect(() => call(apiClient), [apiClient, call, address]);
  return null;
};

test('the client is stable and gets new options before children can call it', async () => {
  const clients: VellomireApiClient[] = [];
  const addresses: unknown[] = [];
  const call = (client: VellomireApiClient) => {
    clients.push(client);
    addresses.push(client.options.meta?.address);
    client.updateOptions({ getAuthToken: async () => ({ secret: 's' }), meta: { zun: 7 } });
  };
  const app = (address?: string) => (
    <VellomireApiClientProvider meta={{ address, deviceId: 'd' }} signMessage={async () => ''}>
      <Caller address={address} call={call} />
    </VellomireApiClientProvider>
  );

  const { rerender } = await render(app());
  await rerender(app('0xa'));
  expect(addresses).toEqual([undefined, '0xa']);
  expect(clients[1]).toBe(clients[0]);
  expect(clients[0]?.options.meta).toEqual({ address: '0xa', deviceId: 'd', zun: 7 });
  expect(await clients[0]?.options.getAuthToken?.()).toEqual({ secret: 's' });
});

test('outside the provider there is a client, but signing throws', async () => {
  const { result } = await renderHook(useVellomireApiClient);
  expect(result.current.apiClient.options.timeoutRetryDecayFactor).toBe(0.3);
  expect(() => result.current.signMessage('x')).toThrow('outside VellomireApiClientProvider');
});
