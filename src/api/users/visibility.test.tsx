import { act } from '@testing-library/react-native';
import { globalUsers } from '@/api/cache/globalCaches';
import { buildDirectQuibInboxByAccountKey } from '@/api/directQuibs/inbox';
import { buildFeedItemsKey } from '@/api/feed/feedItems';
import { UpdateUserVisibilityError } from '@/errors/errors';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { useEnableLinkNotifications, useMarkInvisible, useMarkVisible } from './visibility';

test.each([
  ['a followed user in the cache', { following: true, enableNotifications: true }, true],
  ['a followed user who is only on screen', { following: true }, false],
  ['a muted user', { invisible: true, blocking: false }, true],
])('a failed block leaves %s as before', async (_, viewerContext, isCached) => {
  const ann = { zun: 2, username: 'ann', viewerContext };
  const response = Promise.withResolvers<{ status: number }>();
  const { result, queryClient } = await renderWithApi(
    () => ({ markInvisible: useMarkInvisible(), user: globalUsers.useRead(ann) }),
    { 'POST /v2/limit-visibility': () => response.promise },
  );
  let failure: Promise<unknown> | undefined;
  await act(() => {
    if (isCached) globalUsers.merge(queryClient, ann);
    failure = result.current.markInvisible({ targetZun: 2, block: true }).catch(error => error);
  });
  expect(result.current.user.viewerContext).toMatchObject({
    invisible: true,
    blocking: true,
    following: false,
  });

  await act(async () => {
    response.resolve({ status: 500 });
    expect(await failure).toBeInstanceOf(UpdateUserVisibilityError);
  });
  expect(result.current.user).toEqual(ann);
});

test("a mute clears every feed, and refreshes the inbox only with the viewer's zun", async () => {
  const { result, queryClient } = await renderWithApi(useMarkInvisible, { 'POST /v2/limit-visibility': {} });
  const itemBy = (zun: number) => ({
    id: `0x${zun}`,
    quib: { hash: `0x${zun}`, author: { zun } },
    replies: [],
  });
  const feeds = ['home', 'walks'].map(feedKey => buildFeedItemsKey({ feedKey, feedType: 'default' }));
  const feedOf = (...zuns: number[]) => ({
    pages: [{ result: { items: zuns.map(itemBy) } }],
    pageParams: [{}],
  });
  for (const feed of feeds) queryClient.setQueryData(feed, feedOf(2, 3));
  const inbox = buildDirectQuibInboxByAccountKey({ zun: 1, category: 'request' });
  queryClient.setQueryData(inbox, { pages: [], pageParams: [] });

  await result.current({ targetZun: 2, block: false });
  for (const feed of feeds) expect(queryClient.getQueryData(feed)).toMatchObject(feedOf(3));
  expect(queryClient.getQueryState(inbox)?.isInvalidated).toBe(false);
  await result.current({ targetZun: 2, block: false, viewerZun: 1 });
  expect(queryClient.getQueryState(inbox)?.isInvalidated).toBe(true);
});

test('an unmuted person’s conversation returns to the inbox', async () => {
  const { result, queryClient } = await renderWithApi(useMarkVisible, {
    'DELETE /v2/limit-visibility': {},
  });
  const inbox = buildDirectQuibInboxByAccountKey({ zun: 1, category: 'default' });
  queryClient.setQueryData(inbox, { pages: [], pageParams: [] });
  await result.current({ targetZun: 2 });
  expect(queryClient.getQueryState(inbox)?.isInvalidated).toBe(true);
});

test.each([true, false])('post notifications follow a response with success %s', async success => {
  const responses: StubResponses = { 'POST /v2/link-notifications': { body: { result: { success } } } };
  const { result, queryClient } = await renderWithApi(useEnableLinkNotifications, responses);
  globalUsers.merge(queryClient, { zun: 2, username: 'ann', viewerContext: { enableNotifications: false } });
  await result.current({ targetZun: 2 });
  expect(globalUsers.read(queryClient, { zun: 2 })?.viewerContext?.enableNotifications).toBe(success);
});
