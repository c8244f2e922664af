import {
  getApiTokenAuthError,
  getEnsVerificationError,
  getFirstApiErrorBody,
  getUnknownErrorMessage,
  isHandledFetchError,
  isInsufficientZintsError,
  isRetryableError,
  isUnhandledFetchError,
  VellomireApiError,
} from './apiErrors';

const answered = (responseData: unknown) =>
  new VellomireApiError({ endpointName: 'getUser', status: 400, responseData });
const listing = (...errors: unknown[]) => answered({ errors });

test.each([
  ['an error list', listing({ message: 'No', reason: 'x' }), 'handled', true, 'No'],
  ['an empty list', listing(), 'handled', true, undefined],
  ['a list without valid entries', listing(null), 'handled', true, undefined],
  ['another answer', answered({ message: 'x' }), 'unhandled', true, undefined],
  ['an unreadable response', answered(undefined), 'unhandled', true, undefined],
  [
    'no answer',
    new VellomireApiError({ endpointName: 'getUser', hasTimedOut: true }),
    'neither',
    true,
    undefined,
  ],
  [
    'another account’s token',
    listing({ reason: 'address_potentially_obsolete' }),
    'handled',
    false,
    undefined,
  ],
  ['an error of the app', new Error('Oh'), 'neither', false, 'Oh'],
  ['a text', 'oh', 'neither', false, undefined],
  ['nothing', undefined, 'neither', false, undefined],
])('%s', (_, error, kind, isRetryable, message) => {
  const found = isHandledFetchError(error)
    ? 'handled'
    : isUnhandledFetchError(error)
      ? 'unhandled'
      : 'neither';
  expect([found, isRetryableError(error), getUnknownErrorMessage(error)]).toEqual([
    kind,
    isRetryable,
    message,
  ]);
});

test('reasons are read from the first error alone', () => {
  const bodies = [
    { reason: 'address_potentially_obsolete', data: { custodyAddress: '0xa' } },
    { reason: 'insufficient_zints', data: { showConnectAddressLink: false } },
  ];
  expect(getApiTokenAuthError(listing(...bodies))?.data?.custodyAddress).toBe('0xa');
  expect(isInsufficientZintsError(listing(...bodies))).toBe(false);
  expect(isInsufficientZintsError(listing(bodies[1]))).toBe(true);
  expect(getEnsVerificationError(listing(...bodies))).toBeUndefined();
  expect(getEnsVerificationError(listing(bodies[1]))?.data.showConnectAddressLink).toBe(false);
  expect(getFirstApiErrorBody(listing(...bodies))).toEqual(bodies[0]);
});
