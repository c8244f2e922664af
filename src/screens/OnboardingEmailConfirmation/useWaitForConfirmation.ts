/*
 * Polls the onboarding state while the confirmation screen has focus. Each answer goes to a check
 * for the confirmed e-mail, and each failure to the reporter for this step.
 */
import { useWallet } from '@/account/Wallet';
import { useRefreshOnboardingStateBeforeUserHasZun } from '@/api/onboardingState';
import { useAdvance } from '../onboarding/useAdvance';
import { usePollWhileFocused } from '../onboarding/usePollWhileFocused';
import { useReportFailedRefresh } from '../onboarding/useReportFailedRefresh';

/** Moves on as soon as the link in the e-mail has been followed, on whatever device. */
export const useWaitForConfirmation = () => {
  const { signMessage } = useWallet();
  const refreshOnboardingState = useRefreshOnboardingStateBeforeUserHasZun();
  const reportFailedRefresh = useReportFailedRefresh('email_verification');
  const advance = useAdvance();

  usePollWhileFocused({
    check: () => refreshOnboardingState({ signMessage }),
    onAnswer: answer => {
      // An unconfirmed answer changes nothing, so the screen stays and the polling goes on.
      if (answer.result.state.hasConfirmedEmail) advance('OnboardingEmailConfirmation', answer, 'replace');
    },
    onFailure: reportFailedRefresh,
    wait: 3000,
  });
};
