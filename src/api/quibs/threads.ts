import { useState } from 'react';
import { pagedFamily, recordFamily, useFamilyTools } from '@/api/cache/family';
import { globalQuibs } from '@/api/cache/globalCaches';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfQuibs } from '@/api/cache/recordLists';
import { identifiableQuibs } from '@/api/records/QuibRecord';

const limit = 15;

const thread = pagedFamily({
  key: ({ quibHash }: Partial<{ quibHash: string }>) => compactQueryKey(['thread', quibHash]),
  ...listOfQuibs(async ({ apiClient, merge }, { quibHash }: { quibHash: string }, cursor) => {
    const response = await apiClient.getThread({ quibHash, cursor, limit });
    merge.quibs(response.data.result.quibs.flatMap(quib => identifiableQuibs(quib?.replies?.quibs)));
    return response;
  }),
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
  ...listOfQuibs(({ apiClient }, { username, quibHashPrefix }: ThreadAddress, cursor) =>
    apiClient.getUserThreadQuibs({ quibHashPrefix, cursor, username: username.toLowerCase(), limit }),
  ),
});

const hiddenReplies = pagedFamily({
  key: ({ focusedQuibHash }: Partial<{ focusedQuibHash: string }>) =>
    compactQueryKey(['userThreadHiddenReplies', focusedQuibHash]),
  ...listOfQuibs(({ apiClient }, { focusedQuibHash }: { focusedQuibHash: string }, cursor) =>
    apiClient.getUserThreadHiddenReplies({ focusedQuibHash, cursor, limit }),
  ),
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
