/*
 * Merges a thread's main pages, the extra replies loaded for its quibs and the separately queried
 * hidden replies into one set of list items, with callbacks to page, refresh and reveal them. The
 * hidden query depends on the main one: it comes into play once no main page is left to load and a
 * loaded one reports hidden replies. A local flag then decides whether they are shown, and a
 * refetch resets that flag.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { buildUserThreadHiddenRepliesKey, usePurgedUserThreadHiddenReplies } from '@/api/quibs/threads';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { getConversationThreadItems } from './getConversationThreadItems';
import { getMainQuibs, getThreadItems, type ThreadPages, uniqueQuibs } from './threadList';
import { useConversationQuibReplies } from './useConversationQuibReplies';

type ThreadSource = {
  focusedQuibHashPrefix: string;
  /** From the global cache, shown until the thread has loaded. */
  cachedFocusedQuib: QuibRecord | undefined;
  mainData: ThreadPages | undefined;
  mainHasNextPage: boolean;
  mainFetchNextPage: () => Promise<unknown>;
  mainRefetch: () => Promise<unknown>;
};

/** A thread's list items, including the hidden replies once they are requested. */
export const useUserThreadWithHiddenReplies = ({
  focusedQuibHashPrefix,
  cachedFocusedQuib,
  mainData,
  mainHasNextPage,
  mainFetchNextPage,
  mainRefetch,
}: ThreadSource) => {
  const queryClient = useQueryClient();
  const [hiddenRepliesRequested, setHiddenRepliesRequested] = useState(false);

  const mainQuibs = getMainQuibs(mainData, cachedFocusedQuib);
  // Malformed quibs are skipped, but a thread of nothing else would be a blank screen without a way to retry.
  if (!mainQuibs.length && mainData?.pages[0]?.result.quibs.length)
    throw new Error('The thread is malformed');
  // The focus arrives as a hash prefix, so the full hash has to come from a loaded or cached quib.
  // Without a match, hidden replies stay unavailable.
  const focusedQuib = mainQuibs.find(({ hash }) => hash.startsWith(focusedQuibHashPrefix));
  const focusedQuibHash = focusedQuib?.hash ?? '';
  const hasHiddenReplies = !!mainData?.pages.some(({ result }) => result.hasHiddenReplies);
  // Hidden replies come after the main thread, so they wait until it has no further page.
  const canShowHiddenReplies = !!focusedQuib && !!mainData && !mainHasNextPage && hasHiddenReplies;
  const hiddenRepliesVisible = canShowHiddenReplies && hiddenRepliesRequested;

  const hidden = usePurgedUserThreadHiddenReplies({ focusedQuibHash, enabled: hiddenRepliesVisible });
  // The query may already hold a prefetched page, which must not reach the list before the user
  // asks for it.
  const hiddenQuibs = uniqueQuibs((hiddenRepliesVisible && hidden.flatData) || []);

  const replies = useConversationQuibReplies({ quibs: mainQuibs });
  const wrappedQuibs = getConversationThreadItems({
    focusedQuibHash,
    quibs: replies.data,
    hiddenQuibs,
    quibHashesWithNoMoreReplies: replies.quibHashesWithNoMoreReplies,
    onShowMorePress: replies.fetchMoreReplies,
  });

  return {
    focusedQuib,
    threadItems: getThreadItems(wrappedQuibs, {
      hasHiddenReplies,
      hiddenRepliesVisible,
      firstHiddenHash: hiddenQuibs[0]?.hash,
      mainHasNextPage,
    }),
    // With the main pages exhausted and hidden replies not yet requested, the first call loads one
    // hidden page; the next finds hidden.data set and does nothing.
    fetchNextPage: async () => {
      // Prefetch the first hidden replies, so that they show immediately on request.
      if (hiddenRepliesVisible || (canShowHiddenReplies && !hidden.data)) await hidden.fetchNextPage();
      else if (!mainData || mainHasNextPage) await mainFetchNextPage();
    },
    refetch: async () => {
      // Dropping the cached hidden pages and the request flag first puts the thread back to its
      // initial, collapsed state while the main pages reload.
      queryClient.removeQueries({ queryKey: buildUserThreadHiddenRepliesKey({ focusedQuibHash }) });
      setHiddenRepliesRequested(false);
      replies.forgetMoreReplies();
      await mainRefetch();
    },
    isFetching: !mainData || (hiddenRepliesVisible && hidden.isPending),
    hiddenRepliesError: hiddenRepliesVisible ? hidden.error : null,
    hasHiddenReplies,
    showHiddenReplies: () => setHiddenRepliesRequested(true),
    channel: mainQuibs[0]?.channel,
    channelDisallowed: !!mainData?.pages.some(({ result }) => result.disallowed),
    hasNextPage: mainHasNextPage || (hiddenRepliesVisible && hidden.hasNextPage),
  };
};
