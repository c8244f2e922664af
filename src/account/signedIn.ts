import { type OnboardingStateAnswer, useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import type { UserRecord } from '@/api/records/UserRecord';
import { useWallet } from './Wallet';

export const isSignedIn = ({
  onboardingState,
  address,
}: {
  onboardingState: OnboardingStateAnswer;
  address: string | undefined;
}) => {
  const { user, hasCompletedRegistration } = onboardingState.result.state;
  return !!address && !!user && hasCompletedRegistration;
};

export const useIsSignedIn = () => {
  const { address } = useWallet();
  const onboardingState = useCachedOnboardingState();
  return isSignedIn({ onboardingState, address });
};

export const useCurrentUser = () => useCachedOnboardingState().result.state.user;

/** For signed-in screens alone, where there always is one. */
export const useCurrentUser_UNSAFE = () => useCurrentUser() as UserRecord;
