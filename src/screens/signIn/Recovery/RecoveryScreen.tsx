/*
 * Shows how far a recovery has come and offers the actions that fit. The recovery store holds what
 * this device started or proposed, polling adds the backend's record, and getRecoveryView turns
 * these and the presence of a wallet into one view. A recovery that is gone, or a state that makes
 * no sense, is cleared from an effect, not while rendering.
 */
import { useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { useRecoveryStore } from '@/account/RecoveryStore';
import { useWallet } from '@/account/Wallet';
import { isHandledFetchError } from '@/api/client/apiErrors';
import { useRecovery } from '@/api/signIn/recovery';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { buildScreen } from '@/components/screen/buildScreen';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { trackError } from '@/errors/trackError';
import { BackupMnemonic, CancelRecovery, FinishRecovery } from './RecoveryButtons';
import { RecoveryDenied } from './RecoveryDenied';
import { getRecoveryView } from './recoveryView';
import { Steps } from './Steps';

const timeBetweenChecks = 5000;

/** Clears the recovery, which returns to the sign-in screens. */
const UnexpectedRecoveryState = ({ reason }: { reason: string }) => {
  const { reset } = useRecoveryStore();
  // An effect event reads the latest reset without being a dependency, so a new reset function on
  // a later render doesn't report the same reason again.
  const giveUp = useEffectEvent(() => {
    trackError(new Error(`Unexpected recovery state: ${reason}`));
    reset();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each reason is reported
  useEffect(() => giveUp(), [reason]);
  return null;
};

/** Polls the status of the recovery proposed from this device. */
const useProposedRecovery = () => {
  const { recovery, reset } = useRecoveryStore();
  const { data, failureReason } = useRecovery(
    { id: recovery?.id },
    { enabled: !!recovery, refetchInterval: timeBetweenChecks, staleTime: 0 },
  );

  // Other errors, and a proxy's 404, may be transient and must not discard the recovery.
  const isGone = isHandledFetchError(failureReason) && failureReason.status === 404;
  const forget = useEffectEvent(() => reset());
  useEffect(() => {
    // With the recovery cleared from the store, enabled turns false and the polling stops.
    if (isGone) forget();
  }, [isGone]);

  // Matters only while there is no record, as the view is then loading: it is true after a failed
  // attempt or an answer without a recovery, and false before the first result. A recovery that is
  // gone isn't failing, as it is about to be cleared.
  return { record: data?.result.recovery, isFailing: !isGone && !!(data ?? failureReason) };
};

const Waiting = ({ isFailing }: { isFailing: boolean }) => (
  <View style={pageStyles.page}>
    <FullScreenLoadingIndicator
      debugName="Recovery"
      message={
        isFailing ? 'We can’t reach Vellomire to look at your recovery. We’ll keep trying.' : undefined
      }
    />
    {isFailing && <CancelRecovery />}
  </View>
);

const RecoveryScreenContent = () => {
  const { recovery, startData } = useRecoveryStore();
  const { wallet } = useWallet();
  const { record, isFailing } = useProposedRecovery();
  const view = getRecoveryView({
    isProposed: !!recovery,
    isStarted: !!startData,
    hasKey: !!wallet,
    record,
  });

  if (view.kind === 'unexpected') return <UnexpectedRecoveryState reason={view.reason} />;
  if (view.kind === 'denied') return <RecoveryDenied />;
  if (view.kind === 'loading') return <Waiting isFailing={isFailing} />;
  // Step 1 offers backing up the phrase or cancelling, step 2 only cancelling, and step 3 only
  // finishing.
  return (
    <StepPage>
      <Steps done={view.step} />
      <View style={pageStyles.bottom}>
        {view.step === 1 && <BackupMnemonic />}
        {view.step === 3 ? <FinishRecovery /> : <CancelRecovery />}
      </View>
    </StepPage>
  );
};

export const RecoveryScreen = buildScreen({ name: 'Recovery', insetBottom: true }, RecoveryScreenContent);
