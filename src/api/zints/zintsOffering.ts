import { recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';

/** The zint price of an on-chain action; `offering` is absent if it can't be paid in zints. */
export const {
  buildKey: buildZintsOfferingKey,
  buildFetcher: buildZintsOfferingFetcher,
  use: useZintsOffering,
} = recordFamily({
  key: ({ onchainTransactionType }: Partial<InputOf<'getZintsOffering'>>) =>
    compactQueryKey(['zintsOffering', onchainTransactionType]),
  fetch: async ({ apiClient }, parameters: InputOf<'getZintsOffering'>) =>
    requireResult('getZintsOffering', await apiClient.getZintsOffering(parameters)).result,
});
