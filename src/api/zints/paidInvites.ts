import { recordFamily } from '@/api/cache/family';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import { useInterval } from '@/utilities/hooks';
import { isUnsettled, withIdempotencyKey } from './withIdempotencyKey';
import { buildZintTransactionsKey } from './zintTransactions';

const offering = recordFamily({
  key: () => ['inviteWithZintsOffering'],
  fetch: async ({ apiClient }) =>
    requireResult('getInviteWithZintsOffering', await apiClient.getInviteWithZintsOffering(), 'offering')
      .result,
  // Every opening asks again: a cached balance may be from before a payment.
  options: { staleTime: 0 },
});

export const useInviteWithZintsOfferingWithRefreshOnMount = () => {
  const query = offering.useWithRefreshOnMount();
  useInterval(query.refetch, 60_000);
  return query;
};

const purchase = 'invite';

export const mayHavePaidForInvite = () => isUnsettled(purchase);

export const useCreateInvite = defineWrite({
  call: ({ apiClient }) =>
    withIdempotencyKey(
      purchase,
      async idempotencyKey =>
        requireResult('createInvite', await apiClient.createInvite({ idempotencyKey }), 'inviteUrl').result,
    ),
  invalidates: () => [buildZintTransactionsKey(), offering.buildKey()],
  // The invite may have been paid for, so the balance can differ.
  refetchesAfterFailure: true,
});
