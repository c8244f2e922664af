import { useEffect, useRef } from 'react';
import { useFamilyTools } from '@/api/cache/family';
import { defineWrite, endpoint } from '@/api/cache/write';
import { buildFeedItemsKey } from './feedItems';
import type { FeedData } from './feedPages';

type SeenFeed = { feedKey: string; feedType: string; latestItemTimestamp: number; accessTimestamp: number };

const ignore = () => {};

/** What was seen is only ever a hint to the backend: a failure is not worth a word. */
export const useSetFeedSeen = defineWrite({
  call: ({ apiClient }, feed: SeenFeed) => apiClient.setFeedSeen({ feeds: [feed] }).then(ignore, ignore),
});

export const useSetSuggestedUsersSeen = defineWrite({
  call: ({ apiClient }, seen: { zuns: number[] }) =>
    apiClient.setSuggestedUsersAsSeen(seen).then(ignore, ignore),
});

export const useDismissSuggestedUsers = defineWrite({ call: endpoint('dismissSuggestedUsers') });
export const useDismissNewUserFollowsBanner = defineWrite({ call: endpoint('dismissNewUserFollowsBanner') });

/** A feed that was prefetched without moving the user's state is reported as seen by whoever shows it, once. */
export const useSetFeedItemsAsSeenIfPrefetched = (feed: { feedKey: string; feedType: string }) => {
  const setFeedSeen = useSetFeedSeen();
  const { queryClient } = useFamilyTools();
  const wasSent = useRef(false);
  useEffect(() => {
    if (wasSent.current) return;
    const query = queryClient
      .getQueryCache()
      .find<FeedData>({ queryKey: buildFeedItemsKey(feed), exact: true });
    if (query?.meta?.updateState === true) return;
    const top = query?.state.data?.pages[0]?.result;
    wasSent.current = true;
    setFeedSeen({
      ...feed,
      latestItemTimestamp: top?.latestMainQuibTimestamp ?? 0,
      accessTimestamp: top?.feedTopSeenAtTimestamp ?? 0,
    });
  });
};
