/*
 * Shares a channel's web link, with or without an analytics event.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { logErrorInDevOnly } from '@/errors/devLog';
import { shareUrl } from '@/platform/shareUrl';
import { webOrigin } from '@/settings';

/**
 * For the key `chess` the title is "/chess on Vellomire" and the path "/~/channel/chess". Callers
 * get no promise to await.
 */
export const shareChannel = (key: string) =>
  void shareUrl({ title: `/${key} on Vellomire`, url: `${webOrigin}/~/channel/${key}` }).catch(
    logErrorInDevOnly,
  );

export const useShareChannel = ({ channelKey, location }: { channelKey: string; location: string }) => {
  const { trackEvent } = useAnalytics();
  return () => {
    // Recorded before sharing starts, so a share that is then dismissed counts too.
    trackEvent(SharedAmpEvent.ShareChannel, { channelKey, location });
    shareChannel(channelKey);
  };
};
