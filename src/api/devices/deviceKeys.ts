import { type FamilyTools, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';
import type { InputOf } from '@/api/operations/operations';

type OfUser = { zun: number };

const directQuibKeysByAccount = recordFamily({
  key: ({ zun }: Partial<OfUser>) => compactQueryKey(['directQuibKeysByAccount', zun]),
  fetch: async ({ apiClient }: FamilyTools, { zun }: OfUser) =>
    (await apiClient.getDirectQuibKeysByAccount({ zun })).data,
});

export const useDeleteDirectQuibKeysByInbox = defineWrite({
  call: async ({ apiClient }, { inboxId }: OfUser & { inboxId: string }) => {
    await apiClient.deleteDirectQuibKeysByInbox({ inboxId });
  },
  invalidates: ({ zun }) => [directQuibKeysByAccount.buildKey({ zun })],
});

export const useMarkKeyAsDead = defineWrite({
  call: async ({ apiClient }, key: InputOf<'markDirectQuibKeyAsDead'>) => {
    await apiClient.markDirectQuibKeyAsDead(key);
  },
});
