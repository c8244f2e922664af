import { type FamilyTools, recordFamily, useOperation } from '@/api/cache/family';
import { globalUsers } from '@/api/cache/globalCaches';
import { compactQueryKey } from '@/api/cache/queryKey';
import { useCachedData } from '@/api/cache/useCachedData';
import { signCustodyRequest } from '@/api/client/custodyBearer';
import { DEFAULT_TIMEOUT_ONBOARDING_STATE } from '@/api/client/timeouts';
import type { VellomireApiClient } from '@/api/client/VellomireApiClient';
import type { SignMessage } from '@/api/client/VellomireApiClientProvider';
import { freshOnboardingState, type OnboardingState } from '@/api/records/OnboardingState';

export type OnboardingStateAnswer = { result: { state: OnboardingState } };

/** Neither turns stale nor is dropped: it decides who is signed in. */
export const onboardingStateCacheTime = Number.MAX_SAFE_INTEGER;

/** The cache keeps the state for good, and without one no screen could be drawn at any later start. */
const withState = <Answer extends OnboardingStateAnswer>(answer: Answer | null): Answer => {
  if (!answer?.result?.state) throw new Error('The answer holds no onboarding state');
  return answer;
};

/** The answer may carry a token, which must never reach the cache: its copy is stored in the clear. */
const withStateAlone = ({ result }: OnboardingStateAnswer): OnboardingStateAnswer => ({
  result: { state: result.state },
});

const { useNonSuspense, useFetch, ...family } = recordFamily({
  key: () => ['onboardingState'],
  fetch: async ({ apiClient, queryClient }) => {
    const { data } = await apiClient.getOnboardingState({ timeout: DEFAULT_TIMEOUT_ONBOARDING_STATE });
    const answer = withStateAlone(withState(data));
    const { user } = answer.result.state;
    if (user) globalUsers.merge(queryClient, user);
    return answer;
  },
  options: { staleTime: onboardingStateCacheTime, gcTime: onboardingStateCacheTime, persist: 'always' },
});

export const {
  buildKey: buildOnboardingStateKey,
  buildFetcher: buildOnboardingStateFetcher,
  use: useOnboardingStateWithNoFallback,
  useInvalidate: useInvalidateOnboardingState,
  usePurge: usePurgeOnboardingState,
} = family;

/** Asks the backend with the auth token, and resolves to the answer once the cache holds it. */
export const useRefreshOnboardingState = useFetch;

const fallback: OnboardingStateAnswer = { result: { state: freshOnboardingState } };

/** Fetches while the cache holds nothing, and after an invalidation. */
export const useOnboardingState = ({ enabled }: { enabled: boolean }) =>
  useNonSuspense({}, { enabled }).data ?? fallback;

/** What the cache holds; never fetches. Every row of a list asks, so it costs no observer of its own. */
export const useCachedOnboardingState = () =>
  useCachedData<OnboardingStateAnswer>(buildOnboardingStateKey()) ?? fallback;

type CustodyProof = { signMessage: SignMessage; expiresIn?: number };

/** Asks with a signature of the custody key, which also gives an auth token, and leaves the cache alone. */
export const fetchOnboardingStateAndAuthToken = async (
  apiClient: VellomireApiClient,
  proof: CustodyProof,
) => {
  const { authRequest, options } = await signCustodyRequest(proof);
  return withState((await apiClient.getOnboardingStateAndAuthToken({ authRequest }, options)).data);
};

const bindStore =
  ({ queryClient }: FamilyTools) =>
  (answer: OnboardingStateAnswer) => {
    queryClient.setQueryData<OnboardingStateAnswer>(buildOnboardingStateKey(), withStateAlone(answer));
  };

export const useStoreOnboardingState = () => useOperation(bindStore);

const bindRefreshWithToken = (tools: FamilyTools) => async (proof: CustodyProof) => {
  const answer = await fetchOnboardingStateAndAuthToken(tools.apiClient, proof);
  const { token } = answer.result;
  // Storing the state may sign somebody in, and what is drawn at that moment asks the backend at once.
  tools.apiClient.updateOptions({ getAuthToken: async () => token });
  bindStore(tools)(answer);
  return answer;
};

/** The caller installs the token that the answer carries. */
export const useRefreshOnboardingStateAndAuthToken = () => useOperation(bindRefreshWithToken);

/** For the steps before the account has a number, when no auth token may be valid yet. */
export const useRefreshOnboardingStateBeforeUserHasZun = useRefreshOnboardingStateAndAuthToken;

/** How far the sign-up with an e-mail address has come. */
export const {
  buildKey: buildLookupOnboardingStateKey,
  buildFetcher: buildLookupOnboardingStateFetcher,
  use: useLookupOnboardingState,
  useInvalidate: useInvalidateLookupOnboardingState,
} = recordFamily({
  key: ({ email }: { email?: string }) => compactQueryKey(['lookupOnboardingState', email]),
  fetch: async ({ apiClient }, { email }: { email: string }) =>
    (await apiClient.lookupOnboardingState({ email })).data,
});

const bindLookup = (tools: FamilyTools) => (parameters: { email: string }) =>
  buildLookupOnboardingStateFetcher(tools, parameters)();

export const useFetchLookupOnboardingState = () => useOperation(bindLookup);
