import { act } from '@testing-library/react-native';
import { deserialize, serialize } from '@/api/cache/storedTexts';
import { renderWithApi } from '@/testing/renderWithApi';
import { base } from './chains';
import { useWalletPendingTransactions } from './pendingTransactions';

const mockNonces: Record<string, number> = { '0x01': 4, '0x02': 5 };
const mockRpc = {
  getPublicClient: async () => ({
    getTransaction: async ({ hash }: { hash: string }) =>
      hash in mockNonces ? { nonce: mockNonces[hash] } : Promise.reject(new Error('Not found')),
  }),
};
jest.mock('./rpc/EthereumRpc', () => ({ useEthereumRpc: () => mockRpc }));

const sent = (txHash: string) => ({
  address: '0xa1',
  chain: base,
  txHash,
  request: { to: '0xb2', value: 10n ** 20n, chain: base } as const,
  metadata: { type: 'send', target: { type: 'user', zun: 3 } } as const,
});

test('entries have their own nonce or none, and survive the persisted cache', async () => {
  const { result, queryClient } = await renderWithApi(useWalletPendingTransactions, {});
  expect(result.current.pendingTransactions).toEqual([]);
  const { addPendingTransaction, removePendingTransaction } = result.current;
  for (const hash of ['0x01', '0x02', '0x03']) await act(() => addPendingTransaction(sent(hash)));
  expect(result.current.pendingTransactions.map(({ nonce }) => nonce)).toEqual([4, 5, undefined]);

  await act(() => removePendingTransaction('0x01'));
  const key = ['pending-transactions'];
  const stored = serialize(queryClient.getQueryData(key));
  await act(async () => queryClient.setQueryData(key, []));
  await act(async () => queryClient.setQueryData(key, deserialize(stored)));
  await act(() => queryClient.invalidateQueries());

  expect(stored).not.toContain('rpcUrls');
  expect(result.current.getPendingTransaction('0x01')).toBeUndefined();
  expect(result.current.getPendingTransaction('0x02')).toMatchObject({
    chain: base,
    request: { value: 10n ** 20n },
  });
});
