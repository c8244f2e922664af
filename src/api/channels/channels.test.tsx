/*
 * These tests drive the channel write and read hooks against stubbed responses and inspect the
 * query cache directly. The write tests share one setup, which mounts the write hooks, seeds the
 * `memes` record and returns a `read` function for its viewer context. A typical test starts a
 * write without awaiting it, checks the optimistic state, then awaits the outcome and checks what
 * is left. The later tests mount the reading hooks instead and look at the requests sent and the
 * data served. Time is faked throughout, so nothing that depends on a timer moves until a test
 * advances the clock.
 */
import { act } from 'react';
import { globalChannels } from '@/api/cache/globalCaches';
import { useAddFavoriteFeed, useRemoveFavoriteFeed } from '@/api/feed/favoriteFeeds';
import { buildFeedSummariesKey } from '@/api/feed/feedSummaries';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { CreateFeedFollowError, DeleteFeedFollowError } from '@/errors/errors';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { useCreateFeedFollow, useDeleteFeedFollow } from './channelFollows';
import { buildUserChannelsForCategoryKey } from './channelLists';
import { useEnableChannelNotifications } from './channelNotifications';
import {
  buildGloballyCachedChannelKey,
  useGloballyCachedChannel,
  useNonSuspenseChannelFromGlobalCache,
} from './channels';

const memes: ChannelRecord = {
  key: 'memes',
  name: 'Memes',
  viewerContext: { following: false, isMember: true, favoritePosition: 2, enableNotifications: false },
};

const useWrites = () => ({
  follow: useCreateFeedFollow(),
  unfollow: useDeleteFeedFollow(),
  addFavorite: useAddFavoriteFeed(),
  removeFavorite: useRemoveFavoriteFeed(),
  enableNotifications: useEnableChannelNotifications(),
});

/**
 * The channel is merged after mounting, so every test begins from the same entry: not followed,
 * favorite position 2, notifications off. `read` looks the entry up again at each call, which lets
 * one test compare the states before, during and after a write.
 */
const render = async (responses: StubResponses = {}) => {
  const view = await renderWithApi(useWrites, responses);
  const { queryClient } = view;
  globalChannels.merge(queryClient, memes);
  const read = () => globalChannels.read(queryClient, { key: 'memes' })?.viewerContext;
  return { ...view, write: view.result.current, read };
};

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const feedKey = 'memes';
/**
 * Turns a rejection into a value and a success into undefined. The handler is attached as soon as
 * the write starts, so a test can make synchronous checks first without leaving a rejection
 * unhandled.
 */
const failure = (call: Promise<unknown>) =>
  call.then(
    () => undefined,
    error => error,
  );

test('a follow is optimistic and rolls back to the cached state', async () => {
  const responses: StubResponses = { 'PUT /v2/feed-follows': {} };
  const { write, read, queryClient } = await render(responses);
  queryClient.setQueryData(['highlightedChannels'], { channels: [] });
  const isStale = () => queryClient.getQueryState(['highlightedChannels'])?.isInvalidated;

  // Not awaited yet: the next line has to see the cache before any response can have arrived.
  const done = write.follow({ feedKey });
  expect(read()).toEqual({ ...memes.viewerContext, following: true });
  await done;
  // Pins the delay of the invalidation to the millisecond: still fresh at 1999 ms, invalidated at
  // 2000 ms.
  await jest.advanceTimersByTimeAsync(1999);
  expect(isStale()).toBe(false);
  await jest.advanceTimersByTimeAsync(1);
  expect(isStale()).toBe(true);

  // The object given to the harness is altered in place, so the hooks that are already mounted get
  // the refusal for their next request.
  responses['PUT /v2/feed-follows'] = { status: 500 };
  // Both starting values matter. A rollback that merely wrote `following: false` would pass the
  // first round and fail the second, where the channel was followed before the refused write.
  for (const following of [false, true]) {
    globalChannels.edit(queryClient, { key: feedKey, viewerContext: { following } });
    expect(await failure(write.follow({ feedKey }))).toBeInstanceOf(CreateFeedFollowError);
    expect(read()?.following).toBe(following);
  }
});

test('an unfollowed channel is removed from the followed list, and restored on failure', async () => {
  // No response is stubbed for the DELETE, so the unfollow is refused.
  const { write, read, queryClient } = await render();
  const queryKey = buildUserChannelsForCategoryKey({ zun: 1, category: 'follow' });
  queryClient.setQueryData(queryKey, { pages: [{ items: [memes] }], pageParams: [undefined] });

  // The seeded channel is not followed, so without this edit the unfollow would have nothing
  // visible to change or restore.
  globalChannels.edit(queryClient, { key: feedKey, viewerContext: { following: true } });
  const refused = failure(write.unfollow({ feedKey, zun: 1 }));
  expect(read()?.following).toBe(false);
  expect(queryClient.getQueryData(queryKey)).toMatchObject({ pages: [{ items: [] }] });
  expect(await refused).toBeInstanceOf(DeleteFeedFollowError);
  expect(read()?.following).toBe(true);
  // Besides the restored flag, the list itself is marked for a refetch after the failure.
  expect(queryClient.getQueryState(queryKey)?.isInvalidated).toBe(true);
});

test('favourite and notification toggles roll back on failure', async () => {
  // This refusal comes as a normal response with `success: false`. The write therefore resolves,
  // and the rollback has to be triggered by the body rather than by a rejection. The favorite
  // endpoints have no stub and answer 404.
  const { write, read } = await render({
    'POST /v2/channel-notifications': { body: { result: { success: false } } },
  });
  // The optimistic add writes 1000 over the seeded 2, so reading 2 again proves that the earlier
  // position came back and was not just cleared.
  const added = failure(write.addFavorite({ feedKey }));
  expect(read()?.favoritePosition).toBe(1000);
  expect(await added).toMatchObject({ status: 404 });
  expect(read()?.favoritePosition).toBe(2);
  await failure(write.removeFavorite({ feedKey }));
  expect(read()?.favoritePosition).toBe(2);

  const enabled = write.enableNotifications({ channelKey: feedKey });
  expect(read()?.enableNotifications).toBe(true);
  await enabled;
  expect(read()?.enableNotifications).toBe(false);
});

test('a row showing the same channel does not prevent a refetch', async () => {
  // A copy, because the test renames it below and `memes` is shared by the whole file. The stub
  // refers to this same object, so the new name is also what the next request returns.
  const channel = { ...memes };
  const responses = { 'GET /v2/channel': { body: { result: { channel } } } };
  const { result, queryClient } = await renderWithApi(
    () => ({
      reader: useNonSuspenseChannelFromGlobalCache({ key: 'memes' }),
      row: useGloballyCachedChannel({ fallback: memes }),
    }),
    responses,
  );
  // Advancing by zero runs the timers and promises that are already due, which completes the first
  // load before the rename.
  await act(() => jest.advanceTimersByTimeAsync(0));
  channel.name = 'Memes, renamed';
  await act(() =>
    queryClient.invalidateQueries({ queryKey: buildGloballyCachedChannelKey({ key: 'memes' }) }),
  );
  // The fallback of the row still says "Memes", so the new name can only have reached it through
  // the cache.
  expect([result.current.reader.data?.name, result.current.row.name]).toEqual([channel.name, channel.name]);
});

test('reading from the global cache fetches a channel only when needed', async () => {
  const responses = { 'GET /v2/channel': { body: { result: { channel: memes } } } };
  const readChannel = (key?: string) =>
    renderWithApi(() => useNonSuspenseChannelFromGlobalCache({ key }), responses);

  // Two separate renders, each with its own request log, so a request made for one cannot hide in
  // the other.
  const withoutKey = await readChannel();
  const withKey = await readChannel('memes');
  await jest.advanceTimersByTimeAsync(0);
  expect(withoutKey.requests).toEqual([]);
  expect(withoutKey.result.current.data).toBeUndefined();
  expect(withKey.requests).toEqual(['GET /v2/channel?key=memes']);
  expect(withKey.result.current.data).toEqual(memes);
});

test('a response without the channel is a failure, even if a list has brought a part of it', async () => {
  const responses = { 'GET /v2/channel': { body: { result: {} } } };
  const { result, queryClient } = await renderWithApi(
    () => useNonSuspenseChannelFromGlobalCache({ key: 'memes' }),
    responses,
  );
  // The merged record has a name and looks complete. The query must still report the failed
  // response instead of taking this entry for its result.
  await act(async () => globalChannels.merge(queryClient, memes));
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(result.current.isError).toBe(true);
});

test('a channel that was left leaves the restored list of feeds, which no screen has read yet', async () => {
  const feedSummaries = [{ key: 'walks' }];
  const { write, queryClient } = await render({
    'DELETE /v2/feed-follows': {},
    'GET /v2/feeds': { body: { result: { feedSummaries } } },
  });
  // Nothing mounted here observes this key. TanStack Query by default refetches only queries in
  // use when they are invalidated, so the list has to be brought up to date without relying on a
  // reader.
  queryClient.setQueryData(buildFeedSummariesKey(), [{ key: 'walks' }, { key: 'memes' }]);
  await write.unfollow({ feedKey, zun: 1 });
  await jest.advanceTimersByTimeAsync(100);
  expect(queryClient.getQueryData(buildFeedSummariesKey())).toEqual(feedSummaries);
});
