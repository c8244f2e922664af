import { useNavigation } from '@react-navigation/native';
import { useRefreshOnboardingState } from '@/account/onboardingState';
import type { OnboardingStateResponse } from '@/api/onboarding/onboardingState';
import { useRootToast } from '@/components/toasts/useRootToast';
import type { RouteName } from '@/routing/routes';
import { useAdvance } from './useAdvance';
import { useReportFailedRefresh } from './useReportFailedRefresh';
import { useStepAction } from './useStepAction';

type Step = {
  routeName: RouteName;
  /** The step's name in error reports. */
  step: string;
  /** The message shown when the step fails. */
  failure: string;
};

/**
 * Finishes a step for an account that has a zun: runs the work, refreshes the onboarding state and advances,
 * unless the user has left meanwhile. Work that returns false has shown its own error.
 */
export const useFinishStep = ({ routeName, step, failure }: Step) => {
  const refreshOnboardingState = useRefreshOnboardingState();
  const reportFailedRefresh = useReportFailedRefresh(step);
  const { isFocused } = useNavigation();
  const advance = useAdvance();
  const toast = useRootToast();

  const moveOn = (response: OnboardingStateResponse) =>
    isFocused() && advance(routeName, response, 'navigate');

  const { run: finish, isBusy } = useStepAction(
    async (work: () => Promise<unknown>) =>
      (await work()) !== false && moveOn(await refreshOnboardingState()),
    {
      onError: error => {
        reportFailedRefresh(error);
        const id = toast.show(failure, { id: routeName, type: 'danger' });
        return () => toast.hide(id);
      },
    },
  );
  return { finish, isBusy };
};
