import { useNavigation } from '@react-navigation/native';
import { useWallet } from '@/account/Wallet';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import {
  useCachedOnboardingState,
  useFetchOnboardingStateAndAuthToken,
} from '@/api/onboarding/onboardingState';
import { useCreateOnboarding } from '@/api/onboarding/signUpSteps';
import { useAdvance } from '@/components/onboarding/useAdvance';
import { useStepAction } from '@/components/onboarding/useStepAction';
import { isConnectionError } from '@/components/screen/getErrorDescription';
import { useRootToast } from '@/components/toasts/useRootToast';
import { OnboardingSubmitEmailError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';

const failed = 'Failed, please try again later.';
const toastId = 'submit-email';

export const useSubmitEmail = () => {
  const { signMessage } = useWallet();
  const createOnboarding = useCreateOnboarding();
  const refreshOnboardingState = useFetchOnboardingStateAndAuthToken();
  const zun = useCachedOnboardingState().result.state.user?.zun;
  const { trackEvent } = useAnalytics();
  const { isFocused } = useNavigation();
  const advance = useAdvance();
  const toast = useRootToast();

  const showError = (message: string) => toast.show(message, { id: toastId, type: 'danger' });

  /**
   * Submits the address and returns the outcome. Connection errors are rethrown: a refresh would fail too.
   */
  const send = async (email: string) => {
    try {
      await createOnboarding({ email, signMessage });
      return 'accepted';
    } catch (error) {
      if (isConnectionError(error)) throw error;
      return getFirstApiErrorBody(error)?.reason === 'not_available' ? 'refused' : 'unknown';
    }
  };

  /** True when the next step opens. */
  const moveOn = async (email: string, isAccepted: boolean) => {
    trackEvent(MobileAmpEvent.OnboardingSubmitEmail);
    const response = await refreshOnboardingState({ signMessage });
    if (!isFocused()) return false;
    // After a failure, only the onboarding state shows whether this address was accepted.
    const isKept = isAccepted || response.result.state.email?.toLowerCase() === email.toLowerCase();
    if (isKept && advance('OnboardingEmail', response, 'navigate')) return true;
    showError(failed);
    return false;
  };

  const { run: submit, isBusy } = useStepAction(async (email: string) => {
    toast.hide(toastId);
    try {
      const outcome = await send(email);
      if (outcome !== 'refused') return await moveOn(email, outcome === 'accepted');
      showError(`${failed} (Not available)`);
    } catch (error) {
      trackError(new OnboardingSubmitEmailError({ error, zun, email }));
      showError(failed);
    }
    return false;
  });
  return { submit, isBusy };
};
