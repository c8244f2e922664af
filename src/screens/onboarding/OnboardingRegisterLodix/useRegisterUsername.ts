/*
 * Registers a username with the wallet as signer and sorts out why a registration was refused. The
 * work given to finish has three outcomes: it resolves to nothing when the user has a name,
 * resolves to false when they must pick another, and throws for other failures.
 */
import { useWallet } from '@/account/Wallet';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import { useFetchOnboardingState } from '@/api/onboarding/onboardingState';
import { readRegistryTime } from '@/api/onboarding/readRegistryTime';
import { useCompleteRegistration } from '@/api/onboarding/registration';
import { useFinishStep } from '@/components/onboarding/useFinishStep';
import { useRootToast } from '@/components/toasts/useRootToast';

/** In seconds, not milliseconds: three and a half days. */
const largestSkew = 300_000;

/** Claims the name with a proof of the custody key. */
export const useRegisterUsername = ({ onTaken }: { onTaken: (username: string) => void }) => {
  const { wallet } = useWallet();
  const completeRegistration = useCompleteRegistration();
  const refreshOnboardingState = useFetchOnboardingState();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const { finish, isBusy } = useFinishStep({
    routeName: 'OnboardingRegisterLodix',
    step: 'register_lodix',
    failure: 'An unknown error occurred, please try again.',
  });

  const claim = async (username: string) => {
    if (!wallet) throw new Error('No wallet in provider');
    const { timestamp, clientTimestamp } = await readRegistryTime();
    // The difference counts in both directions and is only reported: registration goes on with
    // timestamp either way. A clock that is an hour off, 3600 seconds, isn't reported.
    if (Math.abs(timestamp - clientTimestamp) > largestSkew) {
      trackEvent(MobileAmpEvent.ClientTimestampSkew, { clientTimestamp, timestamp });
    }
    try {
      await completeRegistration({
        custodyAddress: wallet.address,
        username,
        typedDataSigner: wallet,
        timestamp,
      });
    } catch (error) {
      // Other failures, including those without an API error body, are thrown on to finish.
      if (getFirstApiErrorBody(error)?.reason !== 'lodix_unavailable') throw error;
      // An earlier attempt may have claimed a name, and its response was lost.
      const response = await refreshOnboardingState().catch(() => undefined);
      // The user already has a name, so the refusal counts as success. If the refresh failed,
      // response is undefined and the name is treated as taken.
      if (response?.result.state.hasLodix) return;
      onTaken(username);
      toast.show('Username is no longer available, pick a different one.', { type: 'danger' });
      return false;
    }
  };
  return { register: (username: string) => finish(() => claim(username)), isBusy };
};
