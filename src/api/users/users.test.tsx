import { globalUsers } from '@/api/cache/globalCaches';
import { renderWithApi } from '@/testing/renderWithApi';
import { buildUserByUsernameKey, buildUserKey, useFetchUser, useFetchUserByUsername } from './users';

const ann = { zun: 2, username: 'ann', displayName: 'Ann' };
const answer = { result: { user: ann } };

const render = (answers: Parameters<typeof renderWithApi>[1]) =>
  renderWithApi(() => ({ fetchUser: useFetchUser(), fetchByUsername: useFetchUserByUsername() }), answers);

test('a user cached by a list is not refetched when cached data is allowed', async () => {
  const { result, queryClient, requests } = await render({ 'GET /v2/user': { body: answer } });
  expect(await result.current.fetchUser({ zun: 2, readGlobalCache: true })).toEqual(answer);
  expect(await result.current.fetchUser({ zun: 2, readGlobalCache: true })).toEqual(ann);
  expect(requests).toHaveLength(1);
  expect(queryClient.getQueryData(buildUserKey({ zun: 2 }))).toEqual(answer);
});

test('lookups send the lower-case name and cache under the original; an empty result is not cached', async () => {
  const answers: Parameters<typeof renderWithApi>[1] = { 'GET /v2/user-by-username': { body: answer } };
  const { result, queryClient, requests } = await render(answers);
  await result.current.fetchByUsername({ username: 'Ann' });
  expect(requests).toEqual(['GET /v2/user-by-username?username=ann']);
  expect(queryClient.getQueryData(buildUserByUsernameKey({ username: 'Ann' }))).toEqual(answer);
  expect(globalUsers.read(queryClient, { zun: 2 })).toEqual(ann);

  answers['GET /v2/user-by-username'] = { body: { result: {} } };
  expect(await result.current.fetchByUsername({ username: 'bob' })).toBeUndefined();
  expect(queryClient.getQueryData(buildUserByUsernameKey({ username: 'bob' }))).toBeUndefined();
});
