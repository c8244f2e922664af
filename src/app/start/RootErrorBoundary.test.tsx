/*
 * Checks the way out of a crash caused by bad cached data, and that an incomplete preferences
 * response never gets as far as the cache. The first test puts a broken record in the cache, lets
 * it crash the boundary's child, and retries.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { createQueryClient } from '@/api/cache/createQueryClient';
import { recordFamily } from '@/api/cache/family';
import { buildOnboardingStateKey } from '@/api/onboarding/onboardingState';
import { freshOnboardingState } from '@/api/records/OnboardingState';
import { buildUserPreferencesKey, useFetchUserPreferences } from '@/api/settings/userPreferences';
import { renderWithApi } from '@/testing/renderWithApi';
import { RootErrorBoundary } from './RootErrorBoundary';

const greeting = recordFamily({
  key: () => ['greeting'],
  fetch: async () => ({ words: ['good', 'morning'] }),
});

/**
 * The optional chaining covers a record that hasn't loaded, not one without words. With {} in the
 * cache, data is set, words is undefined, and join throws during render.
 */
const Greeting = () => <Text>{greeting.useNonSuspense().data?.words.join(' ')}</Text>;

test('"Try again" refetches a cached response that crashes the app, and keeps the user signed in', async () => {
  // React logs caught render errors to the console, which would clutter the test output.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  const queryClient = createQueryClient();
  const onboarding = { result: { state: { ...freshOnboardingState, hasCompletedRegistration: true } } };
  queryClient.setQueryData(greeting.buildKey(), {});
  queryClient.setQueryData(buildOnboardingStateKey(), onboarding);
  await render(
    <QueryClientProvider client={queryClient}>
      <RootErrorBoundary>
        <Greeting />
      </RootErrorBoundary>
    </QueryClientProvider>,
  );
  await fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByText('good morning');
  // Compares by identity, so a refetched copy with equal contents would fail too.
  expect(queryClient.getQueryData(buildOnboardingStateKey())).toBe(onboarding);
  await act(() => queryClient.clear());
});

test('a response without the preferences fails and is not cached', async () => {
  const { result, queryClient } = await renderWithApi(useFetchUserPreferences, {
    'GET /v2/user-preferences': { body: { result: {} } },
  });
  await expect(result.current()).rejects.toMatchObject({ name: 'VellomireApiError' });
  // A bad entry in the cache would be served again on later reads.
  expect(queryClient.getQueryData(buildUserPreferencesKey())).toBeUndefined();
});
