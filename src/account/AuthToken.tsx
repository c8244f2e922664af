import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { AppState } from 'react-native';
import { getFirstApiErrorBody, type VellomireApiError } from '@/api/client/apiErrors';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { buildOnboardingStateKey } from '@/api/onboardingState';
import type { AuthToken } from '@/api/records/OnboardingState';
import { useProviderLoading } from '@/app/analytics/useProviderLoading';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { deleteSecureItem, setSecureItem } from '@/storage/items';
import { authTokenStorageKey } from '@/storage/keys';
import { createStateContext } from '@/utilities/createStateContext';
import { useWasEverTrue } from '@/utilities/hooks';
import { within } from '@/utilities/within';
import { runAuthTokenPass } from './authTokenPass';
import { useConnectionStatus } from './ConnectionStatus';
import { useRefreshOnboardingState, useRefreshOnboardingStateAndAuthToken } from './onboardingState';
import { useWallet } from './Wallet';

const longestDeletion = 4000;

type AuthTokenContext = {
  authToken?: AuthToken;
  /** Installs the token at once; resolves when it is stored, unless `persist` is false. */
  setAuthToken: (change: { authToken: AuthToken | undefined; persist?: boolean }) => Promise<void>;
};

const useHeldToken = (): AuthTokenContext => {
  const { apiClient } = useVellomireApiClient();
  const [authToken, setHeldToken] = useState<AuthToken>();

  const setAuthToken: AuthTokenContext['setAuthToken'] = async ({ authToken: token, persist = true }) => {
    setHeldToken(token);
    apiClient.updateOptions({ getAuthToken: token && (async () => token) });
    if (!persist) return;
    if (token) await setSecureItem({ key: authTokenStorageKey, value: token });
    else await deleteSecureItem({ key: authTokenStorageKey });
  };
  return { authToken, setAuthToken };
};

const useForgetTokenOnSignOut = ({ authToken, setAuthToken }: AuthTokenContext) => {
  const { apiClient } = useVellomireApiClient();
  const { addOnSignOutListener } = useWallet();

  const forget = useEffectEvent(async () => {
    try {
      await within(longestDeletion, apiClient.deleteAuthToken({ timeout: longestDeletion }));
    } finally {
      await setAuthToken({ authToken: undefined });
    }
  });
  useEffect(() => {
    if (authToken) return addOnSignOutListener(() => forget());
  }, [authToken, addOnSignOutListener]);
};

const useAuthTokenState = () => {
  const queryClient = useQueryClient();
  const { apiClient } = useVellomireApiClient();
  const { address, getAddress, signMessage } = useWallet();
  const { checkConnection, isDeviceConnected } = useConnectionStatus();
  const refreshOnboardingState = useRefreshOnboardingState();
  const refreshWithToken = useRefreshOnboardingStateAndAuthToken();
  const held = useHeldToken();
  const { authToken, setAuthToken } = held;
  useForgetTokenOnSignOut(held);

  const [isReady, setIsReady] = useState(false);
  const [failedAddress, setFailedAddress] = useState<string>();
  const [retries, setRetries] = useState(0);
  const [movedError, setMovedError] = useState<unknown>();
  useProviderLoading('AuthTokenProvider', isReady);

  const hasOnboardingState = () => !!queryClient.getQueryData(buildOnboardingStateKey());

  const findToken = useEffectEvent(async (isMounted: () => boolean) => {
    if (!address) {
      if (authToken) setAuthToken({ authToken: undefined, persist: false });
      setIsReady(true);
      return;
    }
    const isCurrent = () => isMounted() && getAddress() === address;
    const outcome = await runAuthTokenPass({
      isCurrent,
      shouldVerify: !isReady || failedAddress === address,
      hasOnboardingState,
      checkConnection,
      refreshOnboardingState,
      obtainToken: async () => (await refreshWithToken({ signMessage })).result.token,
      install: setAuthToken,
    });
    if (!isMounted()) return;
    setFailedAddress(outcome.kind === 'failed' ? address : undefined);
    if (outcome.kind === 'moved') setMovedError(outcome.error);
    setIsReady(true);
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: each new key and each retry asks for one pass
  useEffect(() => {
    let isMounted = true;
    findToken(() => isMounted);
    return () => {
      isMounted = false;
    };
  }, [address, retries]);

  const retryAfterFailure = useEffectEvent(() => {
    if (address && failedAddress === address) setRetries(count => count + 1);
  });
  useEffect(() => {
    if (isDeviceConnected) retryAfterFailure();
  }, [isDeviceConnected]);
  useEffect(() => {
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'active') retryAfterFailure();
    });
    return () => subscription.remove();
  }, []);

  // Tokens end at the backend's will. The pass turns to it with the failure noted, so that one runs at a time.
  const renewRefusedToken = useEffectEvent((error: VellomireApiError) => {
    const isRefused = getFirstApiErrorBody(error)?.reason === 'invalid_auth_token';
    if (!isRefused || error.endpointName === 'deleteAuthToken') return;
    if (!isReady || !address || failedAddress === address) return;
    setFailedAddress(address);
    setRetries(count => count + 1);
  });
  useEffect(() => {
    apiClient.updateOptions({ onError: error => renewRefusedToken(error) });
  }, [apiClient]);

  // Who was signed in last time sees their cached screens at once; the check of the token goes on behind them.
  const canDraw = useWasEverTrue(isReady || (!!authToken && hasOnboardingState()));
  if (movedError) throw movedError;
  return canDraw ? held : undefined;
};

/** The bearer of every authenticated call. Holds back what lies below it until the first look for one has ended. */
export const [AuthTokenProvider, useAuthToken] = createStateContext<AuthTokenContext>(
  useAuthTokenState,
  { setAuthToken: async () => {} },
  <FullScreenLoadingIndicator debugName="AuthTokenProvider" />,
);
