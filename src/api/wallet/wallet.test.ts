/*
 * Renders the wallet hooks against stubbed endpoints and mostly counts requests, since what
 * matters is when the cache answers and when the backend is asked. The stub objects are changed in
 * the middle of a test to make a later request fail or recover. The cases cover secrets that must
 * not be kept, cached assets, paging and duplicates, and the conditions and timers of swaps.
 */
import { act, waitFor } from '@testing-library/react-native';
import { getPersistence } from '@/api/cache/queryDefaults';
import { renderWithApi } from '@/testing/renderWithApi';
import { useFetchWalletChainNativeAsset } from './chainNativeAsset';
import { useWalletActivity } from './holdings';
import { useSearchWalletSendTargets } from './payments';
import { useSwapPrice, useSwapQuote } from './swaps';
import { buildWalletResourceKey, useFetchWalletResource } from './walletResource';

test('a wallet resource is requested for every use, and neither kept nor persisted', async () => {
  const answer = { status: 200, body: { result: { resource: { value: 'secret' } } } };
  const responses = { 'POST /v2/wallet/resource': answer };
  const { result, requests, queryClient } = await renderWithApi(useFetchWalletResource, responses);
  // Two calls made at the same time share one request. The call further down, made after they
  // finished, has to send its own.
  const [first] = await Promise.all([result.current('key'), result.current('key')]);
  expect([first.resource.value, requests.length]).toEqual(['secret', 1]);
  await result.current('key');
  expect(requests).toHaveLength(2);

  const queryKey = buildWalletResourceKey({ name: 'key' });
  expect(getPersistence(queryKey)).toBe('never');
  // The entry is removed shortly after its use rather than at once, so the test waits for it.
  await waitFor(() => expect(queryClient.getQueryState(queryKey)).toBeUndefined());

  // The wallet's connection tries again itself.
  answer.status = 400;
  await expect(result.current('key')).rejects.toThrow('status 400');
  // One more than before: a 400 is not tried again.
  expect(requests).toHaveLength(3);
});

test('a native asset is served from the cache while fresh, and a failure is returned', async () => {
  const responses = { 'GET /v2/wallet/chain-native-asset': { status: 200, body: { result: { price: 2 } } } };
  const { result, requests, queryClient } = await renderWithApi(useFetchWalletChainNativeAsset, responses);
  // Without retries for chain 10, the failure below comes back at once.
  queryClient.setQueryDefaults(['walletChainNativeAsset', 10], { retry: false });
  // The second round falls within the minute in which the entry is fresh, so one request serves
  // both.
  for (const _ of [1, 2])
    expect(await result.current({ chainId: 1 })).toEqual({ data: { price: 2 }, error: null });
  expect(requests).toHaveLength(1);

  responses['GET /v2/wallet/chain-native-asset'].status = 400;
  // Another chain than before, because chain 1 would still be answered from the cache.
  expect(await result.current({ chainId: 10 })).toEqual({ data: null, error: expect.any(Error) });
});

test('the cursor "e30" ends the activity, and send targets are listed once', async () => {
  const user = { type: 'user', user: { zun: 1 }, address: '0xa' };
  // The first two share an address but differ in kind, and the last two differ in letter case, so
  // all three must stay. The answer below repeats the user, and four targets become three.
  const targets = [user, { type: 'address', address: '0xa' }, { type: 'address', address: '0xA' }];
  const { result, requests } = await renderWithApi(
    () => ({
      activity: useWalletActivity({ params: { address: '0xa' } }),
      search: useSearchWalletSendTargets({ params: { query: '', limit: 15 } }),
    }),
    {
      'GET /v2/wallet/activity': { body: { result: { activity: [] }, next: { cursor: 'e30' } } },
      'GET /v2/wallet/send-search': { body: { result: { targets: [...targets, user] } } },
    },
  );
  await waitFor(() =>
    expect([result.current.activity.flatData, result.current.search.flatData]).toEqual([[], targets]),
  );
  // Asking for another page must send nothing: the two requests are the first page of each list.
  await act(() => result.current.activity.fetchNextPage());
  expect(requests).toHaveLength(2);
});

const swap = {
  sellChainId: 1,
  sellToken: '0xa',
  sellAmount: '5',
  buyChainId: 1,
  buyToken: '0xb',
  taker: '0xc',
};

test('prices are asked for only once the choice is complete, and quotes only when enabled', async () => {
  const { result, requests, unmount } = await renderWithApi(
    () => {
      // This hook and the next two must stay silent: the amount is zero, the taker is missing, and
      // the quote is switched off. The last hook alone may send a request.
      useSwapPrice({ ...swap, sellAmount: '0' });
      useSwapPrice({ ...swap, taker: undefined });
      useSwapQuote({ ...swap, enabled: false });
      return useSwapPrice(swap).data?.price;
    },
    { 'GET /v2/swaps/get-price': { body: { result: { price: { success: false } } } } },
  );
  await waitFor(() => expect(result.current).toEqual({ success: false }));
  await unmount();
  // A set, because the price is asked for again every 5 seconds and a slow run may repeat the same
  // request.
  expect([...new Set(requests)]).toEqual([expect.stringMatching(/get-price.*sellAmount=5.*taker=0xc/)]);
});

test('a quote that could not be renewed is asked for again within seconds', async () => {
  const answer = { status: 200, body: { result: { quote: { success: false } } } };
  const responses = { 'GET /v2/swaps/get-quote': answer };
  const { result, unmount } = await renderWithApi(() => useSwapQuote({ ...swap, enabled: true }), responses);
  await waitFor(() => expect(result.current.isSuccess).toBe(true));
  // Switched on after the first answer, as waiting for that used real time. The refetch below then
  // starts the renewal timer on the fake clock.
  jest.useFakeTimers();
  const pass = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(seconds * 1000));
  await act(() => result.current.refetch());
  answer.status = 404;
  // Just past the 30 seconds between quotes, so the renewal has run and met the 404.
  await pass(31);
  expect(result.current.isError).toBe(true);
  answer.status = 200;
  // Enough for the 5 seconds that apply after an error. With the usual 30, the error would still
  // be there.
  await pass(6);
  expect(result.current.isError).toBe(false);
  jest.useRealTimers();
  await unmount();
});
