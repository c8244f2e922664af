import { useEffect, useRef } from 'react';
import { useFamilyTools } from '@/api/cache/family';
import { defineWrite, endpoint } from '@/api/cache/write';
import { buildFeedItemsKey } from './feedItems';
import type { FeedData } from './feedPages';

type SeenFeed = { feedKey: string; feedType: string; latestItemTimestamp: number; accessTimestamp: number };

const ignore = () => {};

/** Seen state is only a hint to the backend, so failures are ignored. */
export const useSetFeedSeen = defineWrite({
  call: ({ apiClient }, feed: SeenFeed) => apiClient.setFeedSeen({ feeds: [feed] }).then(ignore, ignore),
});

export const useSetSuggestedUsersSeen = defineWrite({
  call: ({ apiClient }, seen: { zuns: number[] }) =>
    apiClient.setSuggestedUsersAsSeen(seen).then(ignore, ignore),
});

export const useDismissSuggestedUsers = defineWrite({ call: endpoint('dismissSuggestedUsers') });
export const useDismissNewUserFollowsBanner = defineWrite({ call: endpoint('dismissNewUserFollowsBanner') });

/** Prefetching doesn't mark a feed as seen, so do that once when it is shown. */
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
