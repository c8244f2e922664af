// The wallet service, through its vendor's kit. Only phones load this file, and only in builds that have its keys.
import {
  type Chain,
  errorIndicatesRecoveryIsNeeded,
  getUserEmbeddedEthereumWallet,
  PrivyProvider,
  useEmbeddedWallet,
  usePrivy,
  usePrivyClient,
} from '@privy-io/expo';
import { useEffect } from 'react';
import type { Address } from 'viem';
import { createStore } from '@/utilities/store';
import { WALLET_CHAINS } from '@/wallet/chains';
import {
  keyRecoveryMethod,
  type MountServiceHost,
  type ServiceProvider,
  type ServiceState,
  type ServiceUser,
  type WalletService,
} from './service';
import { signInChainId, signInDomain, signInUri } from './signInMessage';
import { withFilledTransactions } from './withFilledTransactions';

type Client = ReturnType<typeof usePrivyClient>;
type VendorUser = NonNullable<ReturnType<typeof usePrivy>['user']>;

/**
 * With creation at login off, a new user gets no wallet until `createWallet` is called.
 */
const config = { embedded: { ethereum: { createOnLogin: 'off' }, disableAutomaticMigration: true } } as const;

/**
 * The kit counts `created_at` in seconds, so 1700000000 becomes 1700000000000. The wallet stays
 * undefined for a user who has none yet.
 */
const toServiceUser = (user: VendorUser): ServiceUser => {
  const wallet = getUserEmbeddedEthereumWallet(user);
  return {
    id: user.id,
    createdAt: user.created_at * 1000,
    wallet: wallet
      ? {
          address: wallet.address as Address,
          chainId: wallet.chain_id,
          recoveryMethod: wallet.recovery_method,
        }
      : undefined,
  };
};

/**
 * Both steps of the login use it, so they name the same chain, here "eip155:10".
 */
const signer = (address: string) => ({ address, chainId: `eip155:${signInChainId}` });

const createService = (client: Client, state: WalletService['state']): WalletService => {
  // The kit's own user, as last returned by a login, a refresh or the creation of a wallet.
  // `getProvider` and `setRecoveryKey` take the wallet from it, so one of those calls must come
  // first, and they reject until then. What `Bridge` reports doesn't fill it.
  let latest: VendorUser | null = null;
  const remember = ({ user }: { user: VendorUser }) => {
    latest = user;
    return toServiceUser(user);
  };
  const requireWallet = () => {
    const wallet = getUserEmbeddedEthereumWallet(latest);
    if (!wallet) throw new Error('No embedded wallet found');
    return wallet;
  };

  return {
    state,
    getCurrentUser: () => client.user.get().then(remember),
    startLogin: async address =>
      (await client.auth.siwe.init(signer(address), signInDomain, signInUri)).nonce,
    finishLogin: ({ address, message, signature }) =>
      client.auth.siwe.loginWithSiwe(signature, signer(address), message).then(remember),
    logout: async () => {
      // Cleared before the request, so even a logout that fails leaves no wallet here to open
      // until the user is fetched again.
      latest = null;
      await client.auth.logout();
    },
    createWallet: recovery => client.embeddedWallet.create(recovery).then(remember),
    getProvider: async recoveryKey =>
      withFilledTransactions(
        (await client.embeddedWallet.getProvider(
          requireWallet(),
          undefined,
          undefined,
          undefined,
          recoveryKey,
        )) as ServiceProvider,
      ),
    isRecoveryNeeded: errorIndicatesRecoveryIsNeeded,
    setRecoveryKey: async recoveryKey => {
      const wallet = requireWallet();
      await client.embeddedWallet.setRecovery({ wallet, recoveryMethod: keyRecoveryMethod, recoveryKey });
    },
  };
};

/** Passes on what the kit only offers through hooks. */
const Bridge = ({
  onReady,
  onChange,
}: {
  onReady: (client: Client) => void;
  onChange: (state: ServiceState) => void;
}) => {
  const client = usePrivyClient();
  const { user, isReady } = usePrivy();
  const wallet = useEmbeddedWallet();
  const { status } = wallet;
  const error = wallet.status === 'error' ? wallet.error : undefined;

  // Declared before the effect that reports readiness: effects run in order, so when both run
  // after one render, the store is up to date before the service is handed out.
  useEffect(() => {
    onChange({ user: user ? toServiceUser(user) : undefined, status, error });
  }, [onChange, user, status, error]);
  useEffect(() => {
    // This may run again with another client, but a promise settles once, so the service keeps the
    // first.
    if (isReady) onReady(client);
  }, [onReady, isReady, client]);
  return null;
};

export const startVendorService = async (
  keys: { appId: string; clientId: string },
  mount: MountServiceHost,
) => {
  const state = createStore<ServiceState>({ status: 'disconnected' });
  // Waits for the mounted `Bridge` to report a ready client, and stays pending until it does.
  const client = await new Promise<Client>(resolve =>
    mount(
      <PrivyProvider
        {...keys}
        supportedChains={WALLET_CHAINS as unknown as [Chain, ...Chain[]]}
        config={config}
      >
        <Bridge onReady={resolve} onChange={state.update} />
      </PrivyProvider>,
    ),
  );
  return createService(client, state);
};
