import { recordFamily } from '@/api/cache/family';
import { invalidate } from '@/api/cache/invalidate';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';
import { withIdempotencyKey } from './withIdempotencyKey';
import { buildZintTransactionsKey } from './zintTransactions';

type Gift = InputOf<'canGiftZints'>;

const canGiftZintsFamily = recordFamily({
  key: ({ targetZun, amount }: Partial<Gift>) => compactQueryKey(['canGiftZints', targetZun, amount]),
  fetch: async ({ apiClient }, gift: Gift) =>
    requireResult('canGiftZints', await apiClient.canGiftZints(gift), 'zintsBalance').result,
  options: { staleTime: 0, persist: 'never' },
});

export const { use: useCanGiftZints } = canGiftZintsFamily;

export const useGiftZints = defineWrite({
  call: ({ apiClient }, gift: Gift & { memo: string }) =>
    // Tomorrow's gift to the same person is a new one, not a retry.
    withIdempotencyKey(
      `gift:${gift.targetZun}:${gift.amount}:${new Date().toDateString()}`,
      async idempotencyKey => (await apiClient.giftZints({ ...gift, idempotencyKey })).data.result,
    ),
  onSuccess: ({ queryClient }) =>
    Promise.all([
      invalidate(queryClient, buildZintTransactionsKey()),
      // The daily limit and the balance apply to every recipient.
      invalidate(queryClient, canGiftZintsFamily.buildKey()),
    ]),
});
