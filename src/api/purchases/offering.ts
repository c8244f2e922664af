/*
 * Caches one offering per on-chain transaction type, with the key builder, fetcher and hook taken
 * from one family so that they agree on the key.
 */
import { recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';

/** The store product that pays for an on-chain action. */
export const {
  buildKey: buildOfferingKey,
  buildFetcher: buildOfferingFetcher,
  use: useOffering,
} = recordFamily({
  // The type may be left out here, though fetch requires it.
  key: ({ onchainTransactionType }: Partial<InputOf<'getOffering'>>) =>
    compactQueryKey(['offering', onchainTransactionType]),
  fetch: async ({ apiClient }, parameters: InputOf<'getOffering'>) =>
    requireResult('getOffering', await apiClient.getOffering(parameters), 'offering').result,
});
