/*
 * Opens a mini app by pushing its screen. A launch checks the URL, then sends the two analytics
 * events, then navigates, so a URL that fails the check ends in a toast with neither event nor
 * screen. A caller that has a frame's details rather than a config can convert them with
 * configOfFrame first.
 */
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import { frameAnalyticsProperties } from '@/api/miniApps/frameAnalyticsProperties';
import type { FrameDetails } from '@/api/records/FrameDetails';
import type { MiniAppConfig } from '@/api/records/QuibEmbeds';
import type { UserRecord } from '@/api/records/UserRecord';
import { useToast } from '@/components/toasts/useToast';
import { isSecureUrl } from '@/miniapps/formats/domains';
import type { MiniAppLocationContext } from '@/miniapps/formats/host';
import { usePush } from '@/routing/useNavigationMethods';

type LaunchRequest = {
  config: MiniAppConfig;
  context: MiniAppLocationContext;
  author?: UserRecord;
  debug?: boolean;
};

/**
 * Translates the type of the launch context into the event's "from" value. Two types map to
 * "home", so that value doesn't tell a launcher start from a dev preview.
 */
const sources = { notification: 'notification', quib_embed: 'quib', launcher: 'home', dev_preview: 'home' };

/** What opens a mini app at its home page. */
export const configOfFrame = (frame: FrameDetails): MiniAppConfig => ({
  url: frame.homeUrl,
  name: frame.name,
  splashImageUrl: frame.splashImageUrl,
  splashBackgroundColor: frame.splashBackgroundColor,
});

/** Opens a mini app by URL. */
export const useLaunchFrame = () => {
  const { trackEvent, trackInternalEvent } = useTrackEvent();
  const push = usePush();
  const toast = useToast();

  return ({ config, context, author, debug }: LaunchRequest) => {
    const { url, name, splashImageUrl, splashBackgroundColor } = config;
    if (!isSecureUrl(url)) {
      toast.show('Invalid URL', { type: 'danger' });
      return;
    }
    const properties = frameAnalyticsProperties({ frameUrl: url, frameName: name, author });
    const { frameDomain, frameUrl, frameName, authorZun } = properties;
    trackEvent(SharedAmpEvent.LaunchFrame, { ...properties, from: sources[context.type] });
    // This event gets just four of the properties, picked by name, so a property added to the
    // helper's result reaches only the event above.
    trackInternalEvent({ type: 'frame-launch', data: { frameDomain, frameUrl, frameName, authorZun } });
    push('AppFrame', {
      launchConfig: { type: 'standalone', url, name, splashImageUrl, splashBackgroundColor, author },
      context,
      debug,
    });
  };
};
