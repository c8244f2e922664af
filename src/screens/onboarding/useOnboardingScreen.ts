import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { AmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { usePreventBack } from './usePreventBack';

/** What every step of a sign-in or a sign-up does: it counts itself, and asks before the sign-up is left. */
export const useOnboardingScreen = ({ title, noBackWarning }: { title: string; noBackWarning?: boolean }) => {
  const { trackEvent } = useAnalytics();
  const isFocused = useIsFocused();
  const count = useEffectEvent((step: string) =>
    trackEvent(AmpEvent.ShowOnboardingStep, { title: step, mobile: true, version: 2 }),
  );
  useEffect(() => {
    if (isFocused) count(title);
  }, [isFocused, title]);

  return usePreventBack({
    title: 'Cancel account creation?',
    message: 'If you decide to come back, use the same email address to continue.',
    confirmText: 'Leave',
    cancelText: 'Stay',
    disabled: noBackWarning,
  });
};
