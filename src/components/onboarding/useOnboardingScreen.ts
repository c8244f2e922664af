import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useOnFocus } from '@/routing/useOnFocus';
import { usePreventBack } from './usePreventBack';

/** What every step of a sign-in or a sign-up does: it counts itself, and asks before the sign-up is left. */
export const useOnboardingScreen = ({ title, noBackWarning }: { title: string; noBackWarning?: boolean }) => {
  const { trackEvent } = useAnalytics();
  useOnFocus(() => trackEvent(AmpEvent.ShowOnboardingStep, { title, mobile: true, version: 2 }));

  return usePreventBack({
    title: 'Cancel account creation?',
    message: 'If you decide to come back, use the same email address to continue.',
    confirmText: 'Leave',
    cancelText: 'Stay',
    disabled: noBackWarning,
  });
};
