import { globalUsers } from '@/api/cache/globalCaches';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';

/** Reads the signed-in user's record as the cache holds it at the moment of the call. */
export const useGetCachedCurrentUser = () => {
  const { user } = useCachedOnboardingState().result.state;
  const getUser = globalUsers.useGet();
  return () => user && getUser(user);
};
