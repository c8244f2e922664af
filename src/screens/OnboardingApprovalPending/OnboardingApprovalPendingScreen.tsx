/*
 * Holds a user whose email has no invite yet, and moves them on once the server's answer allows
 * it. While the screen is focused, the onboarding state is polled; an answer that permits choosing
 * a username goes to `advance`, which takes over from there. The text itself comes from the cached
 * state, as does the address sent to analytics.
 */
import { useEffect, useEffectEvent } from 'react';
import { useWallet } from '@/account/Wallet';
import { useCachedOnboardingState, useRefreshOnboardingStateBeforeUserHasZun } from '@/api/onboardingState';
import { AmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { StepPage } from '../onboarding/StepPage';
import { StepView } from '../onboarding/StepView';
import { useAdvance } from '../onboarding/useAdvance';
import { useOnboardingScreen } from '../onboarding/useOnboardingScreen';
import { usePollWhileFocused } from '../onboarding/usePollWhileFocused';
import { useReportFailedRefresh } from '../onboarding/useReportFailedRefresh';

const useWaitForApproval = () => {
  const { signMessage } = useWallet();
  const refreshOnboardingState = useRefreshOnboardingStateBeforeUserHasZun();
  const reportFailedRefresh = useReportFailedRefresh('approval_pending');
  const advance = useAdvance();

  usePollWhileFocused({
    check: () => refreshOnboardingState({ signMessage }),
    onAnswer: answer => {
      // Any other answer leaves the user here. The fresh answer is passed along, so the next step
      // is chosen from it and not from the older cached state.
      if (answer.result.state.canRegisterUsername) advance('OnboardingApprovalPending', answer, 'push');
    },
    onFailure: reportFailedRefresh,
    firstWait: 5000,
    wait: 5000,
  });
};

export const OnboardingApprovalPendingScreen = buildScreen({ name: 'OnboardingApprovalPending' }, () => {
  useOnboardingScreen({ title: 'Invite not found' });
  useWaitForApproval();
  const { email } = useCachedOnboardingState().result.state;
  const { trackEvent } = useAnalytics();

  // As an effect event it sees the current `trackEvent` without depending on it, so a new function
  // identity doesn't count the same address twice.
  const trackWaiting = useEffectEvent(() => trackEvent(AmpEvent.ShowOnboardingWaitlist, { email }));
  // biome-ignore lint/correctness/useExhaustiveDependencies: counted again for each address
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
});
