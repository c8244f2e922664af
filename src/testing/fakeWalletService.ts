/*
 * Provides an in-memory wallet service for tests of the embedded wallet, together with handles to
 * steer and inspect it. A login turns the end of the message into a user, who becomes the current
 * one in `state`; a provider reads the account from there and keeps a chain of its own. Signing
 * takes its default nonce from `nextNonces`, and broadcasting moves that count on, so transactions
 * sent in turn get consecutive nonces. This state is made anew by each `createFakeWalletService`
 * call, so tests that make their own service don't affect each other.
 */
import type { Address, Hex } from 'viem';
import { keccak256, parseTransaction, serializeTransaction } from 'viem/utils';
import { createStore } from '@/utilities/store';
import type { RequestArguments } from '@/wallet/adapter';
import { createEmbeddedWallet, type EmbeddedWalletInputs } from '@/wallet/embedded/createEmbeddedWallet';
import type { ServiceState, ServiceUser, WalletService } from '@/wallet/embedded/service';

/**
 * Pads the number to 38 digits after `ab`, which makes the 40 that an address needs: 7 gives
 * `0xab`, 37 zeros and a 7.
 */
export const walletAddressOf = (zun: number): Address => `0xab${String(zun).padStart(38, '0')}`;

/** What the wallet makes of any transaction. */
export const signedWithNonce = (nonce: number) =>
  serializeTransaction({ chainId: 10, nonce, maxFeePerGas: 2n });

/**
 * One shared object, because `isRecoveryNeeded` recognizes it by identity; another error with the
 * same message wouldn't count.
 */
const needsRecovery = new Error('needs recovery');

/** A wallet service that, like the real one, hands out a new provider on its default chain for every connect. */
export const createFakeWalletService = () => {
  const state = createStore<ServiceState>({ status: 'disconnected' });
  // Set `isRecovered` to false to act as a new device: `getProvider` then rejects until it is
  // called with some recovery key, whatever its text.
  const device = { isRecovered: true, knownChains: ['0x1', '0xa', '0x2105'] };
  /** Whoever isn't among them has a wallet. */
  const users = new Map<string, ServiceUser>();
  /** What the node of each chain counts. */
  const nextNonces: Record<string, number> = {};
  /** Receives everything that isn't about the chain, with the chain that the provider was on. */
  const answer = jest.fn(
    async ({ method, params, chainId }: RequestArguments & { chainId: string }): Promise<unknown> => {
      if (method !== 'eth_signTransaction') return '0x51';
      const [{ nonce = nextNonces[chainId] ?? 0 }] = params as [{ nonce?: Hex }];
      return signedWithNonce(Number(nonce));
    },
  );

  /** A node that takes every transaction. */
  const broadcast = jest.fn(async (signed: Hex, chainId: string): Promise<Hex> => {
    // After a transaction with nonce 4 the count is 5, which `eth_signTransaction` uses when a
    // request names no nonce. It is kept for the provider's chain, not for the chain id inside the
    // transaction.
    nextNonces[chainId] = (parseTransaction(signed).nonce ?? 0) + 1;
    return keccak256(signed);
  });

  const walletOf = (id: string) => ({
    address: walletAddressOf(Number(id)),
    chainId: 'eip155:10',
    recoveryMethod: 'recovery-encryption-key',
  });

  const become = (user: ServiceUser) => {
    users.set(user.id, user);
    state.update({ user });
    return user;
  };
  const getCurrentUser = async () => state.get().user ?? Promise.reject(new Error('Not logged in'));

  const service = {
    state,
    getCurrentUser,
    startLogin: jest.fn(async () => 'nonce1234'),
    finishLogin: jest.fn(async ({ message }: { message: string }) => {
      // A message that ends in `/7` logs in user 7. For a user not yet in `users` this part must
      // be numeric, as the wallet's address is derived from it.
      const id = message.split('/').at(-1) ?? '';
      return become(users.get(id) ?? { id, createdAt: 0, wallet: walletOf(id) });
    }),
    logout: jest.fn(async () => state.update({ user: undefined })),
    createWallet: jest.fn(async ({ recoveryMethod }: { recoveryMethod: string }) => {
      const user = await getCurrentUser();
      return become({ ...user, wallet: { ...walletOf(user.id), recoveryMethod } });
    }),
    getProvider: jest.fn(async (recoveryKey?: string) => {
      if (!device.isRecovered && !recoveryKey) throw needsRecovery;
      device.isRecovered = true;
      let chainId = '0xa';
      const request = async ({ method, params }: RequestArguments) => {
        if (method === 'eth_chainId') return chainId;
        if (method === 'eth_requestAccounts') return [state.get().user?.wallet?.address];
        if (method === 'eth_sendRawTransaction') return broadcast((params as [Hex])[0], chainId);
        if (method !== 'wallet_switchEthereumChain') return answer({ method, params, chainId });
        const [target] = params as [{ chainId: string }];
        if (!device.knownChains.includes(target.chainId)) throw new Error('Unknown chain');
        chainId = target.chainId;
        return null;
      };
      return { request };
    }),
    isRecoveryNeeded: (error: unknown) => error === needsRecovery,
    setRecoveryKey: jest.fn(async () => {}),
  } satisfies WalletService;

  const openWallet = (inputs?: Partial<EmbeddedWalletInputs>) =>
    createEmbeddedWallet({
      zun: 7,
      custodyAddress: '0x00000000000000000000000000000000000000c0',
      signMessage: async () => '0x516e',
      fetchRecoveryKey: async () => 'recovery key',
      isRestricted: false,
      isOnline: true,
      hasRegisteredAddress: true,
      registerAddress: async () => {},
      loadService: async () => service,
      ...inputs,
    });

  return { service, device, users, nextNonces, answer, broadcast, openWallet };
};
