/*
 * Tests the retry boundary together with the real error view and React Query, while the error
 * tracker and the read function are mocked. A component suspends on a read that each test makes
 * fail or succeed, and an outer boundary prints what the inner one lets through. The later tables
 * check descriptions and reported attributes without rendering.
 */
import { NavigationRouteContext } from '@react-navigation/native';
import { QueryClient, QueryClientProvider, useSuspenseQuery } from '@tanstack/react-query';
import { render, screen, userEvent, waitFor } from '@testing-library/react-native';
import { type ReactNode, Suspense } from 'react';
import { Text } from 'react-native';
import { VellomireApiError } from '@/api/client/apiErrors';
import { CouldNotImportWalletError, SecureStorageError, WrongClockError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { ErrorBoundary } from './ErrorBoundary';
import { describeView } from './FullScreenRetryableError';
import { getErrorDescription, isConnectionError } from './getErrorDescription';
import { RetryableErrorBoundary } from './RetryableErrorBoundary';

jest.mock('@/errors/trackError');

const read = jest.fn<Promise<string>, [string]>();

/**
 * A null result makes trim throw during rendering, which one test uses to get a render error from
 * a successful read. Query retries are off, so a rejection surfaces at once.
 */
const Content = ({ name }: { name: string }) => (
  <Text>{useSuspenseQuery({ queryKey: [name], queryFn: () => read(name), retry: false }).data.trim()}</Text>
);

const createApp = () => {
  // Failed queries stay cached while the page is unmounted, so reopening it can't succeed merely
  // because the cache was emptied.
  const queryClient = new QueryClient({ defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY } } });
  // Wraps new content around the same client, so a rerender keeps the cache.
  return (children: ReactNode) => (
    <QueryClientProvider client={queryClient}>
      <ErrorBoundary renderFailure={error => <Text>Above: {String(error)}</Text>}>{children}</ErrorBoundary>
    </QueryClientProvider>
  );
};

/**
 * Two reads under one boundary show whether a retry reaches further than the single error that was
 * caught.
 */
const page = (
  <RetryableErrorBoundary>
    <Suspense fallback={null}>
      <Content name="first" />
      <Content name="second" />
    </Suspense>
  </RetryableErrorBoundary>
);

const timedOut = new VellomireApiError({ endpointName: 'getThread', hasTimedOut: true });

beforeEach(() => {
  // React logs the errors that boundaries catch, which would clutter the output.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  read.mockReset();
});

test('"Try again" refetches every failed query inside the boundary', async () => {
  const app = createApp();
  read.mockRejectedValue(timedOut);
  await render(app(page));
  const tryAgain = await screen.findByText('Try again');
  expect(screen.getByText('We were unable to retrieve the thread.')).toBeTruthy();
  expect(trackError).toHaveBeenCalledWith(timedOut);

  read.mockImplementation(async name => `${name} loaded`);
  await userEvent.press(tryAgain);
  expect(await screen.findByText('first loaded')).toBeTruthy();
  // Both reads share one Suspense, so the second text is there as soon as the first appears.
  expect(screen.getByText('second loaded')).toBeTruthy();
});

test('a failed page is refetched when it is reopened', async () => {
  const app = createApp();
  read.mockRejectedValue(timedOut);
  const { rerender } = await render(app(page));
  await screen.findByText('Try again');
  // Unmounts the page but keeps the client with its failed queries.
  await rerender(app(null));
  read.mockImplementation(async name => `${name} loaded`);
  await rerender(app(page));
  expect(await screen.findByText('first loaded')).toBeTruthy();
});

test.each([
  { endpointName: 'getStarterPack', text: "This starter pack doesn't exist.", canRetry: false },
  { endpointName: 'getUserQuibs', text: 'We were unable to retrieve the quibs.', canRetry: true },
])('a screen says that its $endpointName found nothing', async ({ endpointName, text, canRetry }) => {
  read.mockRejectedValue(new VellomireApiError({ endpointName, status: 404 }));
  // The route makes the error view treat itself as inside a screen; without it the missing message
  // wouldn't replace the retry view.
  const route = { key: 'page', name: 'Page' };
  await render(createApp()(<NavigationRouteContext value={route}>{page}</NavigationRouteContext>));
  expect(await screen.findByText(text)).toBeTruthy();
  expect(!!screen.queryByText('Try again')).toBe(canRetry);
});

test('an error that a retry cannot fix is rethrown', async () => {
  read.mockRejectedValue(new TypeError('broken'));
  await render(createApp()(page));
  await waitFor(() => expect(screen.getByText('Above: TypeError: broken')).toBeTruthy());
  // The boundary reports an error only if it handles it, and this one is passed on.
  expect(trackError).not.toHaveBeenCalledWith(expect.any(TypeError));
});

test('"Try again" refetches the data behind a render error, and keeps the user signed in', async () => {
  const queryClient = new QueryClient();
  const onboardingState = { result: { state: {} } };
  queryClient.setQueryData(['onboardingState'], onboardingState);
  // The read succeeds with null, so remounting alone would render the cached value and fail again.
  read.mockResolvedValue(null as unknown as string);
  // The boundary accepts everything here, since it would rethrow a TypeError by default.
  await render(
    <QueryClientProvider client={queryClient}>
      <RetryableErrorBoundary accepts={() => true}>
        <Suspense fallback={null}>
          <Content name="first" />
        </Suspense>
      </RetryableErrorBoundary>
    </QueryClientProvider>,
  );
  read.mockResolvedValue('loaded');
  await userEvent.press(await screen.findByText('Try again'));
  expect(await screen.findByText('loaded')).toBeTruthy();
  // Compares identity, so the retry mustn't clear or replace unrelated cached data.
  expect(queryClient.getQueryData(['onboardingState'])).toBe(onboardingState);
});

const unexpected = 'We encountered an unexpected error.';

// The columns are the case's name, the error's fields, the expected description and whether it
// counts as a connection error. A call with neither a status nor a flag counts as one, while a 404
// or 500 doesn't, because a response arrived.
test.each([
  [
    'a time-out of a known read',
    { endpointName: 'getUser', hasTimedOut: true },
    'We were unable to retrieve the user.',
    true,
  ],
  ['a time-out of another call', { endpointName: 'getFeeds', hasTimedOut: true }, '', true],
  ['another call made offline', { endpointName: 'getFeeds', isOffline: true }, '', true],
  ['another call that got no response', { endpointName: 'getFeeds' }, '', true],
  ['a missing page', { endpointName: 'getChannel', status: 404 }, "This channel doesn't exist.", false],
  ['another call that was rejected', { endpointName: 'getFeeds', status: 500 }, unexpected, false],
])('%s is described', (_name, fields, description, isConnection) => {
  const error = new VellomireApiError(fields);
  expect([getErrorDescription(error), isConnectionError(error)]).toEqual([description, isConnection]);
});

// The second case wraps the clock error, whose advice has to come through the wrapper.
test.each([
  [new SecureStorageError('Error writing a key'), /phone couldn't store your key/],
  [new CouldNotImportWalletError({ error: new WrongClockError() }), /clock is wrong/],
])('%s says what to do', (error, text) => {
  expect(getErrorDescription(error)).toMatch(text);
});

test('the error report includes the endpoint and status only when present', () => {
  const refused = new VellomireApiError({
    endpointName: 'getUser',
    status: 404,
    responseData: { errors: [{ message: 'No such user' }] },
  });
  expect(describeView(refused, 'id')).toEqual({
    message: 'We were unable to retrieve the user.',
    trackingId: 'id',
    hasTimeout: false,
    errorMessage: refused.message,
    errorEndpointName: 'getUser',
    errorStatus: 404,
  });
  // A thrown string is no Error, so it becomes the message itself and adds no error fields.
  expect(describeView('Out of order', 'id')).toEqual({
    message: 'Out of order',
    trackingId: 'id',
    hasTimeout: false,
  });
});
