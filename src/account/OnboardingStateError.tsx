import { useState } from 'react';
import { OnboardingStateError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { createStateContext } from '@/utilities/createStateContext';

const useOnboardingStateErrorState = () => {
  const [error, setError] = useState<unknown>();
  return {
    error,
    setError: (failure: unknown) => {
      setError(() => failure);
      if (!failure) return;
      trackError(failure);
      trackError(new OnboardingStateError({ error: failure }));
    },
  };
};

/** The last error from refreshing the onboarding state, for the retry view. */
export const [OnboardingStateErrorProvider, useOnboardingStateError] = createStateContext(
  useOnboardingStateErrorState,
  { error: undefined as unknown, setError: () => {} },
);
