/*
 * Covers the requests around sending money: finding a primary address, suggesting and searching
 * targets, and telling the backend about a payment or transaction. Suggestions and search share
 * options that refetch on mount and keep their answers out of persistent storage. Search results
 * are paged, and the same key function gives the targets their ids and removes repeated ones.
 */
import { type FamilyTools, pagedFamily, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';
import type { ApiWalletSendTarget } from '@/api/records/Wallet';
import { uniqueBy } from '@/utilities/uniqueBy';

/** Money goes to these addresses, so one from an earlier run must not be offered. */
const offeredAddresses = { staleTime: 0, refetchOnMount: 'always', persist: 'never' } as const;

export const { useNonSuspense: useNonSuspensePrimaryAddress } = recordFamily({
  key: ({ zun }: { zun?: number }) => compactQueryKey(['primaryAddress', zun]),
  fetch: async ({ apiClient }: FamilyTools, parameters: { zun: number }) =>
    requireResult('getPrimaryAddress', await apiClient.getPrimaryAddress(parameters)).result,
});

const walletSendSuggestionsFamily = recordFamily({
  // The request takes no parameters, so there is one entry for the suggestions.
  key: () => ['walletSendSuggestions'],
  fetch: async ({ apiClient }: FamilyTools) =>
    requireResult('walletSendSuggestions', await apiClient.walletSendSuggestions(), 'suggestions').result
      .suggestions,
  options: offeredAddresses,
});

export const {
  useNonSuspense: useWalletSendSuggestionsQuery,
  useInvalidate: useInvalidateWalletSendSuggestions,
} = walletSendSuggestionsFamily;

/** Undefined for a kind of target that this build doesn't know. */
const apiWalletSendTargetKeyExtractor = (target: ApiWalletSendTarget) => {
  // The prefix keeps the kinds apart: user 1 becomes "zun:1" and a bare address "address:0xa",
  // even if that address belongs to the user. Letter case counts, so 0xa and 0xA are two targets.
  if (target.type === 'user') return `zun:${target.user.zun}`;
  return target.type === 'address' ? `address:${target.address}` : undefined;
};

type TargetSearch = InputOf<'searchWalletSendTargets'>;

const targets = pagedFamily({
  key: ({ query, cursor, limit }: Partial<TargetSearch>) =>
    compactQueryKey(['searchWalletSendTargets', query, cursor, limit]),
  fetch: async ({ apiClient }: FamilyTools, search: TargetSearch, cursor) => {
    // The page's cursor comes after the spread and so replaces one in the search itself. Without
    // that order, a search with its own cursor would load the same page again and again.
    const response = await apiClient.searchWalletSendTargets({ ...search, cursor });
    const { result, next } = requireResult('searchWalletSendTargets', response, 'targets');
    // The page keeps next beside its items, so the cursor isn't lost when the result is unwrapped.
    return { items: result.targets, next };
  },
  itemsOf: page => page.items,
  idOf: (target: ApiWalletSendTarget) => apiWalletSendTargetKeyExtractor(target) ?? '',
  options: offeredAddresses,
});

const { useNonSuspense: useTargets } = targets;

export const useSearchWalletSendTargets = ({ params }: { params: TargetSearch }) => {
  // The data is undefined until the first page is there, and stays so, which lets a reader tell
  // loading from an empty result. Duplicates are removed over the joined pages, not page by page.
  const { flatData, ...list } = useTargets(params);
  return { ...list, flatData: flatData && uniqueBy(flatData, apiWalletSendTargetKeyExtractor) };
};

export const useCompletePeerToPeerPayment = defineWrite({
  call: async ({ apiClient }, payment: InputOf<'completePeerToPeerPayment'>) =>
    (await apiClient.completePeerToPeerPayment(payment)).data.result,
});

/**
 * Waits for the request and passes on its failure, but resolves to undefined, as void discards the
 * response.
 */
export const useRecordWalletTransaction = defineWrite({
  call: async ({ apiClient }, { params }: { params: InputOf<'recordWalletTransaction'> }) =>
    void (await apiClient.recordWalletTransaction(params)),
});
