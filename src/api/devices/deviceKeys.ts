/*
 * Reads the direct quib keys of an account and caches the response's `data` under a key that
 * contains its `zun`.
 */
import { type FamilyTools, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';

type OfUser = { zun: number };

/** @public */
export const directQuibKeysByAccount = recordFamily({
  key: ({ zun }: Partial<OfUser>) => compactQueryKey(['directQuibKeysByAccount', zun]),
  fetch: async ({ apiClient }: FamilyTools, { zun }: OfUser) =>
    (await apiClient.getDirectQuibKeysByAccount({ zun })).data,
});
