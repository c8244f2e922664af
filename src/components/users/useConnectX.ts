/*
 * Fetches an authorization link on each run and opens it, then reports the user's return by one of
 * two routes. Where the in-app browser is used natively, the end of its promise is the signal. On
 * the web the page opens elsewhere, so a ref marks the trip and the next foreground event reports
 * it.
 */
import { WebBrowserPresentationStyle } from 'expo-web-browser';
import { useRef } from 'react';
import { Platform } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useGetXAuthLink } from '@/api/users/accountDetails';
import { useHaptics } from '@/components/buttons/useHaptics';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { openAddress, openInAppBrowser } from '@/platform/openAddress';
import { useOnForeground } from '@/utilities/hooks';

/** Opens X's authorization page. `onReturn` runs when the user is back, but not on Android, which leaves the app. */
export const useConnectX = (via: string, onReturn: () => unknown) => {
  const getXAuthLink = useGetXAuthLink();
  const { triggerImpactAsync } = useHaptics();
  const { trackEvent } = useAnalytics();
  const showFailure = useFailureToast();
  const isInOtherTab = useRef(false);
  useOnForeground(() => {
    // Clearing the ref afterwards keeps later, unrelated foreground events from calling `onReturn`
    // again.
    if (isInOtherTab.current) void onReturn();
    isInOtherTab.current = false;
  });
  return useAsyncAction(
    async () => {
      void triggerImpactAsync();
      trackEvent(SharedAmpEvent.SendUserToXToAuth, { via });
      const { url } = (await getXAuthLink()).result;
      if (Platform.OS === 'android') {
        await openAddress(url);
        return;
      }
      // Set before the page opens, because the foreground listener reads it and may run while the
      // call below is still pending.
      isInOtherTab.current = Platform.OS === 'web';
      await openInAppBrowser(url, {
        dismissButtonStyle: 'done',
        readerMode: false,
        presentationStyle: WebBrowserPresentationStyle.POPOVER,
      });
      if (!isInOtherTab.current) await onReturn();
    },
    { onError: showFailure },
  );
};
