import type { OnboardingStateAnswer } from '@/api/onboardingState';
import { computeNextUnauthedRoute } from '@/navigation/computeNextUnauthedRoute';
import type { RouteName } from '@/navigation/routes';
import { useNavigationMethods } from '@/navigation/useNavigationMethods';

type Advance = (
  routeName: RouteName,
  answer: OnboardingStateAnswer,
  how: 'push' | 'navigate' | 'replace',
) => void;

/**
 * Moves on from a finished step to the one that the fresh answer asks for. Follows work rather than a press, so
 * it is never dropped; it stays where it is when the step is still the next one, or the last.
 */
export const useAdvance = (): Advance => {
  const { afterWork } = useNavigationMethods();
  return (routeName, answer, how) => {
    const next = computeNextUnauthedRoute(routeName, answer);
    if (next !== routeName) afterWork(moves => moves[how](next, {}));
  };
};
