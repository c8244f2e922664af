import { pagedFamily } from '@/api/cache/family';
import { requireResult } from '@/api/client/requireResult';

/** The ledger. The balance is on the first page. */
export const {
  buildKey: buildZintTransactionsKey,
  buildFetcher: buildZintTransactionsFetcher,
  use: useZintTransactions,
  useInvalidate: useInvalidateZintTransactions,
} = pagedFamily({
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
