/*
 * Tests when the purchases provider asks the store for products, using a fake store and a product
 * catalog already in the query cache. Each test installs its store functions before rendering,
 * then reads the offering through the hook.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { AppState } from 'react-native';
import { createQueryClient } from '@/api/cache/createQueryClient';
import { buildProductCatalogKey } from '@/api/purchases/productCatalog';
import { purchaseStore } from '@/platform/purchaseStore';
import { InAppPurchasesProvider, useInAppPurchases } from './InAppPurchases';

// Both tests fill this one shared object with `Object.assign`, so each must replace every function
// it relies on.
jest.mock('@/platform/purchaseStore', () => ({ purchaseStore: { isAvailable: true } }));

const open = async () => {
  const queryClient = createQueryClient();
  // An offering needs the catalog as well as the store's own product, hence the same `account` id
  // in both.
  queryClient.setQueryData(buildProductCatalogKey(), { catalog: [{ productId: 'account' }] });
  const wrapper = ({ children }: PropsWithChildren) => (
    <QueryClientProvider client={queryClient}>
      <InAppPurchasesProvider>{children}</InAppPurchasesProvider>
    </QueryClientProvider>
  );
  return (await renderHook(useInAppPurchases, { wrapper })).result;
};

test.each([
  ['once it is connected', true],
  ['and failed to connect', false],
])('products are requested from the store %s', async (_when, isReachable) => {
  let isConnected = false;
  const connection = Promise.withResolvers<void>();
  // Rejects until `connect` has succeeded, so a provider that asks too early ends up without the
  // price.
  const ask = async <StubResponse,>(response: StubResponse) => {
    if (!isConnected) throw new Error('not prepared');
    return response;
  };
  Object.assign(purchaseStore, {
    connect: async () => {
      await connection.promise;
      if (!isReachable) throw new Error('no store on this phone');
      isConnected = true;
      return () => {};
    },
    getProducts: () => ask([{ productId: 'account', localizedPrice: '5 €' }]),
    getPurchasedProductIds: () => ask([]),
  });

  const result = await open();
  // Released only after rendering, which leaves time for a premature request to fail.
  connection.resolve();
  // Initialization must finish even when connecting fails; otherwise this wait would time out in
  // the second case.
  await waitFor(() => expect(result.current.isInitialized).toBe(true));
  expect(result.current.isConnected).toBe(isReachable);
  expect(result.current.getAvailableOffering({ productId: 'account' })?.localizedPrice).toBe(
    isReachable ? '5 €' : undefined,
  );
});

test('products that the store could not list are requested again when the app is reopened', async () => {
  // The spy has to be in place before rendering, or it would miss the provider's listener.
  const listen = jest.spyOn(AppState, 'addEventListener');
  const getProducts = jest.fn(async () => [{ productId: 'account', localizedPrice: '5 €' }]);
  // Only the first request fails; later ones fall back to the list above.
  getProducts.mockRejectedValueOnce(new Error('not now'));
  Object.assign(purchaseStore, {
    connect: async () => () => {},
    getProducts,
    getPurchasedProductIds: async () => [],
  });
  const result = await open();
  await waitFor(() => expect(result.current.isInitialized).toBe(true));
  expect(result.current.getAvailableOffering({ productId: 'account' })).toBeUndefined();

  await act(async () => {
    // Plays the return to the foreground by calling each recorded handler, the second argument of
    // `addEventListener`.
    for (const [, onChange] of listen.mock.calls) onChange('active');
  });
  expect(result.current.getAvailableOffering({ productId: 'account' })).toBeDefined();
});
