import { isSignedIn } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import type { OnboardingStateAnswer } from '@/api/onboarding/onboardingState';
import { computeNextUnauthedRoute } from '@/routing/computeNextUnauthedRoute';
import type { RouteName } from '@/routing/routes';
import { useNavigationMethods } from '@/routing/useNavigationMethods';

type Advance = (
  routeName: RouteName,
  answer: OnboardingStateAnswer,
  how: 'push' | 'navigate' | 'replace',
) => boolean;

/**
 * Moves on from a finished step to the one that the fresh answer asks for. Follows work rather than a press, so
 * it is never dropped. Nothing moves while the same step is still the next one, nor once the answer signs the
 * person in: the signed-in app then takes the place of the steps by itself. False when the person stays where
 * they are.
 */
export const useAdvance = (): Advance => {
  const { getAddress } = useWallet();
  const { afterWork } = useNavigationMethods();
  return (routeName, answer, how) => {
    if (isSignedIn({ onboardingState: answer, address: getAddress() })) return true;
    const next = computeNextUnauthedRoute(routeName, answer);
    if (next === routeName) return false;
    afterWork(actions => actions[how](next, {}));
    return true;
  };
};
