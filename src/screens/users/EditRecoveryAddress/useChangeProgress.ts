import { useState } from 'react';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useRecoveryAddressChange } from '@/api/users/recoveryAddress';
import { useRootToast } from '@/components/toasts/useRootToast';
import type { RouteParameters } from '@/routing/routes';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useOnFocus } from '@/routing/useOnFocus';

/** Returns a test that passes once for each id. */
const useIsNew = () => {
  const [seen] = useState(() => new Set<string>());
  return (id: string | undefined): id is string => !!id && !seen.has(id) && !!seen.add(id);
};

/**
 * Opens the waiting screen for a pending change, and returns the function that does. It opens once per change, though
 * both the request's response and the refetched record name it.
 */
export const useWaitForChange = (pendingChangeId: string | undefined) => {
  const isNew = useIsNew();
  const navigateAfterWork = useNavigateAfterWork();
  const waitFor = async (recoveryAddressChangeId: string | undefined) => {
    if (!isNew(recoveryAddressChangeId)) return;
    await navigateAfterWork(({ push }) =>
      push('BroadcastingChangeRecoveryAddress', { recoveryAddressChangeId }),
    );
  };
  useOnFocus(() => void waitFor(pendingChangeId), pendingChangeId);
  return waitFor;
};

/** Follows a change, and navigates to the editor with its outcome. */
export const useReturnWithOutcome = (recoveryAddressChangeId: string) => {
  const { data } = useRecoveryAddressChange({ recoveryAddressChangeId }, { refetchInterval: 1_000 });
  const { completedAt, failedAt } = data.result.recoveryAddressChange;
  const navigateAfterWork = useNavigateAfterWork();
  useOnFocus(() => {
    if (!completedAt && !failedAt) return;
    const outcome = completedAt
      ? { succeededRecoveryAddressChangeId: recoveryAddressChangeId }
      : { failedRecoveryAddressChangeId: recoveryAddressChangeId };
    void navigateAfterWork(({ navigate }) => navigate('EditRecoveryAddress', outcome));
  }, completedAt ?? failedAt);
};

/** Announces the outcome that the editor was opened with. */
export const useAnnounceOutcome = ({
  succeededRecoveryAddressChangeId: succeededId,
  failedRecoveryAddressChangeId: failedId,
}: RouteParameters['EditRecoveryAddress']) => {
  const isNew = useIsNew();
  const toast = useRootToast();
  const { trackEvent } = useAnalytics();
  useOnFocus(() => {
    if (isNew(failedId)) {
      toast.show('Recovery address change failed', { type: 'danger', duration: 5_000 });
      trackEvent(MobileAmpEvent.ViewRecoveryAddressChangeFailed, { recoveryAddressChangeId: failedId });
    }
    if (isNew(succeededId)) {
      toast.show('Recovery address was changed!', { type: 'success', duration: 5_000 });
      trackEvent(MobileAmpEvent.ViewRecoveryAddressChangeSucceeded, { recoveryAddressChangeId: succeededId });
    }
  }, `${succeededId} ${failedId}`);
};
