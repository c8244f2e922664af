import { useEffect, useEffectEvent } from 'react';
import { Platform } from 'react-native';
import { useRefreshOnboardingState } from '@/account/onboardingState';
import { useIsSignedIn } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useInvalidateVerifications } from '@/api/users/accountDetails';
import { NavigatorNotReadyForDeepLinkError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { addLinkListener } from '@/platform/incomingLinks';
import { openInAppBrowser } from '@/platform/openAddress';
import { withoutQuery } from '@/platform/withoutQuery';
import { computeNextUnauthedRoute } from '@/routing/computeNextUnauthedRoute';
import { parseUniversalLink } from '@/routing/parseUniversalLink';
import { useUnmediatedNavigation } from '@/routing/useNavigationMethods';
import { canOpen, useOpenResolution } from '@/routing/useOpenResolution';
import { handleWalletAppResponse } from '@/wallet/outside/walletAppClient';
import { initialLink } from './initialLink';
import { resolveDeepLink, withoutDeeplinks } from './resolveDeepLink';
import { waitForNavigation } from './waitForNavigation';

/** After a wallet is connected, resumes the sign-up or opens the list of connected addresses. */
const useAfterWalletConnected = () => {
  const isSignedIn = useIsSignedIn();
  const refreshOnboardingState = useRefreshOnboardingState();
  const invalidateVerifications = useInvalidateVerifications();
  const { push, navigate } = useUnmediatedNavigation({ isFromDeepLink: true });
  return async () => {
    void invalidateVerifications();
    const refreshing = refreshOnboardingState();
    if (isSignedIn) {
      // Doesn't wait: a failed refresh would lose the link, whereas the list can be retried.
      refreshing.catch(ignore);
      navigate('ConnectedAddresses');
      return;
    }
    const response = await refreshing;
    if (response.result.state.hasCompletedRegistration) navigate('ConnectedAddresses');
    else push(computeNextUnauthedRoute('OnboardingConnectAddress', response) as 'OnboardingEmail');
  };
};

/** Handles every link that the app is opened with. */
export const useHandleDeepLink = () => {
  const isSignedIn = useIsSignedIn();
  const { address } = useWallet();
  const { trackEvent } = useAnalytics();
  const actions = useUnmediatedNavigation({ isFromDeepLink: true });
  const openResolution = useOpenResolution();
  const continueAfterWalletConnected = useAfterWalletConnected();

  /** Returns whether the link was handled. */
  const handle = useEffectEvent(async (text: string) => {
    if (handleWalletAppResponse(text)) return true;
    const parsed = parseUniversalLink(text);
    if (!parsed) return false;
    const link = withoutDeeplinks(parsed);
    const { url, searchParams } = link;
    trackEvent(AmpEvent.OpenDeepLink, {
      utm_medium: searchParams.get('utm_medium') ?? 'unknown',
      utm_campaign: searchParams.get('utm_campaign') ?? 'unknown',
      client: Platform.OS,
      is_signed_in: isSignedIn,
      path: withoutQuery(url),
    });

    const resolution = resolveDeepLink(link, { isSignedIn, hasCustodyAddress: !!address });
    if (!resolution) return false;
    if (!(await waitForNavigation())) {
      trackError(new NavigatorNotReadyForDeepLinkError({ url: withoutQuery(url) }));
      return false;
    }
    if (resolution === 'webPage') return Platform.OS !== 'web' && openInAppBrowser(url);
    if (resolution === 'walletConnected') await continueAfterWalletConnected();
    else if (canOpen(resolution)) openResolution(resolution, actions);
    else return false;
    return true;
  });

  const followInitialLink = useEffectEvent(async () => {
    initialLink.receive();
    if (!initialLink.url || initialLink.isSpent) return;
    const hasOpened = await handle(initialLink.url);
    initialLink.isSpent = hasOpened || isSignedIn;
  });

  useEffect(() => {
    followInitialLink().catch(ignore);
    return addLinkListener(url => void handle(url).catch(ignore));
  }, []);
};

// A failed refresh is already recorded by the refresh itself.
const ignore = () => {};
