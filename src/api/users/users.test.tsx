import { globalUsers } from '@/api/cache/globalCaches';
import { renderWithApi } from '@/testing/renderWithApi';
import { buildUserByUsernameKey, buildUserKey, useFetchUser, useFetchUserByUsername } from './users';

const ann = { zun: 2, username: 'ann', displayName: 'Ann' };
const response = { result: { user: ann } };

const render = (responses: Parameters<typeof renderWithApi>[1]) =>
  renderWithApi(() => ({ fetchUser: useFetchUser(), fetchByUsername: useFetchUserByUsername() }), responses);

test('a user cached by a list is not refetched when cached data is allowed', async () => {
  const { result, queryClient, requests } = await render({ 'GET /v2/user': { body: response } });
  expect(await result.current.fetchUser({ zun: 2, readGlobalCache: true })).toEqual(response);
  expect(await result.current.fetchUser({ zun: 2, readGlobalCache: true })).toEqual(ann);
  expect(requests).toHaveLength(1);
  expect(queryClient.getQueryData(buildUserKey({ zun: 2 }))).toEqual(response);
});

test('lookups send the lower-case name and cache under the original; an empty result is not cached', async () => {
  const responses: Parameters<typeof renderWithApi>[1] = { 'GET /v2/user-by-username': { body: response } };
  const { result, queryClient, requests } = await render(responses);
  await result.current.fetchByUsername({ username: 'Ann' });
  expect(requests).toEqual(['GET /v2/user-by-username?username=ann']);
  expect(queryClient.getQueryData(buildUserByUsernameKey({ username: 'Ann' }))).toEqual(response);
  expect(globalUsers.read(queryClient, { zun: 2 })).toEqual(ann);

  responses['GET /v2/user-by-username'] = { body: { result: {} } };
  expect(await result.current.fetchByUsername({ username: 'bob' })).toBeUndefined();
  expect(queryClient.getQueryData(buildUserByUsernameKey({ username: 'bob' }))).toBeUndefined();
});
