import { useQueryClient } from '@tanstack/react-query';
import { act, waitFor } from '@testing-library/react-native';
import { useEffect, useState } from 'react';
import { globalUsers } from '@/api/cache/globalCaches';
import { buildOnboardingStateKey, type OnboardingStateResponse } from '@/api/onboarding/onboardingState';
import { renderWithApi } from '@/testing/renderWithApi';
import { useUserUsernames } from './accountDetails';
import { useAddUserUsername, useSetUserUsername, useUpdateUser, useUpdateUserLocation } from './userProfile';
import {
  buildUserByUsernameKey,
  buildUserByZunKey,
  buildUserKey,
  useFetchUser,
  useNonSuspenseUserByZunWithRefreshOnMount,
  useUserByUsername,
} from './users';

const ann = { zun: 2, username: 'ann', displayName: 'Ann' };
const response = { result: { user: ann } };

const render = (responses: Parameters<typeof renderWithApi>[1]) =>
  renderWithApi(() => ({ fetchUser: useFetchUser() }), responses);

test('a user cached by a list is not refetched when cached data is allowed', async () => {
  const { result, queryClient, requests } = await render({ 'GET /v2/user': { body: response } });
  expect(await result.current.fetchUser({ zun: 2, readGlobalCache: true })).toEqual(response);
  expect(await result.current.fetchUser({ zun: 2, readGlobalCache: true })).toEqual(ann);
  expect(requests).toHaveLength(1);
  expect(queryClient.getQueryData(buildUserKey({ zun: 2 }))).toEqual(response);
});

test('a lookup sends the lower-case name and caches under the original', async () => {
  const { queryClient, requests } = await renderWithApi(() => useUserByUsername({ username: 'Ann' }), {
    'GET /v2/user-by-username': { body: response },
  });
  await waitFor(() => expect(globalUsers.read(queryClient, { zun: 2 })).toEqual(ann));
  expect(requests).toEqual(['GET /v2/user-by-username?username=ann']);
  expect(queryClient.getQueryData(buildUserByUsernameKey({ username: 'Ann' }))).toEqual(response);
});

test('a lookup clears what the user has removed', async () => {
  const profile = { bio: { text: 'Hi' } };
  const { result, queryClient } = await render({
    'GET /v2/user': { body: { result: { user: { ...ann, profile } } } },
  });
  globalUsers.merge(queryClient, {
    ...ann,
    pfp: { url: 'old.jpg' },
    streak: { channel: { key: 'walks' }, streakCount: 3 },
    connectedAccounts: [{ connectedAccountId: 'c1', platform: 'x', username: 'ann' }],
    profile: { ...profile, location: { placeId: 'p1', description: 'Oslo' } },
  });
  await result.current.fetchUser({ zun: 2 });
  expect(globalUsers.read(queryClient, { zun: 2 })).toEqual({ ...ann, profile });
});

test.each([
  [503, response],
  [403, null],
  [404, null],
])('after a refetch that fails with %i, a lookup holds %j', async (status, held) => {
  const responses: Parameters<typeof renderWithApi>[1] = { 'GET /v2/user-by-zun': { body: response } };
  const { result, queryClient } = await renderWithApi(
    () => useNonSuspenseUserByZunWithRefreshOnMount({ zun: 2 }).data,
    responses,
  );
  await waitFor(() => expect(result.current).toEqual(response));
  responses['GET /v2/user-by-zun'] = { status };
  await act(() => queryClient.refetchQueries({ queryKey: buildUserByZunKey() }));
  expect(queryClient.getQueryData(buildUserByZunKey({ zun: 2 }))).toEqual(held);
});

/** Every value that a reader gets when it mounts on an old null. */
const useAnswersAfterOldNull = () => {
  const queryClient = useQueryClient();
  const [answers] = useState((): unknown[] => {
    queryClient.setQueryData(buildUserByZunKey({ zun: 2 }), null, { updatedAt: Date.now() - 200_000 });
    return [];
  });
  const { data } = useNonSuspenseUserByZunWithRefreshOnMount({ zun: 2 });
  useEffect(() => void answers.push(data), [answers, data]);
  return answers;
};

test('a new reader waits for the request instead of getting an old null', async () => {
  const { result } = await renderWithApi(useAnswersAfterOldNull, {
    'GET /v2/user-by-zun': { body: response },
  });
  await waitFor(() => expect(result.current.at(-1)).toEqual(response));
  expect(result.current).not.toContain(null);
});

test('an account that owns no names still has a cool-down', async () => {
  const owned = { usernameUpdateLimitMillis: 60_000 };
  const { result } = await renderWithApi(() => useUserUsernames().data, {
    'GET /v2/user-usernames': { body: { result: owned } },
  });
  await waitFor(() => expect(result.current).toEqual(owned));
});

test('a name whose addition got no response still appears', async () => {
  const owned = { usernameUpdateLimitMillis: 60_000, usernames: [] as object[] };
  const { result } = await renderWithApi(
    () => ({ names: useUserUsernames().data.usernames, add: useAddUserUsername() }),
    {
      'GET /v2/user-usernames': () => ({ body: { result: owned } }),
      'POST /v2/user-usernames': () => {
        owned.usernames = [{ username: 'ann.eth' }];
        return { status: 504 };
      },
    },
  );
  await waitFor(() => expect(result.current?.names).toEqual([]));
  await act(() =>
    expect(result.current.add({ username: { name: 'ann.eth', type: 'ens_l1' } })).rejects.toThrow(),
  );
  await waitFor(() => expect(result.current.names).toEqual([{ username: 'ann.eth' }]));
});

const useProfileWrites = () => {
  const update = useUpdateUser();
  const setUsername = useSetUserUsername();
  const updateLocation = useUpdateUserLocation();
  return {
    'PATCH /v2/me': () => update({ displayName: 'New' }),
    'PUT /v2/set-user-username': () => setUsername({ zun: 2, username: 'new' }),
    'PATCH /v2/my-location': () => updateLocation({ placeId: '', description: '' }),
  };
};

test.each(['PATCH /v2/me', 'PUT /v2/set-user-username', 'PATCH /v2/my-location'] as const)(
  'after %s, the whole app knows the new current user',
  async operation => {
    const changed = { ...ann, username: 'new', displayName: 'New' };
    const stateOf = (user: object) => ({ result: { state: { user, hasCompletedRegistration: true } } });
    const { result, queryClient } = await renderWithApi(useProfileWrites, {
      [operation]: { body: { result: { user: changed } } },
      'GET /v2/onboarding-state': { body: stateOf(changed) },
    });
    queryClient.setQueryData(buildOnboardingStateKey(), stateOf(ann));
    await act(async () => void (await result.current[operation]()));
    await waitFor(() =>
      expect(
        queryClient.getQueryData<OnboardingStateResponse>(buildOnboardingStateKey())?.result.state.user,
      ).toEqual(changed),
    );
  },
);
