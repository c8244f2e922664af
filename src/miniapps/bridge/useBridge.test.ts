import { renderHook } from '@testing-library/react-native';
import { useLayoutEffect } from 'react';
import { eventually } from '@/testing/eventually';
import { useExposeWebViewToEndpoint, useWebViewRpcEndpoint } from './useBridge';

const origin = 'https://tidepool.test';

test('a page gets a reply to each message, also while the app renders', async () => {
  const send = jest.fn();
  const page = { current: { reload: () => {}, send } };
  const { rerender } = await renderHook(
    ({ id }: { id: number }) => {
      const { endpoint, onMessage } = useWebViewRpcEndpoint(page, origin);
      const sdk = { id: async () => id, addFrame: async () => {}, signIn: async () => {} };
      useExposeWebViewToEndpoint({ endpoint, sdk, frameOrigin: origin });
      // The message arrives after the render, and before its other effects.
      useLayoutEffect(() => {
        if (id) onMessage({ url: origin, data: JSON.stringify({ id, member: 'id' }) });
      });
    },
    { initialProps: { id: 0 } },
  );
  await rerender({ id: 1 });
  await rerender({ id: 2 });
  await eventually(() =>
    expect(send.mock.calls.map(([{ windowMessage }]) => windowMessage.id)).toEqual([1, 2]),
  );
});
