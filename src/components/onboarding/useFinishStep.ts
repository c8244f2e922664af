import { useNavigation } from '@react-navigation/native';
import { useRefreshOnboardingState } from '@/account/onboardingState';
import type { OnboardingStateAnswer } from '@/api/onboarding/onboardingState';
import { useRootToast } from '@/components/toasts/useRootToast';
import type { RouteName } from '@/routing/routes';
import { useAdvance } from './useAdvance';
import { useReportFailedRefresh } from './useReportFailedRefresh';
import { useStepAction } from './useStepAction';

type Step = {
  routeName: RouteName;
  /** What reports call the step. */
  step: string;
  /** Tells the person that the step isn't done. */
  failure: string;
};

/**
 * Ends a step of an account that has its number: does the step's work, learns how far the account has come, and
 * moves on, unless the person has left the step meanwhile. Work that gives false has told them itself what is wrong.
 */
export const useFinishStep = ({ routeName, step, failure }: Step) => {
  const refreshOnboardingState = useRefreshOnboardingState();
  const reportFailedRefresh = useReportFailedRefresh(step);
  const { isFocused } = useNavigation();
  const advance = useAdvance();
  const toast = useRootToast();

  const moveOn = (answer: OnboardingStateAnswer) => isFocused() && advance(routeName, answer, 'navigate');

  const { run: finish, isBusy } = useStepAction(
    async (work: () => Promise<unknown>) =>
      (await work()) !== false && moveOn(await refreshOnboardingState()),
    {
      onError: error => {
        reportFailedRefresh(error);
        toast.show(failure, { id: routeName, type: 'danger' });
      },
    },
  );
  return { finish, isBusy };
};
