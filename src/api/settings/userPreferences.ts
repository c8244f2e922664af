/*
 * Caches the viewer's preferences under one key, with hooks that read them with or without
 * suspense and a write that merges changed settings into the cached copy. The family itself treats
 * its data as fresh for a day, but both reading hooks pass a staleTime of zero unless the caller
 * gives another.
 */
import { editQueryData } from '@/api/cache/editQueryData';
import { recordFamily, useFamilyTools } from '@/api/cache/family';
import { useSuspenseQuery } from '@/api/cache/suspenseQueries';
import { defineWrite, endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { ResponseOf } from '@/api/operations/operations';

/**
 * In milliseconds: 24 × 60 × 60 × 1000.
 */
const oneDay = 86_400_000;

const userPreferences = recordFamily({
  key: () => ['userPreferences'],
  fetch: async ({ apiClient }) =>
    requireResult('getUserPreferences', await apiClient.getUserPreferences(), 'preferences'),
  options: { staleTime: oneDay, gcTime: oneDay },
});

export const {
  buildKey: buildUserPreferencesKey,
  useFetch: useFetchUserPreferences,
  useFetchThroughCache: useFetchUserPreferencesThroughCache,
  usePrefetch: usePrefetchUserPreferences,
} = userPreferences;

type Freshness = { staleTime?: number };

/** Returns the cached settings immediately and, by default, refetches on mount. */
export const useUserPreferences = ({ staleTime = 0 }: Freshness = {}) =>
  useSuspenseQuery({
    queryKey: buildUserPreferencesKey(),
    queryFn: userPreferences.buildFetcher(useFamilyTools(), {}),
    staleTime,
  });

/**
 * Passes zero by default, like the suspense hook, in place of the family's day.
 */
export const useNonSuspenseUserPreferences = ({ staleTime = 0 }: Freshness = {}) =>
  userPreferences.useNonSuspense({}, { staleTime });

/** Changes the given settings only. */
export const useSetUserPreferences = defineWrite({
  call: endpoint('setUserPreferences'),
  // Without this, the old value would show until the refetch ends.
  onSuccess: ({ queryClient }, { preferences }) =>
    editQueryData<ResponseOf<'getUserPreferences'>>(queryClient, buildUserPreferencesKey(), ({ result }) => ({
      result: { preferences: { ...result.preferences, ...preferences } },
    })),
  // The edit above only merges what was sent; the refetch brings the backend's own values.
  invalidates: () => [buildUserPreferencesKey()],
  refetchesAfterFailure: true,
});
