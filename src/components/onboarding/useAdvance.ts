import { isSignedIn } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import type { OnboardingStateResponse } from '@/api/onboarding/onboardingState';
import { computeNextUnauthedRoute } from '@/routing/computeNextUnauthedRoute';
import type { RouteName } from '@/routing/routes';
import { useNavigationMethods } from '@/routing/useNavigationMethods';

type Advance = (
  routeName: RouteName,
  response: OnboardingStateResponse,
  how: 'push' | 'navigate' | 'replace',
) => boolean;

/**
 * Navigates from a finished step to the one that the new onboarding state requires. Never dropped by the
 * navigation debounce. Does nothing if the step is unchanged or the user is now signed in, since the
 * signed-in app then replaces the steps. Returns false if the user stays on this step.
 */
export const useAdvance = (): Advance => {
  const { getAddress } = useWallet();
  const { afterWork } = useNavigationMethods();
  return (routeName, response, how) => {
    if (isSignedIn({ onboardingState: response, address: getAddress() })) return true;
    const next = computeNextUnauthedRoute(routeName, response);
    if (next === routeName) return false;
    afterWork(actions => actions[how](next, {}));
    return true;
  };
};
