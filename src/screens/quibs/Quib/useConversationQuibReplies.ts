/*
 * Keeps the replies loaded for single quibs in local state and merges them with the thread's own.
 * The given quibs come first in the merge, so their order and records win over nested or fetched
 * copies of the same hash.
 */
import { useState } from 'react';
import { useFamilyTools } from '@/api/cache/family';
import { getNextPageCursor } from '@/api/cache/pages';
import type { Result } from '@/api/operations/operation';
import { buildThreadFetcher } from '@/api/quibs/threads';
import { identifiableQuibs, type QuibRecord } from '@/api/records/QuibRecord';
import type { ThreadResult } from '@/api/records/ThreadResult';
import { uniqueQuibs } from './threadList';

type Fetched = { quibHash: string; page: Result<ThreadResult> };

const withInlineReplies = (quib: QuibRecord): QuibRecord[] => [
  quib,
  ...identifiableQuibs(quib.replies?.quibs).flatMap(withInlineReplies),
];

/** Adds to a thread the replies nested in other quibs, and those loaded for a single quib. */
export const useConversationQuibReplies = ({ quibs }: { quibs: readonly QuibRecord[] }) => {
  const tools = useFamilyTools();
  // One entry per response, in order of arrival.
  const [fetched, setFetched] = useState<readonly Fetched[]>([]);

  const fetchMoreReplies = async (quibHash: string) => {
    // The latest response for this quib supplies the cursor. The first request for a quib has none
    // and so starts at its first page.
    const latest = fetched.findLast(response => response.quibHash === quibHash);
    const pageParam = latest && getNextPageCursor(latest.page);
    const page = await buildThreadFetcher(tools, { quibHash })({ pageParam });
    // Appends to the current state, so that responses for two quibs loading at once are both kept.
    setFetched(current => [...current, { quibHash, page }]);
  };

  return {
    data: uniqueQuibs([
      ...quibs,
      ...quibs.flatMap(withInlineReplies),
      ...fetched.flatMap(({ page }) => page.result.quibs.flatMap(withInlineReplies)),
    ]),
    fetchMoreReplies,
    forgetMoreReplies: () => setFetched([]),
    quibHashesWithNoMoreReplies: new Set(
      fetched.filter(({ page }) => !getNextPageCursor(page)).map(({ quibHash }) => quibHash),
    ),
  };
};
