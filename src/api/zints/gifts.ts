import { recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';
import { isUnsettled, settlePurchase, withIdempotencyKey } from './withIdempotencyKey';
import { buildZintTransactionsKey } from './zintTransactions';

type Gift = InputOf<'canGiftZints'>;

const oneDay = 24 * 60 * 60 * 1000;

const purchaseAt = (time: number, { targetZun, amount }: Gift) =>
  `gift:${targetZun}:${amount}:${new Date(time).toDateString()}`;

/**
 * Each day's gift is a new one. But one whose response was lost in the evening is often sent again in the morning.
 */
const purchaseOf = (gift: Gift) => {
  const yesterdays = purchaseAt(Date.now() - oneDay, gift);
  return isUnsettled(yesterdays) ? yesterdays : purchaseAt(Date.now(), gift);
};

const canGiftZintsFamily = recordFamily({
  key: ({ targetZun, amount }: Partial<Gift>) => compactQueryKey(['canGiftZints', targetZun, amount]),
  fetch: async ({ apiClient }, gift: Gift) => {
    const { result } = requireResult('canGiftZints', await apiClient.canGiftZints(gift), 'zintsBalance');
    // The sender is told so, which makes tomorrow's gift a new one rather than a retry.
    if (result.alreadyGiftedToday) settlePurchase(purchaseOf(gift));
    return result;
  },
  options: { staleTime: 0, persist: 'never' },
});

export const { use: useCanGiftZints } = canGiftZintsFamily;

export const useGiftZints = defineWrite({
  call: ({ apiClient }, gift: Gift & { memo: string }) =>
    withIdempotencyKey(
      purchaseOf(gift),
      async idempotencyKey => (await apiClient.giftZints({ ...gift, idempotencyKey })).data.result,
    ),
  // The daily limit and the balance apply to every recipient. The sender learns of the gift before they are read anew.
  invalidates: () => [buildZintTransactionsKey(), canGiftZintsFamily.buildKey()],
});
