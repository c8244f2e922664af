/*
 * Dismisses the follows banner and reloads the home feed, with a flag that is up while this runs.
 */
import { useState } from 'react';
import { usePurgeFeedItems } from '@/api/feedItems';
import { useDismissNewUserFollowsBanner } from '@/api/feedWrites';
import { useInvalidateUserAppContext } from '@/api/userAppContext';
import { SharedAmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { trackError } from '@/app/errors/trackError';
import { sleep } from '@/utilities/scheduling';

const shownFor = 5000;

/** Takes a new user from the banner that counts their follows to a feed made of them. */
export const useRefreshNewUserFeed = () => {
  const [isRefreshingFeed, setIsRefreshingFeed] = useState(false);
  const dismissBanner = useDismissNewUserFollowsBanner();
  const invalidateUserAppContext = useInvalidateUserAppContext();
  const purgeFeedItems = usePurgeFeedItems();
  const { trackEvent } = useAnalytics();

  const refresh = async () => {
    // The steps are awaited in turn, so the context is invalidated after the dismissal has gone
    // through and the feed is purged last.
    await dismissBanner();
    await invalidateUserAppContext();
    void purgeFeedItems({ feedKey: 'home' });
    // Keeps the flag up for 5000 ms from the start of the purge; a failure in an earlier step
    // skips this and lowers it right away.
    await sleep(shownFor);
  };
  return {
    isRefreshingFeed,
    refreshFeed: () => {
      trackEvent(SharedAmpEvent.DismissNuxFollowsBanner);
      setIsRefreshingFeed(true);
      refresh()
        .catch(trackError)
        .finally(() => setIsRefreshingFeed(false));
    },
  };
};
