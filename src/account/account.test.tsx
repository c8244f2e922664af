import { type QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { useLayoutEffect } from 'react';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { recoverMessageAddress } from 'viem';
import { buildClientConfigKey } from '@/api/app/clientConfig';
import { createQueryClient } from '@/api/cache/createQueryClient';
import { globalUsers } from '@/api/cache/globalCaches';
import { custodyBearerText } from '@/api/client/custodyForms';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { buildOnboardingStateKey, useStoreOnboardingState } from '@/api/onboarding/onboardingState';
import { buildProductCatalogKey } from '@/api/purchases/productCatalog';
import type { CustodyBearerPayload } from '@/api/records/custodyBearerPayload';
import type { OnboardingState } from '@/api/records/OnboardingState';
import { MobileVellomireApiClientProvider } from '@/app/start/MobileVellomireApiClientProvider';
import { setErrorReporter } from '@/errors/trackError';
import { secureStore } from '@/platform/secureStore';
import { authTokenStorageKey, mnemonicStorageKey, privateKeyV2StorageKey } from '@/storage/keys';
import { AuthTokenProvider, useAuthToken } from './AuthToken';
import { ConnectionStatusProvider } from './ConnectionStatus';
import { custodyKeyFromPrivateKey } from './custodyKey';
import { OnboardingStateErrorProvider, useOnboardingStateError } from './OnboardingStateError';
import { useRefreshOnboardingState, useRefreshOnboardingStateAndAuthToken } from './onboardingState';
import { useIsSignedIn } from './signedIn';
import { useWallet, WalletProvider } from './Wallet';

const phrase = 'test test test test test test test test test test test junk';
const knownKey = custodyKeyFromPrivateKey(`0x${'11'.repeat(32)}`, { phrase });
const otherKey = custodyKeyFromPrivateKey(`0x${'22'.repeat(32)}`);

jest.mock('@/platform/secureStore', () => {
  const items = new Map<string, string>();
  return {
    secureStore: {
      items,
      getItem: jest.fn(async (key: string) => items.get(key) ?? null),
      setItem: jest.fn(async (key: string, text: string) => void items.set(key, text)),
      removeItem: jest.fn(async (key: string) => void items.delete(key)),
    },
  };
});

jest.mock('expo-network', () => ({
  NetworkStateType: {},
  getNetworkStateAsync: async () => ({ isConnected: true, type: 'WIFI' }),
  addNetworkStateListener: () => ({ remove: () => {} }),
}));

const store = secureStore as unknown as {
  items: Map<string, string>;
  getItem: jest.Mock;
  setItem: jest.Mock;
  removeItem: jest.Mock;
};

type Request = { operation: string; bearer: string; body: Record<string, unknown> };
type StubResponse = { status?: number; body: unknown } | 'no connection';

const registered = (zun: number) => ({
  hasCompletedRegistration: true,
  user: { zun, username: `user${zun}` },
});
const refused = (reason: string, data?: object): StubResponse => ({
  status: 401,
  body: { errors: [{ message: reason, reason, data }] },
});

let requests: Request[];
let responses: Record<string, () => StubResponse | Promise<StubResponse>>;
let reports: string[];
let queryClient: QueryClient;

/** Rejects requests until a new token has been issued. */
const refuseOldToken =
  (response: StubResponse, secret = 'fresh') =>
  () =>
    requests.at(-1)?.bearer === `Bearer ${secret}` ? response : refused('invalid_auth_token');

const operationsSeen = () =>
  requests.map(({ operation }) => operation).filter(operation => /onboarding-state|auth$/.test(operation));

beforeEach(() => {
  store.items.clear();
  store.getItem.mockReset().mockImplementation(async (key: string) => store.items.get(key) ?? null);
  requests = [];
  reports = [];
  setErrorReporter(({ message, stack }) => reports.push(`${message} ${stack}`));
  queryClient = createQueryClient();
  queryClient.setQueryData(buildClientConfigKey(), { result: {} });
  queryClient.setQueryData(buildProductCatalogKey(), { catalog: [] });
  responses = {
    'GET /healthcheck': () => ({ body: {} }),
    'GET /v2/onboarding-state': () => ({ body: { result: { state: registered(1) } } }),
    'PUT /v2/onboarding-state': () => ({
      body: { result: { state: registered(1), token: { secret: 'fresh' } } },
    }),
    'DELETE /v2/auth': () => ({ body: { result: {} } }),
  };
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (address, init) => {
    const operation = `${init?.method ?? 'GET'} ${new URL(String(address)).pathname}`;
    const headers = init?.headers as Record<string, string> | undefined;
    const body = typeof init?.body === 'string' ? JSON.parse(init.body) : {};
    requests.push({ operation, bearer: headers?.Authorization ?? '', body });
    const response = (await responses[operation]?.()) ?? { status: 404, body: {} };
    if (response === 'no connection') throw new TypeError('Network request failed');
    return new Response(JSON.stringify(response.body), { status: response.status ?? 200 });
  });
});

const useEverything = () => ({
  wallet: useWallet(),
  token: useAuthToken(),
  isSignedIn: useIsSignedIn(),
  failure: useOnboardingStateError().error,
  storeState: useStoreOnboardingState(),
  refresh: useRefreshOnboardingState(),
  refreshWithToken: useRefreshOnboardingStateAndAuthToken(),
  apiClient: useVellomireApiClient().apiClient,
});

type App = { current?: ReturnType<typeof useEverything> };

const Probe = ({ app }: { app: App }) => {
  const current = useEverything();
  useLayoutEffect(() => {
    app.current = current;
  });
  return null;
};

/** Mounts the providers in app order; `current` holds what a screen inside them sees. */
const start = async ({ renders = true } = {}) => {
  const app: App = {};
  await render(
    <GestureHandlerRootView>
      <QueryClientProvider client={queryClient}>
        <ConnectionStatusProvider>
          <OnboardingStateErrorProvider>
            <WalletProvider>
              <MobileVellomireApiClientProvider>
                <AuthTokenProvider>
                  <Probe app={app} />
                </AuthTokenProvider>
              </MobileVellomireApiClientProvider>
            </WalletProvider>
          </OnboardingStateErrorProvider>
        </ConnectionStatusProvider>
      </QueryClientProvider>
    </GestureHandlerRootView>,
  );
  if (renders) await waitFor(() => expect(app.current).toBeDefined());
  return app as Required<App>;
};

const storeKey = ({ privateKey, mnemonic } = knownKey) => {
  store.items.set(privateKeyV2StorageKey, JSON.stringify(privateKey));
  store.items.set(mnemonicStorageKey, JSON.stringify(mnemonic?.phrase));
};
const storeToken = (secret: string, { address } = knownKey) =>
  store.items.set(authTokenStorageKey, JSON.stringify({ secret, address }));
const storedToken = () => JSON.parse(store.items.get(authTokenStorageKey) ?? 'null');
const cacheState = () =>
  queryClient.setQueryData(buildOnboardingStateKey(), { result: { state: registered(1) } });

describe('the auth token at startup', () => {
  beforeEach(() => storeKey());

  test('a valid stored token is checked and kept', async () => {
    storeToken('good');
    const app = await start();
    expect(requests.at(-1)).toMatchObject({ operation: 'GET /v2/onboarding-state', bearer: 'Bearer good' });
    expect(operationsSeen()).toHaveLength(1);
    expect(app.current.token.authToken).toEqual({ secret: 'good' });
    expect(app.current.isSignedIn).toBe(true);
  });

  test('without a token the custody key signs for a new one, which never reaches the cache', async () => {
    const app = await start();
    const { bearer, body } = requests.find(({ operation }) => operation === 'PUT /v2/onboarding-state')!;
    const signer = await recoverMessageAddress({
      message: custodyBearerText(body.authRequest as CustodyBearerPayload),
      signature: bearer.replace('Bearer ', '') as `0x${string}`,
    });
    expect(signer).toBe(knownKey.address);
    expect(app.current.token.authToken).toEqual({ secret: 'fresh' });
    expect(storedToken()).toEqual({ secret: 'fresh', address: knownKey.address });
    expect(JSON.stringify(queryClient.getQueryData(buildOnboardingStateKey()))).not.toContain('fresh');
    expect(queryClient.getQueryData(globalUsers.buildKey({ zun: 1 }))).toMatchObject({ zun: 1 });
  });

  test.each([
    ['another account', { secret: 'other', address: otherKey.address }],
    ['an unknown account', { secret: 'other' }],
  ])('a token of %s is never used', async (_, token) => {
    store.items.set(authTokenStorageKey, JSON.stringify(token));
    const app = await start();
    expect(app.current.token.authToken).toEqual({ secret: 'fresh' });
    expect(requests.map(({ bearer }) => bearer)).not.toContain('Bearer other');
  });

  test('an invalid token is replaced', async () => {
    storeToken('old');
    responses['GET /v2/onboarding-state'] = refuseOldToken({ body: { result: { state: registered(1) } } });
    const app = await start();
    expect(app.current.token.authToken).toEqual({ secret: 'fresh' });
    expect(app.current.isSignedIn).toBe(true);
    expect(reports).toEqual([]);
  });

  test('an unreadable token is replaced', async () => {
    store.getItem.mockImplementation(async (key: string) => {
      if (key === authTokenStorageKey) throw new Error('locked');
      return store.items.get(key) ?? null;
    });
    const app = await start();
    expect(app.current.token.authToken).toEqual({ secret: 'fresh' });
    expect(reports.join()).toContain('Error retrieving persisted auth token');
  });

  test('any other failure of the check keeps the token', async () => {
    storeToken('good');
    cacheState();
    responses['GET /v2/onboarding-state'] = () => ({ status: 500, body: {} });
    const app = await start();
    expect(app.current.token.authToken).toEqual({ secret: 'good' });
    expect(app.current.isSignedIn).toBe(true);
    expect(reports.join()).toContain('Persisted auth token was not valid');
    expect(reports.join()).not.toContain('good');
  });

  test('offline, the cached account is signed in without a request', async () => {
    storeToken('good');
    cacheState();
    responses['GET /healthcheck'] = () => 'no connection';
    const app = await start();
    expect(operationsSeen()).toEqual([]);
    expect(app.current.isSignedIn).toBe(true);
  });

  test('offline with nothing cached, the error is shown', async () => {
    storeToken('good');
    responses['GET /healthcheck'] = responses['GET /v2/onboarding-state'] = () => 'no connection';
    const app = await start();
    expect(app.current.failure).toMatchObject({ isOffline: true });
    expect(app.current.isSignedIn).toBe(false);
  });

  test('an account that moved to another key reports its new address', async () => {
    storeToken('good');
    responses['GET /v2/onboarding-state'] = () =>
      refused('address_potentially_obsolete', { custodyAddress: otherKey.address });
    jest.spyOn(console, 'error').mockImplementation(() => {});
    await start({ renders: false });
    await waitFor(() => expect(screen.getByText('ZUN Transferred')).toBeTruthy());
    expect(screen.getByText(otherKey.address)).toBeTruthy();
    expect(store.items.has(authTokenStorageKey)).toBe(false);
  });
});

test('a token rejected at runtime is renewed once, and the failed requests are retried', async () => {
  storeKey();
  storeToken('good');
  const { apiClient } = (await start()).current;
  for (const secret of ['second', 'third']) {
    requests = [];
    responses['GET /v2/user'] = responses['PUT /v2/quib-likes'] = refuseOldToken(
      { body: { result: {} } },
      secret,
    );
    responses['PUT /v2/onboarding-state'] = () => ({
      body: { result: { state: registered(1), token: { secret } } },
    });
    await act(() =>
      Promise.all([apiClient.getUser({ zun: 1 }), apiClient.createQuibLike({ quibHash: '0x1' })]),
    );
    expect(operationsSeen()).toEqual(['PUT /v2/onboarding-state']);
    expect(storedToken()).toMatchObject({ secret });
  }
});

test('a stored token without a key does not sign in, and the previous account is cleared from the cache', async () => {
  storeToken('leftover');
  cacheState();
  queryClient.setQueryData(['feedItems', 'home'], {});
  const app = await start();
  expect(app.current.token.authToken).toBeUndefined();
  expect(app.current.isSignedIn).toBe(false);
  expect(queryClient.getQueryData(buildOnboardingStateKey())).toBeUndefined();
  expect(queryClient.getQueryData(['feedItems', 'home'])).toBeUndefined();
  expect(queryClient.getQueryData(buildClientConfigKey())).toEqual({ result: {} });
});

describe('signing out and in again', () => {
  test('the previous account is cleared, and its late response is ignored', async () => {
    storeKey();
    storeToken('good');
    const app = await start();
    queryClient.setQueryData(['feedItems', 'home'], {});

    let respondLate = () => {};
    responses['GET /v2/onboarding-state'] = () =>
      new Promise(resolve => {
        respondLate = () => resolve({ body: { result: { state: registered(1) } } });
      });
    const lateRefresh = app.current.refresh().catch(() => 'aborted');

    // Sign-out must not wait for the backend to delete the token.
    let forgetToken = () => {};
    responses['DELETE /v2/auth'] = () =>
      new Promise(resolve => {
        forgetToken = () => resolve({ body: {} });
      });
    await act(() => app.current.wallet.signOut());
    expect(requests.at(-1)).toMatchObject({ operation: 'DELETE /v2/auth', bearer: 'Bearer good' });
    expect([...store.items.keys()]).toEqual([]);
    expect(app.current.isSignedIn).toBe(false);
    expect(app.current.apiClient.options.getAuthToken).toBeUndefined();

    responses['PUT /v2/onboarding-state'] = () => ({
      body: { result: { state: { hasOnboarding: false }, token: { secret: 'second' } } },
    });
    await act(() =>
      app.current.wallet.generateWallet({
        onGenerated: async ({ wallet }) => {
          const response = await app.current.refreshWithToken({ signMessage: wallet.signMessage });
          await app.current.token.setAuthToken({ authToken: response.result.token });
        },
      }),
    );
    respondLate();
    forgetToken();
    expect(await lateRefresh).toBe('aborted');

    expect(app.current.isSignedIn).toBe(false);
    expect(queryClient.getQueryData(buildOnboardingStateKey())).toEqual({
      result: { state: { hasOnboarding: false } },
    });
    expect(queryClient.getQueryData(['feedItems', 'home'])).toBeUndefined();
    expect(queryClient.getQueryData(globalUsers.buildKey({ zun: 1 }))).toBeUndefined();
    expect(app.current.token.authToken).toEqual({ secret: 'second' });
    expect(app.current.wallet.mnemonic?.split(' ')).toHaveLength(24);
  });

  test('an imported key keeps the token that came with it, and signs in at once', async () => {
    storeKey();
    storeToken('good');
    const app = await start();
    await act(() => app.current.wallet.signOut());
    await waitFor(() => expect(queryClient.getQueryData(buildOnboardingStateKey())).toBeUndefined());
    requests = [];
    await act(async () => {
      await app.current.wallet.importWallet({ walletToImport: otherKey, persist: true });
      app.current.storeState({ result: { state: registered(2) as OnboardingState } });
      void app.current.token.setAuthToken({ authToken: { secret: 'imported' } });
    });
    expect(app.current.isSignedIn).toBe(true);
    expect(app.current.token.authToken).toEqual({ secret: 'imported' });
    expect(operationsSeen()).toEqual([]);
    expect(app.current.apiClient.options.meta).toMatchObject({ address: otherKey.address, zun: 2 });
    expect(await app.current.wallet.signMessage('hello')).toBe(await otherKey.signMessage('hello'));
  });
});
