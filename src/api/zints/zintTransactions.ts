import { pagedFamily } from '@/api/cache/family';
import { requireResult } from '@/api/client/requireResult';

/** The ledger, with the balance on its first page. Refreshed on mount, since gifts arrive at any time. */
const zintTransactions = pagedFamily({
  key: () => ['zintTransactions'],
  fetch: async ({ apiClient }, _: object, cursor) =>
    requireResult(
      'getZintTransactions',
      await apiClient.getZintTransactions({ cursor, limit: 15 }),
      'transactions',
    ),
  itemsOf: page => page.result.transactions,
  idOf: ({ type, memo, timestamp }) => `${type}:${memo}:${timestamp}`,
});

export const { buildKey: buildZintTransactionsKey, useWithRefreshOnMount: useZintTransactions } =
  zintTransactions;
