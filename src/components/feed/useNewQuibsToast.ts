/*
 * Turns a feed's unseen status into a toast that appears, hides and can be dismissed. A local
 * dismissed flag masks the status, and an effect passes changes of the result on to the toast.
 * Pressing the toast marks the feed as seen, tracks the press and loads the newest quibs; closing
 * it only sets the flag.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent, StatsigAction } from '@/analytics/events';
import { useToast } from '@/components/toasts/useToast';
import { useChannelFeedUnseenStatus, useUnseenFeeds } from '@/state/Unseen';
import { useOnForeground } from '@/utilities/hooks';

const fiveMinutes = 300_000;

/** Whether the feed has new quibs that haven't been dismissed since the app was last opened. */
const useHasNewQuibs = (feedKey: string, feedType: string) => {
  const isUnseen = useChannelFeedUnseenStatus(feedKey, feedType === 'default');
  const [dismissed, setDismissed] = useState(false);
  // Setting state during render clears an old dismissal once the feed is no longer unseen, so the
  // next new quibs raise a toast again.
  if (dismissed && !isUnseen) setDismissed(false);
  useOnForeground(() => setDismissed(false));
  return { hasNews: isUnseen && !dismissed, dismissToast: () => setDismissed(true) };
};

/** Shows a toast when the feed has new quibs. Returns the callback for a manual refresh. */
export const useNewQuibsToast = ({
  feedKey,
  feedType,
  enabled,
  showNewest,
}: {
  feedKey: string;
  feedType: string;
  enabled: boolean;
  showNewest: () => Promise<void>;
}) => {
  const { hasNews, dismissToast } = useHasNewQuibs(feedKey, feedType);
  const { resetFeedUnseenStatus } = useUnseenFeeds();
  const { trackEvent, trackStatsigEvent } = useTrackEvent();
  const toast = useToast();
  const id = `feed-${feedKey}-new-items`;

  const markSeen = () => {
    toast.hide(id);
    if (feedType === 'default') resetFeedUnseenStatus(feedKey);
    dismissToast();
  };

  const press = () => {
    markSeen();
    trackEvent(SharedAmpEvent.ClickNewQuibsToast);
    trackStatsigEvent({ action: StatsigAction.ClickNewQuibsToast });
    void showNewest();
  };

  // An effect event sees the current id and press handler without rerunning the effect when they
  // change.
  const onNewsChange = useEffectEvent((hasNewsNow: boolean) => {
    if (!hasNewsNow) {
      toast.hide(id);
      return;
    }
    trackStatsigEvent({ action: StatsigAction.ViewNewQuibsToast });
    toast.hideAll();
    toast.show('New quibs', {
      id,
      type: 'refreshFeed',
      duration: fiveMinutes,
      onPress: press,
      onClose: dismissToast,
    });
  });
  useEffect(() => {
    // While disabled, changes are ignored; enabling applies the current status at once.
    if (enabled) onNewsChange(hasNews);
  }, [enabled, hasNews]);

  return { markSeen };
};
