/*
 * Shows what follows a request to connect an app: still broadcasting, completed or failed. The
 * broadcasting view keeps refetching the request under its token. The two completed views share
 * one hook, which refreshes the signers and the user's app context on focus and gives the button
 * its way out. With a redirect address that exit first opens the address and then pops the screen;
 * without one it only pops. The failure view picks its text from the failure's reason, and its
 * button pops as well.
 */
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useInvalidateUserAppContext } from '@/api/app/userAppContext';
import { useSignedKeyRequest } from '@/api/connectedApps/signedKeyRequests';
import { useInvalidateSigners } from '@/api/connectedApps/signers';
import type { UserRecord } from '@/api/records/UserRecord';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useTheme } from '@/components/theme/ThemeProvider';
import { OnchainBadge } from '@/components/zints/OnchainStatus';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { openAddress } from '@/platform/openAddress';
import { isReturnAddress } from '@/platform/openableAddress';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { usePop } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import type { KeyFailure } from '../common/keyFailure';
import { CheckedAppPicture, FailureView, StatusView, TransactionLimitExceeded } from '../common/StatusView';

/**
 * In milliseconds: a request that takes the full 60 seconds is refetched about 120 times.
 */
const pollInterval = 500;

/** Polls the cache entry that the screen reads, so the screen replaces this view when the state changes. */
export const BroadcastingSignedKeyRequest = ({ token }: { token: string }) => {
  const { data } = useSignedKeyRequest({ token }, { refetchInterval: pollInterval });
  const { trackEvent } = useAnalytics();
  useOnFocus(() =>
    trackEvent(MobileAmpEvent.BroadcastingConnectApp, { appZun: data.result.signedKeyRequest.requestZun }),
  );
  return (
    <StatusView badge={<OnchainBadge state="pending" />} title="Broadcasting">
      Your connection will be made onchain, and may take up to 60 seconds.
    </StatusView>
  );
};

/** Refreshes what the new key changes, and returns the action that leaves the screen. */
const useCompletion = (redirectUrl: string | undefined) => {
  const invalidateSigners = useInvalidateSigners();
  const invalidateUserAppContext = useInvalidateUserAppContext();
  const navigateAfterWork = useNavigateAfterWork();
  // Neither refresh is awaited, so the button works at once and doesn't depend on either of them
  // finishing.
  useOnFocus(() => {
    void invalidateSigners();
    void invalidateUserAppContext();
  });
  return useAsyncAction(async () => {
    // A failed open is tracked and goes no further, so the pop below still runs and the user isn't
    // held on this screen.
    if (redirectUrl) await openAddress(redirectUrl, isReturnAddress).catch(trackError);
    await navigateAfterWork(({ pop }) => pop());
  }).run;
};

/**
 * The redirect address decides both the button and the text. With one, the button reads "Continue"
 * and the text only confirms the connection. Without one, the button leads back to the feed, so
 * the text has to tell the user to return to the app themselves.
 */
export const ConnectAppCompleted = ({ app, redirectUrl }: { app: UserRecord; redirectUrl?: string }) => {
  const leave = useCompletion(redirectUrl);
  return (
    <StatusView
      badge={<CheckedAppPicture pfpUrl={app.pfp?.url} />}
      title="Connected"
      footer={<ButtonV2 title={redirectUrl ? 'Continue' : 'Return to feed'} onPress={leave} />}
    >
      {redirectUrl
        ? `${app.displayName} is now connected.`
        : `${app.displayName} is now connected, and you can return to it to continue using Vellomire.`}
    </StatusView>
  );
};

export const SignedKeyRequestCompleted = ({ redirectUrl }: { redirectUrl?: string }) => {
  const leave = useCompletion(redirectUrl);
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  useOnFocus(() => trackEvent(MobileAmpEvent.ViewOnchainSignerRequestComplete));
  return (
    <StatusView
      badge={<Octicons name="check-circle" size={48} color={colors.textSuccess} />}
      title="App connected"
      footer={<ButtonV2 title="Continue" onPress={leave} />}
    >
      You can return to the other app
    </StatusView>
  );
};

export const ConnectAppFailed = ({ failure }: { failure?: KeyFailure }) => {
  const { trackEvent } = useAnalytics();
  const pop = usePop();
  const leave = () => pop();
  // Without a failure this value is undefined, which matches no case and ends in the default, as
  // an unknown reason does.
  switch (failure?.reason) {
    case 'key_transaction_limit':
      return <TransactionLimitExceeded onContinue={leave} />;
    case 'payment_failed':
      return (
        <FailureView title="Payment failed" onContinue={leave}>
          We were unable to connect the app. Please try again later.
        </FailureView>
      );
    // Matching on the reason narrows the failure to the variant that carries revertName, so the
    // name can be read here without a further check.
    case 'transaction_would_revert':
      return (
        <FailureView title="Transaction failed" onContinue={leave}>
          The transaction would revert with the error {failure.revertName}
        </FailureView>
      );
    default:
      return (
        <FailureView
          title="Failed to connect"
          onContinue={() => {
            trackEvent(MobileAmpEvent.ViewOnchainSignerRequestError);
            leave();
          }}
        >
          We were unable to connect the app.
        </FailureView>
      );
  }
};
