import { isVellomireApiError } from '@/api/client/apiErrors';
import {
  useFetchOnboardingState,
  useFetchOnboardingStateAndAuthToken,
  useOnboardingStateWhen,
} from '@/api/onboarding/onboardingState';
import { useOnboardingStateError } from './OnboardingStateError';
import { useWallet } from './Wallet';

/** The onboarding state of this device's custody key, fetched when it isn't cached. */
export const useOnboardingState = () => useOnboardingStateWhen({ enabled: !!useWallet().address });

/** Unlike the `useFetch…` functions, these record the last error for the root error view. */
const useRecordingFailure = <Parameters extends unknown[], Result>(
  refresh: (...parameters: Parameters) => Promise<Result>,
) => {
  const { setError } = useOnboardingStateError();
  return async (...parameters: Parameters) => {
    try {
      const response = await refresh(...parameters);
      setError(undefined);
      return response;
    } catch (error) {
      const belongsToFormerAccount = isVellomireApiError(error) && error.wasAborted;
      if (!belongsToFormerAccount) setError(error);
      throw error;
    }
  };
};

export const useRefreshOnboardingState = () => useRecordingFailure(useFetchOnboardingState());

export const useRefreshOnboardingStateAndAuthToken = () =>
  useRecordingFailure(useFetchOnboardingStateAndAuthToken());
