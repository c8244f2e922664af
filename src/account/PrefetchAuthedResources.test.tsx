import { useQueryClient } from '@tanstack/react-query';
import { act } from '@testing-library/react-native';
import { type PropsWithChildren, type ReactNode, useState } from 'react';
import { DEFAULT_TIMEOUT_FEED_ITEMS } from '@/api/client/timeouts';
import { buildFeedItemsKey, useMixedFeedItems } from '@/api/feed/feedItems';
import { buildOnboardingStateKey } from '@/api/onboarding/onboardingState';
import { makeQuib } from '@/testing/makeQuib';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { useConnectionStatus } from './ConnectionStatus';
import { PrefetchAuthedResources, usePrefetchAuthedResources } from './PrefetchAuthedResources';

jest.mock('./ConnectionStatus');
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const homeFeed = { feedKey: 'home', feedType: 'default' };
const pageWith = (id: string) => ({
  result: { items: [{ id, quib: makeQuib({ hash: id }) }], latestMainQuibTimestamp: 1 },
});

const checkConnection = jest.fn(async () => 'GOOD_CONNECTION');

const start = async (responses: StubResponses, wrap?: (children: ReactNode) => ReactNode) => {
  jest
    .mocked(useConnectionStatus)
    .mockReturnValue({ isDeviceConnected: true, checkConnection } as unknown as ReturnType<
      typeof useConnectionStatus
    >);
  const { result } = await renderWithApi(
    () => ({ prefetch: usePrefetchAuthedResources(), feed: useMixedFeedItems(homeFeed) }),
    responses,
    wrap,
  );
  const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
  const shown = () => result.current.feed.feedItems.map(({ item }) => 'id' in item && item.id);
  return { result, pass, shown };
};

test('a home feed that failed to refresh at startup is refetched when it is shown', async () => {
  const responses: StubResponses = { 'POST /v2/feed-items': { body: pageWith('0x1') } };
  const { result, pass, shown } = await start(responses);
  await pass(100);

  responses['POST /v2/feed-items'] = { status: 500 };
  await act(() => result.current.prefetch({ zun: 1 }).catch(() => {}));
  expect(shown()).toEqual(['0x1']);
  responses['POST /v2/feed-items'] = { body: pageWith('0x2') };
  await pass(5000);
  expect(shown()).toEqual(['0x2']);
});

test('the home feed is refreshed at startup even while its next page is loading', async () => {
  const responses: StubResponses = { 'POST /v2/feed-items': { body: pageWith('0x1') } };
  const { result, pass, shown } = await start(responses);
  await pass(100);

  responses['POST /v2/feed-items'] = body =>
    (body as { olderThan?: number }).olderThan ? new Promise(() => {}) : { body: pageWith('0x2') };
  await act(async () => void result.current.feed.fetchNextPage());
  await act(() => result.current.prefetch({ zun: 1 }).catch(() => {}));
  expect(shown()).toEqual(['0x2']);
});

test('a feed request that times out once is repeated', async () => {
  let requests = 0;
  const { pass, shown } = await start({
    'POST /v2/feed-items': () => {
      requests += 1;
      return requests === 1 ? new Promise(() => {}) : { body: pageWith('0x1') };
    },
  });
  await pass(DEFAULT_TIMEOUT_FEED_ITEMS + 2000);
  expect(shown()).toEqual(['0x1']);
});

/** Restores what a signed-in user saw before the app was closed. */
const Restored = ({ children }: PropsWithChildren) => {
  const queryClient = useQueryClient();
  useState(() => {
    const state = { user: { zun: 1 }, hasCompletedRegistration: true };
    queryClient.setQueryData(buildOnboardingStateKey(), { result: { state } });
    const feed = { pages: [pageWith('0x1')], pageParams: [undefined] };
    queryClient.setQueryData(buildFeedItemsKey(homeFeed), feed, { updatedAt: 1 });
  });
  return <PrefetchAuthedResources>{children}</PrefetchAuthedResources>;
};

test('after an offline launch the home feed is refreshed, even if its next page loads first', async () => {
  checkConnection.mockResolvedValue('OFFLINE');
  const { result, pass, shown } = await start(
    {
      'POST /v2/feed-items': body => ({
        body: pageWith((body as { olderThan?: number }).olderThan ? '0x0' : '0x2'),
      }),
    },
    children => <Restored>{children}</Restored>,
  );
  await act(() => result.current.feed.fetchNextPage());
  expect(shown()).toEqual(['0x1', '0x0']);
  checkConnection.mockResolvedValue('GOOD_CONNECTION');
  await pass(20_000);
  expect(shown()).toEqual(['0x2']);
});
