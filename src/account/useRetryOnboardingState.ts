import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import { useAuthToken } from './AuthToken';
import { useRefreshOnboardingState, useRefreshOnboardingStateAndAuthToken } from './onboardingState';
import { useWallet } from './Wallet';

const isTokenRefused = (error: unknown) => getFirstApiErrorBody(error)?.reason === 'invalid_auth_token';

/** For whoever can do nothing before this succeeds: without a valid token, the key itself asks and gets one. */
export const useRetryOnboardingState = () => {
  const { authToken, setAuthToken } = useAuthToken();
  const { signMessage } = useWallet();
  const refresh = useRefreshOnboardingState();
  const refreshWithToken = useRefreshOnboardingStateAndAuthToken();
  return async () => {
    try {
      if (authToken) return await refresh();
    } catch (error) {
      if (!isTokenRefused(error)) throw error;
    }
    const answer = await refreshWithToken({ signMessage });
    void setAuthToken({ authToken: answer.result.token });
    return answer;
  };
};
