/*
 * Runs one ordered sequence per call: track the dismissal, dismiss, invalidate the user context,
 * start the purge, then wait. The dismissal is awaited before the invalidation, so a fresh context
 * is not asked for ahead of the write.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useInvalidateUserAppContext } from '@/api/app/userAppContext';
import { usePurgeFeedItems } from '@/api/feed/feedItems';
import { useDismissNewUserFollowsBanner } from '@/api/feed/feedWrites';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { sleep } from '@/utilities/scheduling';

const bannerDuration = 5000;

/** Replaces a new user's follow-count banner with a feed built from those follows. */
export const useRefreshNewUserFeed = () => {
  const dismissBanner = useDismissNewUserFollowsBanner();
  const invalidateUserAppContext = useInvalidateUserAppContext();
  const purgeFeedItems = usePurgeFeedItems();
  const { trackEvent } = useAnalytics();

  const { run: refreshFeed, isBusy: isRefreshingFeed } = useAsyncAction(async () => {
    trackEvent(SharedAmpEvent.DismissNuxFollowsBanner);
    await dismissBanner();
    await invalidateUserAppContext();
    // Not awaited: the wait below starts at once and overlaps the purge.
    void purgeFeedItems({ feedKey: 'home' });
    // Keeps the action pending for another 5000 ms, however soon the purge settles.
    await sleep(bannerDuration);
  });
  return { isRefreshingFeed, refreshFeed };
};
