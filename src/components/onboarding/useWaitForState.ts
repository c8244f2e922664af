import { useWallet } from '@/account/Wallet';
import { useFetchOnboardingStateAndAuthToken } from '@/api/onboarding/onboardingState';
import type { OnboardingState } from '@/api/records/OnboardingState';
import type { RouteName } from '@/routing/routes';
import { useAdvance } from './useAdvance';
import { usePollWhileFocused } from './usePollWhileFocused';
import { useReportFailedRefresh } from './useReportFailedRefresh';

type Wait = {
  routeName: RouteName;
  /** The step's name in error reports. */
  step: string;
  isDone: (state: OnboardingState) => boolean;
  how: 'push' | 'replace';
  /** In milliseconds. */
  firstWait?: number;
  wait: number;
};

/**
 * For a step that is completed elsewhere, possibly on another device: polls the backend and advances once it
 * is done.
 */
export const useWaitForState = ({ routeName, step, isDone, how, ...waits }: Wait) => {
  const { signMessage } = useWallet();
  const refreshOnboardingState = useFetchOnboardingStateAndAuthToken();
  const advance = useAdvance();

  usePollWhileFocused({
    check: () => refreshOnboardingState({ signMessage }),
    onResult: response => {
      if (isDone(response.result.state)) advance(routeName, response, how);
    },
    onFailure: useReportFailedRefresh(step),
    ...waits,
  });
};
