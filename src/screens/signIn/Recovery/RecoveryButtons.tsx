/*
 * Provides the buttons for the steps of an account recovery: backing up the phrase, finishing and
 * cancelling. The last two both end by resetting the recovery store, but each gets there only past
 * a check: a renewed auth token or the user's confirmation.
 */
import { useAuthToken } from '@/account/AuthToken';
import { useRecoveryStore } from '@/account/RecoveryStore';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';
import { useNavigate } from '@/routing/useNavigationMethods';

export const BackupMnemonic = () => {
  const { trackEvent } = useAnalytics();
  const navigate = useNavigate();
  const proceed = () => {
    trackEvent(MobileAmpEvent.ClickRecoveryBackupRecoveryPhrase);
    navigate('RecoveryBackupRecoveryPhrase');
  };
  return <ButtonV2 title="Continue" onPress={proceed} />;
};

/** Signs in with the account's new key. On failure, the app-wide retry view is shown. */
export const FinishRecovery = () => {
  const { recovery, reset } = useRecoveryStore();
  const { renewAuthToken } = useAuthToken();
  const { trackEvent } = useAnalytics();

  const { run: finish, isBusy } = useAsyncAction(async () => {
    // Recorded on the press, before the outcome is known, so a repeated attempt counts again. The
    // id is undefined if the store holds no recovery.
    trackEvent(MobileAmpEvent.CompleteRecovery, { recoveryId: recovery?.id });
    // The reset must wait for the renewal: after a falsy result the recovery is kept, and the user
    // can press the button again.
    if (await renewAuthToken()) await reset();
  });
  return <ButtonV2 title="Finish" loading={isBusy} onPress={finish} />;
};

export const CancelRecovery = () => {
  const { reset } = useRecoveryStore();
  const { trackEvent } = useAnalytics();
  const cancel = async () => {
    const isSure = await askToConfirm({
      title: 'Cancel account recovery',
      message: 'Are you sure you want to cancel?',
      confirm: 'Yes, cancel',
      cancel: 'No',
      isDestructive: true,
    });
    // Declining leaves the recovery as it is and records nothing.
    if (!isSure) return;
    trackEvent(MobileAmpEvent.CancelRecovery);
    await reset();
  };
  return <ButtonV2 title="Cancel recovery" variant="secondary" width="full" onPress={cancel} />;
};
