/*
 * Follows the key transaction of a removal until it ends. The screen reads the transaction by its
 * id and picks the broadcasting, completed or failed view from two timestamps. Only the
 * broadcasting view asks for refetching: it ignores its own result and relies on the parent
 * reading the same transaction, so its polling ends when another view takes its place. The two
 * final views leave by popping.
 */
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useKeyTransaction } from '@/api/connectedApps/signers';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { OnchainBadge } from '@/components/zints/OnchainStatus';
import { usePop } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import { CheckedAppPicture, FailureView, StatusView } from '../common/StatusView';

/**
 * In milliseconds, which makes about 75 refetches in the 60 seconds that the text mentions.
 */
const pollInterval = 800;

/**
 * Derived from the route, so a change to its params reaches all three views. The app's picture and
 * name travel in them, which spares Completed from loading the signer again.
 */
type Removal = ScreenProps<'SignerRemoveBroadcasting'>['route']['params'];

const Broadcasting = ({ keyTransactionId }: Removal) => {
  useKeyTransaction({ keyTransactionId }, { refetchInterval: pollInterval });
  const { trackEvent } = useAnalytics();
  useOnFocus(() => trackEvent(MobileAmpEvent.ViewSignerRemoveTransactionBroadcasting, { keyTransactionId }));
  return (
    <StatusView badge={<OnchainBadge state="pending" />} title="Broadcasting">
      May take up to 60 seconds.
    </StatusView>
  );
};

const Completed = ({ keyTransactionId, appPfpUrl, appDisplayName }: Removal) => {
  const { trackEvent } = useAnalytics();
  const pop = usePop();
  useOnFocus(() => {
    trackEvent(MobileAmpEvent.ViewSignerRemoveTransactionSucceeded, { keyTransactionId });
    trackEvent(MobileAmpEvent.ViewDisconnectAppCompleted);
  });
  return (
    <StatusView
      badge={<CheckedAppPicture pfpUrl={appPfpUrl} />}
      title="Disconnected"
      footer={<ButtonV2 title="Return to feed" onPress={() => pop()} />}
    >
      {appDisplayName} is now disconnected.
    </StatusView>
  );
};

const Failed = ({ keyTransactionId }: Removal) => {
  const { trackEvent } = useAnalytics();
  const pop = usePop();
  useOnFocus(() => {
    trackEvent(MobileAmpEvent.ViewSignerRemoveTransactionFailed, { keyTransactionId });
    trackEvent(MobileAmpEvent.ViewDisconnectAppFailed);
  });
  return <FailureView title="Failed to disconnect app" onContinue={() => pop()} />;
};

const SignerRemoveBroadcasting = ({ route: { params } }: ScreenProps<'SignerRemoveBroadcasting'>) => {
  const { data } = useKeyTransaction({ keyTransactionId: params.keyTransactionId });
  const { completedAt, failedAt } = data.result.keyTransaction;
  // Completion is checked first and wins if both timestamps are set. With neither set, the
  // transaction counts as still running.
  if (completedAt) return <Completed {...params} />;
  return failedAt ? <Failed {...params} /> : <Broadcasting {...params} />;
};

export const SignerRemoveBroadcastingScreen = buildScreen(
  { name: 'SignerRemoveBroadcasting', insetTop: true },
  SignerRemoveBroadcasting,
);
