/*
 * Takes the typed digits through change, and once there are enough of them completes the phone
 * verification, refreshes the onboarding state and replaces this step with the next. Failures end
 * in fail, which tracks them and empties the code. It then either shows a message here or returns
 * to the phone step with one.
 */
import { useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import { useFetchOnboardingStateAndAuthToken } from '@/api/onboarding/onboardingState';
import { useCompletePhoneVerification } from '@/api/onboarding/signUpSteps';
import { useStepAction } from '@/components/onboarding/useStepAction';
import { trackError } from '@/errors/trackError';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';

/** Errors that a new code won't fix: the user must re-enter the phone number. */
const backToPhone = new Map([
  ['number_already_claimed', 'Phone number is already claimed'],
  ['no_verification_initiated', 'Verification expired'],
]);

/**
 * Errors that leave the user on this step, free to type a code again.
 */
const messages = new Map([
  ['invalid_verification_code', 'Verification failed'],
  ['max_phone_verification_attempts_reached', 'Max attempts reached, try again later'],
]);

const reasonOf = (error: unknown) => getFirstApiErrorBody(error)?.reason ?? '';

export const codeLength = 6;

/** The typed code, which is checked as soon as it is complete. */
export const useVerifyCode = ({ phone }: { phone: string }) => {
  const { signMessage } = useWallet();
  const completePhoneVerification = useCompletePhoneVerification();
  const refreshOnboardingState = useFetchOnboardingStateAndAuthToken();
  const navigateAfterWork = useNavigateAfterWork();
  const [code, setCode] = useState('');
  const [message, setMessage] = useState<string>();

  const fail = (error: unknown) => {
    trackError(error);
    setCode('');
    const reason = reasonOf(error);
    const errorMessage = backToPhone.get(reason);
    if (!errorMessage) setMessage(messages.get(reason) ?? 'Unable to verify code');
    else void navigateAfterWork(({ navigate }) => navigate('OnboardingPhone', { errorMessage }));
  };

  const check = async (complete: string) => {
    try {
      await completePhoneVerification({ phone, code: complete, signMessage });
    } catch (error) {
      // Other errors, such as a wrong code, go straight to fail without a second request.
      if (!backToPhone.has(reasonOf(error))) throw error;
      // An earlier attempt may have verified the number, and its response was lost.
      const { result } = await refreshOnboardingState({ signMessage });
      // For example, no_verification_initiated with hasPhone true counts as success, while with
      // hasPhone false the original error is reported, not one about the refresh.
      if (!result.state.hasPhone) throw error;
    }
  };

  const submit = async (complete: string) => {
    setMessage(undefined);
    await check(complete);
    // The code is used up, so advance even if the refresh fails.
    await refreshOnboardingState({ signMessage }).catch(trackError);
    // Replaces rather than pushes, so going back does not return to a code that was already used.
    return navigateAfterWork(({ replace }) => replace('OnboardingRegisterZun', {}));
  };
  const { run: verify, isBusy: isVerifying } = useStepAction(submit, { onError: fail });

  const change = (typed: string) => {
    // Keeps the shown code equal to the one being checked, and prevents a second submission
    // meanwhile.
    if (isVerifying) return;
    setCode(typed);
    // Passes typed on directly, because the code state changes only with the next render.
    if (typed.length === codeLength) void verify(typed);
  };
  return { code, change, message, setMessage, isVerifying };
};
