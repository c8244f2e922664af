import { useWallet } from '@/account/Wallet';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import { useCachedOnboardingState, useRefreshOnboardingStateBeforeUserHasZun } from '@/api/onboardingState';
import { useCreateOnboarding } from '@/api/signUpSteps';
import { MobileAmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { OnboardingSubmitEmailError } from '@/app/errors/errors';
import { trackError } from '@/app/errors/trackError';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAdvance } from '../onboarding/useAdvance';
import { useBusy } from '../onboarding/useBusy';

const failed = 'Failed, please try again later.';

export const useSubmitEmail = () => {
  const { signMessage } = useWallet();
  const createOnboarding = useCreateOnboarding();
  const refreshOnboardingState = useRefreshOnboardingStateBeforeUserHasZun();
  const zun = useCachedOnboardingState().result.state.user?.zun;
  const { trackEvent } = useAnalytics();
  const advance = useAdvance();
  const toast = useRootToast();
  const [isBusy, setIsBusy] = useBusy();

  const tell = (message: string) => toast.show(message, { id: 'submit-email', type: 'danger' });

  /** True when the backend has turned the address down. Any other failure shows in the state that follows. */
  const isRefused = async (email: string) => {
    try {
      await createOnboarding({ email, signMessage });
      return false;
    } catch (error) {
      return getFirstApiErrorBody(error)?.reason === 'not_available';
    }
  };

  const submit = async (email: string) => {
    setIsBusy(true);
    let isLeaving = false;
    if (await isRefused(email)) tell(`${failed} (Not available)`);
    else {
      try {
        trackEvent(MobileAmpEvent.OnboardingSubmitEmail);
        isLeaving = advance('OnboardingEmail', await refreshOnboardingState({ signMessage }), 'navigate');
        if (!isLeaving) tell(failed);
      } catch (error) {
        trackError(new OnboardingSubmitEmailError({ error, zun, email }));
        tell(failed);
      }
    }
    if (!isLeaving) setIsBusy(false);
  };
  return { submit, isBusy };
};
