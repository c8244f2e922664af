/*
 * Loads threads, either by full quib hash or by username and hash prefix, along with the replies
 * hidden from them. Thread pages pass through `mergeInlineReplies`, which puts nested replies into
 * the shared quib cache before `listOfQuibs` handles the page's own quibs. Hidden replies are a
 * separate list with its own cache lifetime.
 */
import { useState } from 'react';
import { type FamilyTools, pagedFamily, recordFamily, useFamilyTools } from '@/api/cache/family';
import { globalQuibs } from '@/api/cache/globalCaches';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfQuibs } from '@/api/cache/recordLists';
import type { ApiResponse } from '@/api/client/AbstractVellomireApiClient';
import type { ResponseOf } from '@/api/operations/operations';
import { identifiableQuibs } from '@/api/records/QuibRecord';

const limit = 15;

/** `listOfQuibs` merges only the list's own quibs. */
const mergeInlineReplies = async (
  { merge }: FamilyTools,
  request: Promise<ApiResponse<ResponseOf<'getThread'>>>,
) => {
  // The response is returned unchanged, since `listOfQuibs` still has to read the page from it.
  const response = await request;
  // A quib in the list may be absent or have no replies; the optional chaining passes undefined on
  // to `identifiableQuibs` in that case.
  merge.quibs(response.data.result.quibs.flatMap(quib => identifiableQuibs(quib?.replies?.quibs)));
  return response;
};

const thread = pagedFamily({
  key: ({ quibHash }: Partial<{ quibHash: string }>) => compactQueryKey(['thread', quibHash]),
  ...listOfQuibs((tools, { quibHash }: { quibHash: string }, cursor) =>
    mergeInlineReplies(tools, tools.apiClient.getThread({ quibHash, cursor, limit })),
  ),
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
    // Merged by hand, as this family holds a single record and doesn't go through `listOfQuibs`.
    globalQuibs.merge(queryClient, data.result.quib);
    return data;
  },
});

type ThreadAddress = { username: string; quibHashPrefix: string };

/**
 * Caches by address instead of full hash, so a thread opened both ways has two separate entries.
 */
export const {
  buildKey: buildUserThreadQuibsKey,
  useNonSuspenseWithRefreshOnMount: useUserThreadQuibsWithRefreshOnMount,
} = pagedFamily({
  key: ({ username, quibHashPrefix }: Partial<ThreadAddress>) =>
    compactQueryKey(['userThreadQuibs', username, quibHashPrefix]),
  ...listOfQuibs((tools, { username, quibHashPrefix }: ThreadAddress, cursor) =>
    mergeInlineReplies(
      tools,
      tools.apiClient.getUserThreadQuibs({ quibHashPrefix, cursor, username: username.toLowerCase(), limit }),
    ),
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
  // The `useState` initializer runs during the first render, before the query below reads the
  // cache. In an effect, the old replies could be rendered first. It doesn't run again if
  // `focusedQuibHash` changes while the component stays mounted.
  useState(() => queryClient.removeQueries({ queryKey: hiddenReplies.buildKey({ focusedQuibHash }) }));
  // The purge happens even when `enabled` is false; the flag only governs the query.
  return hiddenReplies.useNonSuspense({ focusedQuibHash }, { enabled });
};
