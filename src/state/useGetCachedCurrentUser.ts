import { globalUsers } from '@/api/cache/globalCaches';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';

/** Returns a function that reads the signed-in user from the cache at call time. */
export const useGetCachedCurrentUser = () => {
  const { user } = useCachedOnboardingState().result.state;
  const getUser = globalUsers.useGet();
  return () => user && getUser(user);
};
