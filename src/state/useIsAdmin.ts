/*
 * Looks up the onboarding state's user in two separate sets of zuns; without a user, both hooks
 * return false.
 */
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { ADMIN_ZUNS, SUPER_ADMIN_ZUNS } from '@/settings';

export const useIsAdmin = () => {
  const { user } = useCachedOnboardingState().result.state;
  return !!user && ADMIN_ZUNS.has(user.zun);
};

export const useIsSuperAdmin = () => {
  const { user } = useCachedOnboardingState().result.state;
  return !!user && SUPER_ADMIN_ZUNS.has(user.zun);
};
