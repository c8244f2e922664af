import { useAuthToken } from './AuthToken';
import { useRefreshOnboardingState, useRefreshOnboardingStateAndAuthToken } from './onboardingState';
import { useWallet } from './Wallet';

/** For whoever can do nothing before this succeeds: without a token, the key itself asks and gets one. */
export const useRetryOnboardingState = () => {
  const { authToken, setAuthToken } = useAuthToken();
  const { signMessage } = useWallet();
  const refresh = useRefreshOnboardingState();
  const refreshWithToken = useRefreshOnboardingStateAndAuthToken();
  return async () => {
    if (authToken) return refresh();
    const answer = await refreshWithToken({ signMessage });
    void setAuthToken({ authToken: answer.result.token });
    return answer;
  };
};
