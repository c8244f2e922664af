import { WebBrowserPresentationStyle } from 'expo-web-browser';
import { Platform } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useGetXAuthLink } from '@/api/users/accountDetails';
import { useHaptics } from '@/components/buttons/useHaptics';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { openAddress, openInAppBrowser } from '@/platform/openAddress';

/** Opens X's authorization page. Android leaves the app for it, so `onBrowserClosed` doesn't run there. */
export const useConnectX = (via: string, onBrowserClosed: () => unknown) => {
  const getXAuthLink = useGetXAuthLink();
  const { triggerImpactAsync } = useHaptics();
  const { trackEvent } = useAnalytics();
  const showFailure = useFailureToast();
  return useAsyncAction(
    async () => {
      void triggerImpactAsync();
      trackEvent(SharedAmpEvent.SendUserToXToAuth, { via });
      const { url } = (await getXAuthLink()).result;
      if (Platform.OS === 'android') {
        await openAddress(url);
        return;
      }
      await openInAppBrowser(url, {
        dismissButtonStyle: 'done',
        readerMode: false,
        presentationStyle: WebBrowserPresentationStyle.POPOVER,
      });
      await onBrowserClosed();
    },
    { onError: showFailure },
  );
};
