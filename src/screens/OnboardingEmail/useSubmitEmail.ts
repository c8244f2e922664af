/*
 * Submits the onboarding e-mail address and opens the next step if the server turns out to hold
 * it. The creation call yields one of three outcomes: a refusal ends with a toast, while the other
 * two lead to a refresh of the onboarding state, which decides whether to advance. The busy flag
 * spans the whole run.
 */
import { useNavigation } from '@react-navigation/native';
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
  const { isFocused } = useNavigation();
  const advance = useAdvance();
  const toast = useRootToast();
  const [isBusy, setIsBusy] = useBusy();

  const tell = (message: string) => toast.show(message, { id: 'submit-email', type: 'danger' });

  const send = async (email: string) => {
    try {
      await createOnboarding({ email, signMessage });
      return 'accepted';
    } catch (error) {
      // A failure other than 'not_available' is kept apart from a refusal, because the request may
      // have reached the server although its answer got lost.
      return getFirstApiErrorBody(error)?.reason === 'not_available' ? 'refused' : 'unknown';
    }
  };

  /** True when the next step opens. */
  const moveOn = async (email: string, isAccepted: boolean) => {
    const answer = await refreshOnboardingState({ signMessage });
    // The refresh takes time. If the person has left the screen meanwhile, neither a step nor a
    // toast may follow.
    if (!isFocused()) return false;
    // Without an answer to the address, only the state tells whether it is this one that gets the e-mail.
    const isKept = isAccepted || answer.result.state.email?.toLowerCase() === email.toLowerCase();
    // The order matters: advance isn't even tried while the state holds another address or none.
    if (isKept && advance('OnboardingEmail', answer, 'navigate')) return true;
    tell(failed);
    return false;
  };

  const submit = async (email: string) => {
    setIsBusy(true);
    let isLeaving = false;
    const outcome = await send(email);
    if (outcome === 'refused') tell(`${failed} (Not available)`);
    else {
      try {
        trackEvent(MobileAmpEvent.OnboardingSubmitEmail);
        isLeaving = await moveOn(email, outcome === 'accepted');
      } catch (error) {
        trackError(new OnboardingSubmitEmailError({ error, zun, email }));
        tell(failed);
      }
    }
    // Busy ends after a refusal, a failure or a lost focus, but stays on when the next step opens.
    if (!isLeaving) setIsBusy(false);
  };
  return { submit, isBusy };
};
