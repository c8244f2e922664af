import { useState } from 'react';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useInvalidateUserAppContext } from '@/api/app/userAppContext';
import { usePurgeFeedItems } from '@/api/feed/feedItems';
import { useDismissNewUserFollowsBanner } from '@/api/feed/feedWrites';
import { trackError } from '@/errors/trackError';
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
    await dismissBanner();
    await invalidateUserAppContext();
    void purgeFeedItems({ feedKey: 'home' });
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
