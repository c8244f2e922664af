/*
 * Presents whichever wallet the user prefers as one unchanging provider with operations to connect
 * and switch. `createConnection` holds the adapters and the address in a closure, and
 * `useConnection` refreshes them after renders. A request reads the stored preference when it is
 * made, so it needs no new render to reach a newly chosen wallet. Events of the current wallet are
 * relayed to the provider's listeners, except account changes, which are derived from the address.
 */
import { useEffect, useLayoutEffect, useState } from 'react';
import type { Address } from 'viem';
import { logErrorInDevOnly } from '@/errors/devLog';
import { createStateContext } from '@/utilities/createStateContext';
import type { EthereumProvider, RequestArguments, WalletAdapter } from './adapter';
import { useEmbeddedWallet } from './embedded/EmbeddedWallet';
import { createEmitter, providerEvents } from './emitter';
import { useMWPWallet } from './outside/MWPWallet';
import {
  isUserRejection,
  ProviderErrorCode,
  ProviderRpcError,
  unsupportedMethodError,
} from './providerErrors';
import {
  adapterFor,
  readPreferredWallet,
  useRootConnectedWallet,
  type WalletAdapters,
} from './RootConnectedWallet';

type ConnectedWallet = {
  /** The preferred wallet; for the embedded one, everything that it signs is reviewed. */
  wallet: WalletAdapter;
  /** Stays the same object, and always speaks for the wallet that is preferred by then. */
  provider: EthereumProvider;
  /** Asks the user to choose a wallet first if they haven't; closing the chooser rejects with 4001. */
  connect: () => Promise<Address[]>;
  /**
   * Calls the preferred wallet's own `connect`, after asking for a choice if there is none.
   */
  switchWallet: () => Promise<unknown>;
  connected: boolean;
};

type Inputs = WalletAdapters & { selectPreferredWallet: () => Promise<unknown> };

/**
 * Makes a `catch` handler. Provider errors and user rejections are rethrown unchanged, so that
 * callers can still recognize a 4001; anything else becomes an internal error with the description
 * in its cause.
 */
const asProviderError = (describe: (error: unknown) => string) => (error: unknown) => {
  logErrorInDevOnly(error);
  if (error instanceof ProviderRpcError || isUserRejection(error)) throw error;
  throw new ProviderRpcError(ProviderErrorCode.Internal, 'Internal error', {
    cause: new Error(describe(error)),
  });
};

const createConnection = (initialInputs: Inputs, initialAddress: Address | undefined) => {
  let inputs = initialInputs;
  let address = initialAddress;
  const { emit, ...events } = createEmitter();

  const preferred = () => adapterFor(readPreferredWallet(), inputs);

  // The preference is read again after the chooser closes, since the choice was made only then.
  const chosen = async () => {
    if (!readPreferredWallet()) await inputs.selectPreferredWallet();
    return preferred();
  };

  const connect = () =>
    chosen()
      .then(({ provider }) => provider.request({ method: 'eth_requestAccounts' }) as Promise<Address[]>)
      .catch(asProviderError(error => `Failed to select preferred wallet:\n${error}`));

  const switchWallet = () =>
    chosen()
      .then(wallet => wallet.connect())
      .catch(asProviderError(() => 'Failed to select preferred wallet'));

  // Without a preference there are no accounts to list, and only a request for accounts opens the
  // chooser. Other methods are refused, because `preferred` would fall back to the outside wallet,
  // which the user hasn't picked.
  const request = async (args: RequestArguments) => {
    if (readPreferredWallet()) return preferred().provider.request(args);
    if (args.method === 'eth_accounts') return [];
    if (args.method === 'eth_requestAccounts') return connect();
    throw unsupportedMethodError(args.method);
  };

  return {
    operations: { provider: { ...events, request }, connect, switchWallet },
    setInputs: (next: Inputs) => {
      inputs = next;
    },
    /** Not every wallet tells of its accounts itself, and none does when another takes its place. */
    setAddress: (next: Address | undefined) => {
      // The effect that calls this also runs on mount, with the address the connection began with,
      // which is no change to announce.
      if (next === address) return;
      address = next;
      emit('accountsChanged', next ? [next] : []);
    },
    /** Repeats a wallet's other events until the returned function is called. */
    relay: (provider: EthereumProvider) => {
      // The pairs are kept because `removeListener` needs the same function that was passed to
      // `on`.
      const listeners = providerEvents
        .filter(event => event !== 'accountsChanged')
        .map(event => [event, (payload: unknown) => emit(event, payload)] as const);
      for (const [event, listener] of listeners) provider.on(event, listener);
      return () => {
        for (const [event, listener] of listeners) provider.removeListener(event, listener);
      };
    },
  };
};

const useConnection = ({ selectPreferredWallet }: Pick<Inputs, 'selectPreferredWallet'>): ConnectedWallet => {
  const { preferredWallet } = useRootConnectedWallet();
  const inputs = {
    embedded: useEmbeddedWallet(),
    outside: useMWPWallet() as WalletAdapter,
    selectPreferredWallet,
  };
  const wallet = adapterFor(preferredWallet, inputs);
  const { address } = wallet;
  // Only the first render's connection is kept, so `operations` stays the same; later inputs reach
  // it through the effects below.
  const [{ operations, setInputs, setAddress, relay }] = useState(() => createConnection(inputs, address));

  // Runs after every render, and as a layout effect before the two effects below, so these already
  // find the current adapters in place.
  useLayoutEffect(() => setInputs(inputs));
  // `relay` returns its own clean-up, so when the provider changes, the listeners leave the old
  // one before joining the new.
  useEffect(() => relay(wallet.provider), [relay, wallet.provider]);
  useEffect(() => setAddress(address), [setAddress, address]);

  return { ...operations, wallet, connected: !!address };
};

const [Provider, useValue] = createStateContext<
  ConnectedWallet | null,
  Pick<Inputs, 'selectPreferredWallet'>
>(useConnection, null);

/** Only for `ConnectedWalletProvider`, which puts the review queue above it. */
export const InnerConnectedWalletProvider = Provider;

export const useConnectedWallet = () => {
  const value = useValue();
  if (!value) throw new Error('Called outside ConnectedWalletProvider');
  return value;
};
