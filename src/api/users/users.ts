import { type FamilyTools, recordFamily, useOperation } from '@/api/cache/family';
import { globalUsers } from '@/api/cache/globalCaches';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { Result } from '@/api/operations/operation';
import type { UserRecord } from '@/api/records/UserRecord';
import type { UserResult } from '@/api/records/UserResult';

export const buildGloballyCachedUserKey = globalUsers.buildKey;
export const useGetGloballyCachedUser = globalUsers.useGet;
export const useMergeIntoGloballyCachedUser = globalUsers.useMerge;
export const useBatchMergeIntoGloballyCachedUsers = globalUsers.useMergeBatch;
export const useOptimisticallyUpdateUser = globalUsers.useUpdate;

export const useGloballyCachedUser = <Fallback extends UserRecord | undefined>({
  fallback,
}: {
  fallback: Fallback;
}) => globalUsers.useRead(fallback);

type UserResponse = Result<UserResult>;
type ByZun = { zun: number };
type ByUsername = { username: string };

const remember = ({ queryClient }: FamilyTools, response: UserResponse): UserResponse => {
  globalUsers.merge(queryClient, response.result.user);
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
  usePrefetch: usePrefetchUser,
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

/** The two families below cache null when the lookup fails. */
const orNull = async (lookUp: () => Promise<UserResponse>) => {
  try {
    return await lookUp();
  } catch {
    return null;
  }
};

const fetchKnown =
  <Parameters>(family: {
    buildKey: (parameters: Parameters) => readonly unknown[];
    buildFetcher: (tools: FamilyTools, parameters: Parameters) => () => Promise<UserResponse | null>;
  }) =>
  (tools: FamilyTools) =>
  async (parameters: Parameters): Promise<UserResponse | undefined> => {
    const response = await family.buildFetcher(tools, parameters)();
    if (!response) return undefined;
    tools.queryClient.setQueryData<UserResponse | null>(family.buildKey(parameters), response);
    return response;
  };

const userByZun = recordFamily<UserResponse | null, ByZun>({
  key: ({ zun }) => compactQueryKey(['userByZun', zun]),
  fetch: (tools, { zun }) =>
    orNull(async () => remember(tools, (await tools.apiClient.getUserByZUN({ zun })).data)),
});

export const {
  buildKey: buildUserByZunKey,
  buildFetcher: buildUserByZunFetcher,
  use: useUserByZun,
  useWithRefreshOnMount: useUserByZunWithRefreshOnMount,
  useInvalidate: useInvalidateUserByZun,
  usePrefetch: usePrefetchUserByZun,
} = userByZun;

const bindFetchByZun = fetchKnown(userByZun);
export const useFetchUserByZun = () => useOperation(bindFetchByZun);

const userByUsername = recordFamily<UserResponse | null, ByUsername>({
  key: ({ username }) => compactQueryKey(['userByUsername', username]),
  fetch: (tools, { username }) =>
    orNull(async () => {
      const { data } = await tools.apiClient.getUserByUsername({ username: username.toLowerCase() });
      return remember(tools, data);
    }),
});

export const {
  buildKey: buildUserByUsernameKey,
  buildFetcher: buildUserByUsernameFetcher,
  use: useUserByUsername,
  useWithRefreshOnMount: useUserByUsernameWithRefreshOnMount,
  useInvalidate: useInvalidateUserByUsername,
  usePrefetch: usePrefetchUserByUsername,
} = userByUsername;

const bindFetchByUsername = fetchKnown(userByUsername);
export const useFetchUserByUsername = () => useOperation(bindFetchByUsername);
