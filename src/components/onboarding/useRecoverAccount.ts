import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { usePush } from '@/routing/useNavigationMethods';

/** Starts account recovery, for users who have lost their recovery phrase. */
export const useRecoverAccount = () => {
  const { trackEvent } = useAnalytics();
  const push = usePush();
  return () => {
    trackEvent(AmpEvent.ClickLostRecoveryPhrase);
    push('RecoveryInitiate');
  };
};
