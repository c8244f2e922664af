import { useNavigation } from '@react-navigation/native';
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
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';

const describeFailure = (error: unknown) =>
  isConnectionError(error) ? 'error: check your connection and try again' : 'error';

/** The error passed back from the code screen, until the user's next action. */
const useMessage = (given: string | undefined) => {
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
  const { isFocused } = useNavigation();
  const { afterWork } = useNavigationMethods();
  const [message, setMessage] = useMessage(errorMessage);

  const { run: sendCode, isBusy: isSending } = useAsyncAction(
    async (phone: string) => {
      await startPhoneVerification({ phone, signMessage });
      if (isFocused()) afterWork(actions => actions.navigate('OnboardingVerifyPhone', { phone }));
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
      refreshOnboardingState({ signMessage }).catch(() => {});
      if (isFocused()) afterWork(actions => actions.navigate('OnboardingRegisterZun', { allowBack: true }));
      return true;
    },
    { onError: error => setMessage(describeFailure(error)) },
  );
  return { message, sendCode, isSending, skip, isSkipping };
};
