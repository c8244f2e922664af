/*
 * Derives whether someone is signed in, and as whom, from the cached onboarding state and the
 * wallet address. The hooks gather both and leave the decision to a plain function that needs no
 * React.
 */
import { type OnboardingStateResponse, useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import type { UserRecord } from '@/api/records/UserRecord';
import { useWallet } from './Wallet';

export const isSignedIn = ({
  onboardingState,
  address,
}: {
  onboardingState: OnboardingStateResponse;
  address: string | undefined;
}) => {
  const { user, hasCompletedRegistration } = onboardingState.result.state;
  // An address alone isn't enough: a wallet with a user whose registration is unfinished still
  // counts as signed out.
  return !!address && !!user && hasCompletedRegistration;
};

export const useIsSignedIn = () => {
  const { address } = useWallet();
  const onboardingState = useCachedOnboardingState();
  return isSignedIn({ onboardingState, address });
};

export const useCurrentUser = () => useCachedOnboardingState().result.state.user;

/** Only for signed-in screens, where the user is always defined. */
export const useCurrentUser_UNSAFE = () => useCurrentUser() as UserRecord;
