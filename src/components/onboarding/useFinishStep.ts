import { useNavigation } from '@react-navigation/native';
import { useRefreshOnboardingState } from '@/account/onboardingState';
import type { OnboardingStateAnswer } from '@/api/onboarding/onboardingState';
import { useRootToast } from '@/components/toasts/useRootToast';
import type { RouteName } from '@/routing/routes';
import { useAdvance } from './useAdvance';
import { useBusy } from './useBusy';
import { useReportFailedRefresh } from './useReportFailedRefresh';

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
  const [isBusy, setIsBusy] = useBusy();

  const moveOn = (answer: OnboardingStateAnswer) => isFocused() && advance(routeName, answer, 'navigate');

  const finish = async (work: () => Promise<unknown>) => {
    setIsBusy(true);
    let isLeaving = false;
    try {
      if ((await work()) !== false) {
        isLeaving = moveOn(await refreshOnboardingState());
      }
    } catch (error) {
      reportFailedRefresh(error);
      toast.show(failure, { id: routeName, type: 'danger' });
    }
    if (!isLeaving) setIsBusy(false);
  };
  return { finish, isBusy };
};
