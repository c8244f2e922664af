/*
 * Runs the two ways off the phone screen: requesting a code and opening the code screen, or
 * skipping and going on to registration. Each awaits its API call before navigating, so a failed
 * call leaves the user where they are, with a message. That message comes either from the route's
 * parameter or from a failure here, and one state holds whichever was set last.
 */
import { useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useFetchOnboardingStateAndAuthToken } from '@/api/onboarding/onboardingState';
import { useSkipPhone, useStartPhoneVerification } from '@/api/onboarding/signUpSteps';
import { useStepAction } from '@/components/onboarding/useStepAction';
import { isConnectionError } from '@/components/screen/getErrorDescription';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useOnFocus } from '@/routing/useOnFocus';

const describeFailure = (error: unknown) =>
  isConnectionError(error) ? 'error: check your connection and try again' : 'error';

/** The error passed back from the code screen, until the user's next action. */
const useMessage = (given: string | undefined) => {
  // useState reads the given error on the first render only. A later one gets in through the focus
  // callback below, which also replaces a message set by a failure here.
  const [message, setMessage] = useState(given);
  useOnFocus(() => setMessage(given), given);
  return [message, setMessage] as const;
};

/** The phone step's actions: send a code, or skip. */
export const usePhoneSteps = ({ errorMessage }: { errorMessage?: string }) => {
  const { signMessage } = useWallet();
  const startPhoneVerification = useStartPhoneVerification();
  const skipPhone = useSkipPhone();
  const refreshOnboardingState = useFetchOnboardingStateAndAuthToken();
  const { trackEvent } = useAnalytics();
  const navigateAfterWork = useNavigateAfterWork();
  const [message, setMessage] = useMessage(errorMessage);

  const { run: sendCode, isBusy: isSending } = useAsyncAction(
    async (phone: string) => {
      // Must come before the navigation: the code screen should open only for a number whose
      // request went through.
      await startPhoneVerification({ phone, signMessage });
      await navigateAfterWork(({ navigate }) => navigate('OnboardingVerifyPhone', { phone }));
    },
    {
      onError: error => {
        trackError(error);
        setMessage(describeFailure(error));
      },
    },
  );

  const { run: skip, isBusy: isSkipping } = useStepAction(
    async () => {
      trackEvent(MobileAmpEvent.SkipVerifyPhone);
      await skipPhone({ signMessage });
      // Neither awaited nor reported: the skip has already succeeded, so a failed refresh must not
      // hold up the navigation or show an error.
      refreshOnboardingState({ signMessage }).catch(() => {});
      return navigateAfterWork(({ navigate }) => navigate('OnboardingRegisterZun', { allowBack: true }));
    },
    { onError: error => setMessage(describeFailure(error)) },
  );
  return { message, sendCode, isSending, skip, isSkipping };
};
