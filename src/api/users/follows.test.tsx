/*
 * Exercises the follow, unfollow and bulk unfollow hooks with stubbed responses and reads the
 * outcome back from the query cache. For the single follows, a shared helper first puts two users
 * in the cache, so a test can compare their counts before, during and after a request. The bulk
 * test seeds lists instead and watches which of them go stale.
 */
import { buildUserAppContextKey } from '@/api/app/userAppContext';
import { globalUsers } from '@/api/cache/globalCaches';
import type { UserAppContextRecord } from '@/api/records/UserAppContextRecord';
import { CreateFollowError } from '@/errors/errors';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { useCreateFollow, useDeleteFollow, useUnfollowLeastInteractedWithFollowing } from './follows';

/**
 * Starts at zero, so an unfollow would make the count negative if it weren't clamped.
 */
const follower = { zun: 1, displayName: 'Me', followingCount: 0 };
/**
 * followedBy is there to show that setting following merges into viewerContext and doesn't replace
 * it.
 */
const followee = { zun: 2, displayName: 'Ann', followerCount: 5, viewerContext: { followedBy: true } };

const render = async (responses: StubResponses) => {
  const view = await renderWithApi(
    () => ({ follow: useCreateFollow(), unfollow: useDeleteFollow() }),
    responses,
  );
  const { queryClient } = view;
  for (const user of [follower, followee]) globalUsers.merge(queryClient, user);
  return {
    ...view,
    // Reads from the cache on each call, so a test sees the state at that moment.
    users: () => [1, 2].map(zun => globalUsers.read(queryClient, { zun })),
    context: () => queryClient.getQueryData<UserAppContextRecord>(buildUserAppContextKey()),
  };
};

const permitting = (canAddLinks: boolean) => ({ body: { result: { userAppContext: { canAddLinks } } } });

test('both users update optimistically, and the response says whether more follows are allowed', async () => {
  const responses: StubResponses = {
    'PUT /v2/follows': permitting(false),
    'DELETE /v2/follows': permitting(true),
  };
  const { result, users, context, queryClient, requests } = await render(responses);
  // Not awaited yet, so the next check sees the cache while the request is still under way.
  const done = result.current.follow({ followee, follower });
  expect(users()).toMatchObject([
    { followingCount: 1 },
    { followerCount: 6, viewerContext: { following: true, followedBy: true } },
  ]);
  await done;
  // No app context was cached, and the permission in the response doesn't create one.
  expect(context()).toBeUndefined();

  // With a context in the cache, canAddLinks is added beside the field that is already there.
  queryClient.setQueryData<UserAppContextRecord>(buildUserAppContextKey(), { showConnectedApps: true });
  await result.current.follow({ followee, follower });
  expect(context()).toEqual({ showConnectedApps: true, canAddLinks: false });
  await result.current.unfollow({ followee, follower });
  expect(context()).toEqual({ showConnectedApps: true, canAddLinks: true });
  expect(requests.at(-1)).toBe('DELETE /v2/follows {"targetZun":2}');

  // A response without a context keeps the last known permission, which is true from the unfollow.
  responses['PUT /v2/follows'] = {};
  await result.current.follow({ followee, follower });
  expect(context()?.canAddLinks).toBe(true);
});

test('a failed follow rolls back both users', async () => {
  const { result, users } = await render({ 'PUT /v2/follows': { status: 500 } });
  const before = users();
  const failure = await result.current.follow({ followee, follower }).catch(error => error);
  expect(failure).toBeInstanceOf(CreateFollowError);
  expect(failure).toMatchObject({ followeeZun: 2, followerZun: 1, error: { status: 500 } });
  // The counts are back at 0 and 5, and the viewer context is as before.
  expect(users()).toEqual(before);
});

test('counts never go below zero, and unknown ones stay unknown', async () => {
  const { result, users, queryClient } = await render({ 'DELETE /v2/follows': permitting(true) });
  // User 3 is neither cached nor given a followerCount, so only the viewer context is written for
  // it. For user 1, 0 - 1 is clamped to 0.
  await result.current.unfollow({ follower, followee: { zun: 3 } });
  expect(users()[0]?.followingCount).toBe(0);
  expect(queryClient.getQueryData(globalUsers.buildKey({ zun: 3 }))).toEqual({
    zun: 3,
    viewerContext: { following: false },
  });
});

test('a failed follow takes back only its own share of the count', async () => {
  const { result, users, queryClient } = await render({ 'PUT /v2/follows': { status: 500 } });
  const failing = result.current.follow({ followee, follower }).catch(() => {});
  // Another follow, which succeeds.
  globalUsers.edit(queryClient, { zun: 1, followingCount: 2 });
  await failing;
  // The follow made 0 into 1 and the other edit set 2. The undo subtracts 1 and leaves 1, whereas
  // restoring the old 0 would have lost the other follow.
  expect(users()[0]?.followingCount).toBe(1);
});

test('a failed bulk unfollow does not invalidate the lists', async () => {
  // Empty at first, so the request gets a 404; the stub is added later for the second call.
  const responses: StubResponses = {};
  const { result, queryClient } = await renderWithApi(useUnfollowLeastInteractedWithFollowing, responses);
  // The search is included because it goes stale along with the followers and following lists.
  const lists = [['following', 1], ['followers', 1], ['leastInteractedWithFollowing'], ['searchUsers', 'a']];
  for (const queryKey of lists) queryClient.setQueryData(queryKey, { pages: [], pageParams: [] });
  const stale = () => lists.map(queryKey => queryClient.getQueryState(queryKey)?.isInvalidated);

  await expect(result.current({ zun: 1 })).rejects.toMatchObject({ status: 404 });
  expect(stale()).toEqual([false, false, false, false]);
  responses['DELETE /v2/unfollow-least-interacted-with-following'] = {};
  await result.current({ zun: 1 });
  expect(stale()).toEqual([true, true, true, true]);
});
