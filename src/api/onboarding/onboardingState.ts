import type { QueryClient } from '@tanstack/react-query';
import { type FamilyTools, recordFamily, useOperation } from '@/api/cache/family';
import { globalUsers } from '@/api/cache/globalCaches';
import { compactQueryKey } from '@/api/cache/queryKey';
import { useCachedData } from '@/api/cache/useCachedData';
import { isApiTokenAuthError, isHandledFetchError } from '@/api/client/apiErrors';
import { signCustodyRequest } from '@/api/client/custodyBearer';
import { DEFAULT_TIMEOUT_ONBOARDING_STATE } from '@/api/client/timeouts';
import type { VellomireApiClient } from '@/api/client/VellomireApiClient';
import type { SignMessage } from '@/api/client/VellomireApiClientProvider';
import { freshOnboardingState, type OnboardingState } from '@/api/records/OnboardingState';
import { WrongClockError } from '@/errors/errors';
import { readRegistryTime } from './readRegistryTime';

export type OnboardingStateResponse = { result: { state: OnboardingState } };

/** Never stale or garbage-collected: it determines who is signed in. */
const onboardingStateCacheTime = Number.MAX_SAFE_INTEGER;

/** The state is cached forever, so a response without one would break every later launch. */
const requireState = <ResponseBody extends OnboardingStateResponse>(
  response: ResponseBody | null,
): ResponseBody => {
  if (!response?.result?.state) throw new Error('The answer holds no onboarding state');
  return response;
};

/** Strips the token from the response: the cache is persisted unencrypted. */
const withoutToken = ({ result }: OnboardingStateResponse): OnboardingStateResponse => ({
  result: { state: result.state },
});

const rememberUser = (queryClient: QueryClient, { result }: OnboardingStateResponse) => {
  if (result.state.user) globalUsers.merge(queryClient, result.state.user);
};

const { useNonSuspense, useFetch, ...family } = recordFamily({
  key: () => ['onboardingState'],
  fetch: async ({ apiClient, queryClient }) => {
    const { data } = await apiClient.getOnboardingState({ timeout: DEFAULT_TIMEOUT_ONBOARDING_STATE });
    const response = withoutToken(requireState(data));
    rememberUser(queryClient, response);
    return response;
  },
  options: { staleTime: onboardingStateCacheTime, gcTime: onboardingStateCacheTime, persist: 'always' },
});

export const { buildKey: buildOnboardingStateKey } = family;

/**
 * After a change to their profile: the app reads the current user from this state. Sign-up steps fetch it themselves, at
 * the time when it may sign the user in.
 */
export const refetchCurrentUser = async (tools: FamilyTools) => {
  const { state } = tools.queryClient.getQueryData<OnboardingStateResponse>(family.buildKey())?.result ?? {};
  if (state?.hasCompletedRegistration) await family.refetch(tools);
};

/** Fetches with the auth token, and resolves to the response once it is cached. */
export const useFetchOnboardingState = useFetch;

const fallback: OnboardingStateResponse = { result: { state: freshOnboardingState } };

/** Fetches only when nothing is cached, or after an invalidation. */
export const useOnboardingStateWhen = ({ enabled }: { enabled: boolean }) =>
  useNonSuspense({}, { enabled }).data ?? fallback;

/** Reads the cache and never fetches. Every list row calls it, so it creates no query observer. */
export const useCachedOnboardingState = () =>
  useCachedData<OnboardingStateResponse>(buildOnboardingStateKey()) ?? fallback;

type CustodyProof = { signMessage: SignMessage; expiresIn?: number };

const buildOnboardingStateAndAuthTokenFetcher =
  (apiClient: VellomireApiClient, { authRequest, options }: Awaited<ReturnType<typeof signCustodyRequest>>) =>
  async () =>
    requireState((await apiClient.getOnboardingStateAndAuthToken({ authRequest }, options)).data);

/** In seconds. Signatures are dated, and the backend refuses those of a device whose clock is off by more. */
const allowedClockError = 60;

const isClockWrong = async () => {
  const { timestamp, clientTimestamp } = await readRegistryTime();
  return Math.abs(timestamp - clientTimestamp) > allowedClockError;
};

const explainRefusal = async (error: unknown): Promise<never> => {
  const isRefused = isHandledFetchError(error) && error.status < 500 && !isApiTokenAuthError(error);
  if (isRefused && (await isClockWrong().catch(() => false))) throw new WrongClockError({ error });
  throw error;
};

/** Authenticates with a custody key signature, which also returns an auth token. Doesn't touch the cache. */
export const fetchOnboardingStateAndAuthToken = async (apiClient: VellomireApiClient, proof: CustodyProof) =>
  buildOnboardingStateAndAuthTokenFetcher(apiClient, await signCustodyRequest(proof))().catch(explainRefusal);

const bindStore =
  ({ queryClient }: FamilyTools) =>
  (response: OnboardingStateResponse) => {
    // First the user: the state may sign them in, and the providers that mount then look them up.
    rememberUser(queryClient, response);
    queryClient.setQueryData<OnboardingStateResponse>(buildOnboardingStateKey(), withoutToken(response));
  };

export const useStoreOnboardingState = () => useOperation(bindStore);

const bindRefreshWithToken = (tools: FamilyTools) => async (proof: CustodyProof) => {
  const response = await fetchOnboardingStateAndAuthToken(tools.apiClient, proof);
  const { token } = response.result;
  // Set the token first: storing the state may sign the user in and mount screens that fetch immediately.
  tools.apiClient.updateOptions({ getAuthToken: async () => token });
  bindStore(tools)(response);
  return response;
};

/**
 * The caller must store the token from the response. Also for steps before the account has a zun, when there may be no
 * valid token yet.
 */
export const useFetchOnboardingStateAndAuthToken = () => useOperation(bindRefreshWithToken);

/** The progress of the sign-up for an e-mail address. @public */
export const lookupOnboardingStateFamily = recordFamily({
  key: ({ email }: { email?: string }) => compactQueryKey(['lookupOnboardingState', email]),
  fetch: async ({ apiClient }, { email }: { email: string }) =>
    (await apiClient.lookupOnboardingState({ email })).data,
});
