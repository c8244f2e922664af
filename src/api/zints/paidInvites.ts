import { recordFamily } from '@/api/cache/family';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import { useInterval } from '@/utilities/hooks';
import { isUnsettled, runningPurchase, withIdempotencyKey } from './withIdempotencyKey';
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

const oneHour = 60 * 60 * 1000;

/** The link of the last invite, until its buyer has copied, shared or closed it. */
export const boughtInvite = () => runningPurchase<string>(purchase, oneHour);

export const useCreateInvite = defineWrite({
  call: async ({ apiClient }) => {
    const bought = boughtInvite();
    // The response may have come in another tab, since this one offered an invite.
    const boughtUrl = bought.find();
    if (boughtUrl) return boughtUrl;
    return withIdempotencyKey(purchase, async idempotencyKey => {
      const response = await apiClient.createInvite({ idempotencyKey });
      const { inviteUrl } = requireResult('createInvite', response, 'inviteUrl').result;
      bought.note(inviteUrl);
      return inviteUrl;
    });
  },
  invalidates: () => [buildZintTransactionsKey(), offering.buildKey()],
  // The invite may have been paid for, so the balance can differ.
  refetchesAfterFailure: true,
});
