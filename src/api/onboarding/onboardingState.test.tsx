/*
 * Feeds both ways of refreshing the onboarding state a response without a state, and checks that
 * each rejects.
 */
import { renderWithApi } from '@/testing/renderWithApi';
import {
  buildOnboardingStateKey,
  useFetchOnboardingState,
  useFetchOnboardingStateAndAuthToken,
} from './onboardingState';

const useRefreshes = () => ({
  withToken: useFetchOnboardingState(),
  withKey: useFetchOnboardingStateAndAuthToken(),
});

test.each([[{}], [{ result: {} }]])('a response of %j fails and is not cached', async body => {
  const { result, queryClient } = await renderWithApi(useRefreshes, {
    'GET /v2/onboarding-state': { body },
    'PUT /v2/onboarding-state': { body },
  });
  await expect(result.current.withToken()).rejects.toThrow('The answer holds no onboarding state');
  await expect(result.current.withKey({ signMessage: async () => '0x1' })).rejects.toThrow(
    'The answer holds no onboarding state',
  );
  // requireState throws before either path writes the cache. A stored empty answer would stay,
  // since this query never goes stale.
  expect(queryClient.getQueryData(buildOnboardingStateKey())).toBeUndefined();
});
