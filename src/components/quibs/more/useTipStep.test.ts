/*
 * Checks that overlapping tips for one quib send a single request, and that a refusal for lack of
 * zints leads to the explaining alert.
 */
import { act } from '@testing-library/react-native';
import { showAlert } from '@/platform/showAlert';
import { makeQuib } from '@/testing/makeQuib';
import { renderWithApi } from '@/testing/renderWithApi';
import { useTipStep } from './useTipStep';

jest.mock('@/platform/showAlert');
// The hook calls usePush while rendering, so a stub stands in for navigation.
jest.mock('@/routing/useNavigationMethods', () => ({ usePush: () => jest.fn() }));

test('a double tap pays once, and a refusal for too few zints is explained', async () => {
  const errors = [{ reason: 'insufficient_zints', message: 'Insufficient zints' }];
  const { result, requests } = await renderWithApi(() => useTipStep(makeQuib()), {
    'POST /v2/quib-tips': { status: 400, body: { errors } },
  });
  // Both calls start before either has finished, which is what a double tap does.
  await act(() => Promise.all([result.current(), result.current()]));
  // An array with one element also proves that no second request was sent.
  expect(requests).toEqual([expect.stringContaining('"zintsAmount":10')]);
  expect(showAlert).toHaveBeenCalledWith(
    'Insufficient zints',
    'You need at least 10 zints.',
    expect.anything(),
  );
});
