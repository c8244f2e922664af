import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { type FamilyTools, recordFamily, useOperation } from '@/api/cache/family';
import { globalQuibs, globalUsers } from '@/api/cache/globalCaches';
import { compactQueryKey } from '@/api/cache/queryKey';
import { isRefusal } from '@/api/client/apiErrors';
import type { Result } from '@/api/operations/operation';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import type { UserResult } from '@/api/records/UserResult';

export const useGloballyCachedUser = <Fallback extends UserRecord | undefined>({
  fallback,
}: {
  fallback: Fallback;
}) => globalUsers.useRead(fallback);

type UserResponse = Result<UserResult>;
type ByZun = { zun: number };
type ByUsername = { username: string };

type Profile = NonNullable<UserRecord['profile']>;
type HeldByAll = 'zun' | 'username' | 'displayName' | 'followerCount' | 'followingCount' | 'viewerContext';

/** What users can remove. */
const nothing: Record<Exclude<keyof UserRecord, HeldByAll>, undefined> = {
  pfp: undefined,
  profile: undefined,
  streak: undefined,
  connectedAccounts: undefined,
};
const emptyProfile: Record<keyof Profile, undefined> = {
  bio: undefined,
  location: undefined,
  earlyWalletAdopter: undefined,
};

/** A lookup is complete, so what it lacks has been removed. A merge only clears the fields it names. */
const withRemovals = ({ pfp, profile, ...user }: UserRecord): UserRecord => ({
  ...nothing,
  ...user,
  pfp: pfp?.url ? pfp : undefined,
  profile: profile && { ...emptyProfile, ...profile },
});

const remember = ({ queryClient }: FamilyTools, response: UserResponse): UserResponse => {
  globalUsers.merge(queryClient, withRemovals(response.result.user));
  return response;
};

const user = recordFamily<UserResponse, ByZun>({
  key: ({ zun }) => compactQueryKey(['user', zun]),
  fetch: async (tools, { zun }) => remember(tools, (await tools.apiClient.getUser({ zun })).data),
});

export const {
  buildKey: buildUserKey,
  buildFetcher: buildUserFetcher,
  use: useUser,
  useWithRefreshOnMount: useUserWithRefreshOnMount,
  useInvalidate: useInvalidateUser,
} = user;

const bindFetchUser =
  (tools: FamilyTools) =>
  async ({ zun, readGlobalCache = false }: ByZun & { readGlobalCache?: boolean }) => {
    const known = readGlobalCache && globalUsers.read(tools.queryClient, { zun });
    if (known) return known;
    const response = await buildUserFetcher(tools, { zun })();
    tools.queryClient.setQueryData<UserResponse>(buildUserKey({ zun }), response);
    return response;
  };

/** Can optionally return the user from the global cache instead of fetching. */
export const useFetchUser = () => useOperation(bindFetchUser);

/** An answer about the user from any of the three lookups: a profile may have been seen by zun or by name. */
const findHeldAnswer = (queryClient: QueryClient, isWanted: (user: UserRecord) => boolean) =>
  ['userByZun', 'userByUsername', 'user']
    .flatMap(family => queryClient.getQueryCache().findAll({ queryKey: [family] }))
    .sort((a, b) => b.state.dataUpdatedAt - a.state.dataUpdatedAt)
    .map(({ state }) => state.data as UserResponse | null | undefined)
    .find(answer => answer && isWanted(answer.result.user));

/** A refusal means that there is no such user, cached as null. Other failures leave an earlier answer in place. */
const orNull = (
  tools: FamilyTools,
  request: Promise<{ data: UserResponse }>,
  isWanted: (user: UserRecord) => boolean,
) =>
  request
    .then(({ data }) => remember(tools, data))
    .catch(error => {
      if (isRefusal(error)) return null;
      const held = findHeldAnswer(tools.queryClient, isWanted);
      if (held) return held;
      throw error;
    });

const userByZun = recordFamily<UserResponse | null, ByZun>({
  key: ({ zun }) => compactQueryKey(['userByZun', zun]),
  fetch: (tools, { zun }) => orNull(tools, tools.apiClient.getUserByZUN({ zun }), held => held.zun === zun),
  recheckNull: true,
});

export const {
  buildKey: buildUserByZunKey,
  use: useUserByZun,
  useNonSuspense: useNonSuspenseUserByZun,
  useNonSuspenseWithRefreshOnMount: useNonSuspenseUserByZunWithRefreshOnMount,
  useInvalidate: useInvalidateUserByZun,
} = userByZun;

const userByUsername = recordFamily<UserResponse | null, ByUsername>({
  key: ({ username }) => compactQueryKey(['userByUsername', username]),
  fetch: (tools, parameters) => {
    const username = parameters.username.toLowerCase();
    return orNull(tools, tools.apiClient.getUserByUsername({ username }), held => held.username === username);
  },
  recheckNull: true,
});

export const {
  buildKey: buildUserByUsernameKey,
  use: useUserByUsername,
  useWithRefreshOnMount: useUserByUsernameWithRefreshOnMount,
} = userByUsername;

/** What the cache knows of a user before any lookup. Authors are cached only inside their quibs. */
const findKnownUser = (queryClient: QueryClient, zun: number) =>
  globalUsers.read(queryClient, { zun }) ??
  queryClient
    .getQueryCache()
    .findAll({ queryKey: globalQuibs.buildKey() })
    .map(({ state }) => (state.data as Partial<QuibRecord> | null | undefined)?.author)
    .findLast(author => author?.zun === zun);

/** The user as the cache knew them on mount. */
export const useKnownUser = ({ zun }: ByZun) => {
  const queryClient = useQueryClient();
  return useState(() => findKnownUser(queryClient, zun))[0];
};
