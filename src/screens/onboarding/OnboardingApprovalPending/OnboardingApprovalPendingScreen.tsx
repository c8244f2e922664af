import { useEffect, useEffectEvent } from 'react';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { StepPage } from '@/components/onboarding/StepPage';
import { StepView } from '@/components/onboarding/StepView';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { useWaitForState } from '@/components/onboarding/useWaitForState';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';

const pause = 5000;

const OnboardingApprovalPendingScreenContent = () => {
  useOnboardingScreen({ title: 'Invite not found' });
  useWaitForState({
    routeName: 'OnboardingApprovalPending',
    step: 'approval_pending',
    isDone: ({ canRegisterUsername }) => canRegisterUsername,
    how: 'push',
    firstWait: pause,
    wait: pause,
  });
  const { email } = useCachedOnboardingState().result.state;
  const { trackEvent } = useAnalytics();

  const trackWaiting = useEffectEvent(() => trackEvent(AmpEvent.ShowOnboardingWaitlist, { email }));
  // biome-ignore lint/correctness/useExhaustiveDependencies: track again when the e-mail address changes
  useEffect(() => trackWaiting(), [email]);

  return (
    <StepPage>
      <StepView>
        <Text2 align="center">
          We were not able to find an invite for <Text2 weight="bold">{email || 'the given email'}</Text2>.
        </Text2>
      </StepView>
    </StepPage>
  );
};

export const OnboardingApprovalPendingScreen = buildScreen(
  { name: 'OnboardingApprovalPending' },
  OnboardingApprovalPendingScreenContent,
);
