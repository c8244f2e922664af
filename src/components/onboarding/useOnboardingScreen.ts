import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useOnFocus } from '@/routing/useOnFocus';
import { usePreventBack } from './usePreventBack';

/** Shared by all sign-in and sign-up steps: tracks the view, and confirms before leaving the sign-up. */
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
