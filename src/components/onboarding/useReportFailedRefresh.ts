import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { OnboardingRefreshOnboardingStateError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';

/** Reports that the onboarding state could not be refreshed at a step. */
export const useReportFailedRefresh = (step: string) => {
  const { email, user } = useCachedOnboardingState().result.state;
  return (error: unknown) =>
    trackError(new OnboardingRefreshOnboardingStateError({ step, error, email, zun: user?.zun }));
};
