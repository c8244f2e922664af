/*
 * Checks the pure helpers behind several user screens: name validation, duration text, location
 * predictions, recovery address errors and the least-interacted summary. Each is called directly
 * with plain values, so no screen is rendered.
 */
import { VellomireApiError } from '@/api/client/apiErrors';
import { formatLongDuration } from '@/utilities/time';
import { validateEnsName } from './AddENSUsername/validateEnsName';
import { keepPredictions } from './EditLocation/locationDraft';
import { describeChangeFailure } from './EditRecoveryAddress/describeChangeFailure';
import { leastInteractedText } from './Follows/leastInteractedText';

test.each([
  ['Ann.ETH', true],
  ['.eth', false],
  ['a b.eth', false],
  ['ann.com', false],
  ['', false],
])('"%s" is an ENS name: %s', (name, isValid) => expect(validateEnsName(name).isValid).toBe(isValid));

// Durations round down to a whole unit: 7,199,999 ms is one millisecond short of two hours and
// reads as 1 hour. Zero still reads as 1 minute.
test.each([
  [28 * 86_400_000, '28 days'],
  [7_199_999, '1 hour'],
  [0, '1 minute'],
])('a cool-down of %d ms reads "%s"', (duration, text) => expect(formatLongDuration(duration)).toBe(text));

test('only complete places among the first five are kept, and the others are reported', () => {
  // The second place lacks an id and the sixth lies beyond the first five, which leaves four
  // places and two reports.
  const predictions = ['a', '', 'c', 'd', 'e', 'f'].map(placeId => ({ placeId, description: 'Place' }));
  const { places, reports } = keepPredictions(predictions, 'p');
  expect(places.map(({ placeId }) => placeId)).toEqual(['a', 'c', 'd', 'e']);
  expect(reports).toHaveLength(2);
  // Feeding the kept places back in must report nothing.
  expect(keepPredictions(places, 'p').reports).toEqual([]);
});

// The revert name is optional in the response; without it the failure falls back to the generic
// message.
test.each([
  [{ reason: 'recovery_address_change_limit' }, { message: 'Recovery change limit hit' }],
  [
    { reason: 'transaction_would_revert', data: { revertError: { name: 'Expired' } } },
    { message: 'Transaction would revert: Expired', revertError: 'Expired' },
  ],
  [
    { reason: 'transaction_would_revert' },
    { message: 'An unexpected error occurred', error: 'unknown error' },
  ],
])('a recovery address refused with %j is explained', (body, failure) => {
  const error = new VellomireApiError({
    endpointName: 'updateRecoveryAddress',
    status: 400,
    responseData: { errors: [body] },
  });
  expect(describeChangeFailure(error)).toEqual(failure);
});

test.each([
  [0, undefined],
  [1, 'Ann'],
  [2, 'Ann and !2'],
  [5, 'Ann and 4 others'],
])('%d least interacted with read "%s"', (count, text) => {
  // The second user has no display name, so "!2" is built from the zun. The remainder comes from
  // count, not from the length of users: 5 minus the one named gives 4 others.
  expect(leastInteractedText({ count, users: [{ zun: 1, displayName: 'Ann' }, { zun: 2 }] })).toBe(text);
});
