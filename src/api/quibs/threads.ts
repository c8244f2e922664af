import { useState } from 'react';
import { pagedFamily, recordFamily, useFamilyTools } from '@/api/cache/family';
import { globalQuibs } from '@/api/cache/globalCaches';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { Result } from '@/api/operations/operation';
import { identifiableQuibs, type QuibRecord } from '@/api/records/QuibRecord';
import type { ThreadResult } from '@/api/records/ThreadResult';

const limit = 15;

const quibsOfPage = {
  itemsOf: (page: Result<ThreadResult>) => page.result.quibs,
  idOf: (quib: QuibRecord) => quib.hash,
};

/** For prefetches that must not change what other views show. */
type GlobalCacheOption = { shouldAvoidUpdatingGlobalCache?: boolean };

const thread = pagedFamily({
  key: ({ quibHash }: Partial<{ quibHash: string }>) => compactQueryKey(['thread', quibHash]),
  fetch: async ({ apiClient, merge }, parameters: { quibHash: string } & GlobalCacheOption, cursor) => {
    const { quibHash, shouldAvoidUpdatingGlobalCache } = parameters;
    const { data } = await apiClient.getThread({ quibHash, cursor, limit });
    const withReplies = data.result.quibs.flatMap(quib => [quib, ...identifiableQuibs(quib?.replies?.quibs)]);
    if (!shouldAvoidUpdatingGlobalCache) merge.quibs(withReplies);
    return data;
  },
  ...quibsOfPage,
});

export const {
  buildKey: buildThreadKey,
  buildFetcher: buildThreadFetcher,
  useNonSuspense: useNonSuspenseThread,
  useNonSuspenseWithRefreshOnMount: useThreadWithRefreshOnMount,
} = thread;

type QuibAddress = { username: string; hashPrefix: string };

export const { use: useUserQuib } = recordFamily({
  key: ({ username, hashPrefix }: Partial<QuibAddress>) =>
    compactQueryKey(['userQuib', username, hashPrefix]),
  fetch: async ({ apiClient, queryClient }, { username, hashPrefix }: QuibAddress) => {
    const { data } = await apiClient.getUserQuib({ username, hashPrefix });
    globalQuibs.merge(queryClient, data.result.quib);
    return data;
  },
});

type ThreadAddress = { username: string; quibHashPrefix: string };

export const { useNonSuspenseWithRefreshOnMount: useUserThreadQuibsWithRefreshOnMount } = pagedFamily({
  key: ({ username, quibHashPrefix }: Partial<ThreadAddress>) =>
    compactQueryKey(['userThreadQuibs', username, quibHashPrefix]),
  fetch: async ({ apiClient, merge }, parameters: ThreadAddress & GlobalCacheOption, cursor) => {
    const { username, quibHashPrefix, shouldAvoidUpdatingGlobalCache } = parameters;
    const { data } = await apiClient.getUserThreadQuibs({
      quibHashPrefix,
      cursor,
      username: username.toLowerCase(),
      limit,
    });
    if (!shouldAvoidUpdatingGlobalCache) merge.quibs(data.result.quibs);
    return data;
  },
  ...quibsOfPage,
});

const hiddenReplies = pagedFamily({
  key: ({ focusedQuibHash }: Partial<{ focusedQuibHash: string }>) =>
    compactQueryKey(['userThreadHiddenReplies', focusedQuibHash]),
  fetch: async ({ apiClient, merge }, { focusedQuibHash }: { focusedQuibHash: string }, cursor) => {
    const { data } = await apiClient.getUserThreadHiddenReplies({ focusedQuibHash, cursor, limit });
    merge.quibs(data.result.quibs);
    return data;
  },
  ...quibsOfPage,
});

export const { buildKey: buildUserThreadHiddenRepliesKey } = hiddenReplies;

/** Purged each time a thread opens; otherwise hidden replies from an earlier visit would show immediately. */
export const usePurgedUserThreadHiddenReplies = ({
  focusedQuibHash,
  enabled,
}: {
  focusedQuibHash: string;
  enabled: boolean;
}) => {
  const { queryClient } = useFamilyTools();
  useState(() => queryClient.removeQueries({ queryKey: hiddenReplies.buildKey({ focusedQuibHash }) }));
  return hiddenReplies.useNonSuspense({ focusedQuibHash }, { enabled });
};
