import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useProviderLoading } from '@/analytics/useProviderLoading';
import { isApiTokenAuthError } from '@/api/client/apiErrors';
import { VellomireApiClient } from '@/api/client/VellomireApiClient';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { buildOnboardingStateKey } from '@/api/onboarding/onboardingState';
import type { AuthToken } from '@/api/records/OnboardingState';
import {
  GenerateAuthTokenForV2MigrationError,
  PersistedAuthTokenInvalidError,
  RetrievePersistedAuthTokenError,
  SignOutListenerError,
} from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { inTurn } from '@/platform/accountTabs';
import { deleteSecureItem, readSecureItem, setSecureItem } from '@/storage/items';
import { authTokenStorageKey as key } from '@/storage/keys';
import { writeAs } from '@/storage/storedAccount';
import { createStateContext } from '@/utilities/createStateContext';
import { useOnForeground, useWasEverTrue } from '@/utilities/hooks';
import { useConnectionStatus } from './ConnectionStatus';
import { isStillNeeded, useRemoveFormerDevices } from './formerDevices';
import { useRefreshOnboardingState, useRefreshOnboardingStateAndAuthToken } from './onboardingState';
import { useWallet } from './Wallet';

type TokenState = {
  authToken?: AuthToken;
  /** Sets the token immediately; resolves once it is stored, unless `persist` is false. */
  setAuthToken: (change: { authToken: AuthToken | undefined; persist?: boolean }) => Promise<void>;
};

type AuthTokenContext = TokenState & {
  /** Gets a new token and the onboarding state with a custody key signature; false on failure. */
  renewAuthToken: () => Promise<boolean>;
};

/** With the custody address that it was issued to. Earlier versions stored none, so theirs could be anybody's. */
type StoredToken = AuthToken & { address?: string };

const useTokenState = (): TokenState => {
  const { apiClient } = useVellomireApiClient();
  const { getAddress } = useWallet();
  const [authToken, setCurrentToken] = useState<AuthToken>();

  const setAuthToken: TokenState['setAuthToken'] = async ({ authToken: token, persist = true }) => {
    setCurrentToken(token);
    apiClient.updateOptions({ getAuthToken: token && (async () => token) });
    if (!persist) return;
    const address = getAddress() ?? '';
    const value = token && ({ ...token, address } satisfies StoredToken);
    await writeAs(address, () => (value ? setSecureItem({ key, value }) : deleteSecureItem({ key })));
  };
  return { authToken, setAuthToken };
};

/** Clears the local token first, so that in-flight requests can't trigger a renewal. */
const useForgetTokenOnSignOut = ({ authToken, setAuthToken }: TokenState) => {
  const { apiClient } = useVellomireApiClient();
  const { addOnSignOutListener } = useWallet();

  useEffect(() => {
    if (!authToken) return;
    const headers = { Authorization: `Bearer ${authToken.secret}` };
    return addOnSignOutListener(async () => {
      await setAuthToken({ authToken: undefined });
      if (await isStillNeeded(authToken)) return;
      // Fire and forget. Uses a separate client because the main client's requests are aborted on sign-out.
      new VellomireApiClient(apiClient.options)
        .deleteAuthToken({ headers })
        .catch(error => trackError(new SignOutListenerError({ error })));
    });
  }, [authToken, setAuthToken, addOnSignOutListener, apiClient]);
};

const readStoredToken = async (address: string): Promise<AuthToken | undefined> => {
  try {
    // A sign-in may still be storing it.
    const stored = await inTurn(() => readSecureItem<StoredToken>({ key }));
    return stored?.address === address ? { secret: stored.secret } : undefined;
  } catch (error) {
    trackError(new RetrievePersistedAuthTokenError({ error }));
    return undefined;
  }
};

/** Renews the token, and detects when the account has moved to another key. */
const useTokenRenewal = ({ setAuthToken }: TokenState) => {
  const { address, getAddress, signMessage } = useWallet();
  const refreshWithToken = useRefreshOnboardingStateAndAuthToken();
  const [movedError, setMovedError] = useState<unknown>();
  const renewal = useRef<Promise<boolean>>(undefined);

  const handleFailure = (error: unknown, report: Error) => {
    if (!isApiTokenAuthError(error)) return trackError(report);
    void setAuthToken({ authToken: undefined });
    setMovedError(error);
  };

  const obtainToken = async () => {
    try {
      const response = await refreshWithToken({ signMessage });
      void setAuthToken({ authToken: response.result.token });
      return true;
    } catch (error) {
      if (getAddress() === address) handleFailure(error, new GenerateAuthTokenForV2MigrationError({ error }));
      return false;
    }
  };

  /** Concurrent callers share one renewal. */
  const renewAuthToken = () => {
    const running =
      renewal.current ??
      obtainToken().finally(() => {
        renewal.current = undefined;
      });
    renewal.current = running;
    return running;
  };

  if (movedError) throw movedError;
  return { renewAuthToken, handleFailure };
};

const useAuthTokenState = () => {
  const queryClient = useQueryClient();
  const { apiClient } = useVellomireApiClient();
  const { address, getAddress } = useWallet();
  const { checkConnection, isDeviceConnected } = useConnectionStatus();
  const refreshOnboardingState = useRefreshOnboardingState();
  const tokenState = useTokenState();
  const { authToken, setAuthToken } = tokenState;
  const { renewAuthToken, handleFailure } = useTokenRenewal(tokenState);
  useForgetTokenOnSignOut(tokenState);
  const [isReady, setIsReady] = useState(false);

  const hasOnboardingState = () => !!queryClient.getQueryData(buildOnboardingStateKey());
  // A returning user sees cached screens immediately while the token is checked in the background.
  const canRender = useWasEverTrue(isReady || (!!authToken && hasOnboardingState()));
  useProviderLoading('AuthTokenProvider', canRender);

  const findToken = useEffectEvent(async (isMounted: () => boolean) => {
    // A refresh that was in flight during sign-out may have left a token on the client.
    if (!address) return setAuthToken({ authToken: undefined, persist: false });
    const isCurrent = () => isMounted() && getAddress() === address;
    const storedToken = await readStoredToken(address);
    if (!isCurrent()) return;
    if (!storedToken) {
      await renewAuthToken();
      return;
    }
    void setAuthToken({ authToken: storedToken, persist: false });
    // Only a token from the previous launch is checked; flows that change the key have just fetched theirs.
    if (isReady) return;
    // With nothing cached the refresh must fail visibly: the landing screen would offer to start over.
    if (hasOnboardingState() && (await checkConnection()) === 'OFFLINE') return;
    if (!isCurrent()) return;
    await refreshOnboardingState().catch(error => {
      if (isCurrent()) handleFailure(error, new PersistedAuthTokenInvalidError({ error }));
    });
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: fetch a token whenever the key changes
  useEffect(() => {
    let isMounted = true;
    findToken(() => isMounted).then(() => {
      if (isMounted) setIsReady(true);
    });
    return () => {
      isMounted = false;
    };
  }, [address]);

  const findMissingToken = () => {
    if (isReady && address && !authToken) void renewAuthToken();
  };
  const findTokenOnceConnected = useEffectEvent(findMissingToken);
  useEffect(() => {
    if (isDeviceConnected) findTokenOnceConnected();
  }, [isDeviceConnected]);
  useOnForeground(findMissingToken);
  useRemoveFormerDevices(authToken);

  useEffect(() => {
    apiClient.updateOptions({ renewAuthToken });
  }, [apiClient, renewAuthToken]);

  return canRender ? { ...tokenState, renewAuthToken } : undefined;
};

/**
 * Provides the bearer token for authenticated requests. Renders its children after the initial token check.
 */
export const [AuthTokenProvider, useAuthToken] = createStateContext<AuthTokenContext>(useAuthTokenState, {
  setAuthToken: async () => {},
  renewAuthToken: async () => false,
});
