/*
 * Keeps an embedded wallet core for the signed-in user and offers it to the tree as a
 * `WalletAdapter`. Account, network and registration values are gathered as inputs and handed to
 * the core after a render, and the core's store in turn supplies the adapter's address, chain and
 * config. A change of `zun` replaces the core, so one user's wallet state doesn't pass to the
 * next. Connecting also happens without a call from a component, once the conditions for it hold.
 */
import { createContext, type PropsWithChildren, use, useEffect, useLayoutEffect, useState } from 'react';
import { useConnectionStatus } from '@/account/ConnectionStatus';
import { useIsSignedIn } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { useGlobalGate } from '@/analytics/GlobalGate';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { usePutBrimlarkWalletAddress } from '@/api/wallet/walletAddress';
import { useFetchWalletResource } from '@/api/wallet/walletResource';
import { trackError } from '@/errors/trackError';
import { isEmbeddedWalletAvailable } from '@/platform/embeddedWallet';
import { useWalletGeoRestricted } from '@/state/useWalletGeoRestricted';
import { throwsOutside } from '@/utilities/createStateContext';
import { useLatest, useOnForeground } from '@/utilities/hooks';
import { useStore } from '@/utilities/store';
import type { WalletAdapter } from '@/wallet/adapter';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import { useWhenAppIsQuiet } from '@/wallet/useWhenAppIsQuiet';
import { log } from './connectRun';
import {
  createEmbeddedWallet,
  type EmbeddedWalletCore,
  type EmbeddedWalletInputs,
} from './createEmbeddedWallet';
import { loadWalletService } from './loadService';

const recoveryKeyResource = 'brimlark_wallet_recovery_encryption_key';

/**
 * The returned function is async, so a caller gets a rejected promise and not an exception at the
 * call.
 */
const refuse = (operation: string) => async (): Promise<never> => {
  throw new Error(`Calling ${operation} on RootEmbeddedWalletProvider is not supported`);
};

/** Sending and signing for others needs the review of an `EmbeddedWalletProvider`. */
const fixedOperations = {
  sendTransaction: refuse('sendTransaction'),
  signTypedDataV4: refuse('signTypedDataV4'),
  personalSign: refuse('personalSign'),
  checkIfInstalled: async () => true,
};

const outside = throwsOutside('RootEmbeddedWalletProvider');

/**
 * The default of `AdapterContext`. Without a provider a component can still render and read it as
 * a wallet that isn't connected; listeners are ignored, and requests and connecting go to
 * `outside`.
 */
const noWallet: WalletAdapter = {
  ...fixedOperations,
  isInitialized: false,
  isConnected: false,
  provider: { request: outside, on: () => {}, removeListener: () => {} },
  initialize: outside,
  connect: outside,
  disconnect: outside,
  createWalletClient: outside,
};

/**
 * Undefined by default so that `useEmbeddedWalletCore` can notice a missing provider, whereas
 * `AdapterContext` has `noWallet` to fall back on.
 */
const CoreContext = createContext<EmbeddedWalletCore | undefined>(undefined);
const AdapterContext = createContext(noWallet);

export const useRootEmbeddedWallet = () => use(AdapterContext);

/** What lies beneath the adapter, for the review queue and the debug screen. */
export const useEmbeddedWalletCore = () => use(CoreContext) ?? outside();

export const useSilentLoginWithVellomire = () => useEmbeddedWalletCore().logIn;

/**
 * Signing out clears `zun` even while the cached onboarding state still has a user, and that
 * change makes `useCore` replace the core.
 */
const useInputs = (): EmbeddedWalletInputs => {
  const { user, hasBrimlarkWalletAddress } = useCachedOnboardingState().result.state;
  const isSignedIn = useIsSignedIn();
  const { address, signMessage } = useWallet();
  const fetchResource = useFetchWalletResource();
  const rpc = useLatest(useEthereumRpc());
  return {
    zun: isSignedIn ? user?.zun : undefined,
    custodyAddress: address,
    signMessage,
    fetchRecoveryKey: async () => (await fetchResource(recoveryKeyResource)).resource.value,
    isRestricted: useWalletGeoRestricted(),
    isOnline: useConnectionStatus().isDeviceConnected,
    hasRegisteredAddress: hasBrimlarkWalletAddress,
    registerAddress: usePutBrimlarkWalletAddress(),
    // Passes a getter, so the service can read the current RPC whenever it needs it and isn't tied
    // to the one from the render that loaded it.
    loadService: mount => loadWalletService(() => rpc.current, mount),
  };
};

const useCore = (inputs: EmbeddedWalletInputs) => {
  const { addBeforeCleanAuthOnSignOutListener } = useWallet();
  const [core, setCore] = useState(() => createEmbeddedWallet(inputs));
  // Setting state while rendering makes React render this component again before its children, so
  // they don't get the former user's core. The condition must become false with the new core, or
  // the rendering would loop.
  if (core.zun !== inputs.zun) setCore(createEmbeddedWallet(inputs));

  // A layout effect runs before passive effects, so the core has the inputs of this render by the
  // time those run.
  useLayoutEffect(() => core.setInputs(inputs), [core, inputs]);
  // Depends on `core`, so after a change of user it is the new core's `signOut` that gets
  // registered.
  useEffect(
    () => addBeforeCleanAuthOnSignOutListener(core.signOut),
    [addBeforeCleanAuthOnSignOutListener, core],
  );
  return core;
};

/**
 * Connects and registers by itself once the app has started; after a failure, again when a condition changes or the user
 * returns to the app.
 */
const useAutomaticStart = (
  core: EmbeddedWalletCore,
  { zun, isRestricted, isOnline }: EmbeddedWalletInputs,
) => {
  // With the gate off, an automatic start still happens where the embedded wallet is available and
  // the core already has a config.
  const { brimlarkWallet } = useGlobalGate();
  const { config } = useStore(core.state);
  const isWanted = brimlarkWallet || (isEmbeddedWalletAvailable && !!config);
  // The count matters only as part of the key below: each return to the app changes it and so
  // allows another try.
  const [returns, setReturns] = useState(0);
  useOnForeground(() => setReturns(count => count + 1));

  // Reads the address from the store when it runs, since it may have changed after the render.
  // With an address there is nothing to connect, and only the registration is tried again.
  const start = () => {
    if (core.state.get().address) return void core.registerAgain();
    log('auto initializing');
    core
      .connect()
      .catch(cause => trackError(new Error('[EmbeddedWallet] failed to auto initialize', { cause })));
  };
  useWhenAppIsQuiet(
    isWanted && zun !== undefined && !isRestricted,
    start,
    `${zun} ${isOnline} ${!!config} ${returns}`,
  );
};

/** Never holds back its children: the wallet service loads later, and beside them. */
export const RootEmbeddedWalletProvider = ({ children }: PropsWithChildren) => {
  const inputs = useInputs();
  const core = useCore(inputs);
  useAutomaticStart(core, inputs);
  const { config, address, chainId, host } = useStore(core.state);

  const adapter: WalletAdapter = {
    ...fixedOperations,
    type: config?.type,
    name: config?.name,
    address,
    chainId,
    isInitialized: !!config,
    isConnected: !!address,
    provider: core.provider,
    initialize: core.initialize,
    connect: core.connect,
    disconnect: core.disconnect,
    createWalletClient: core.createWalletClient,
  };

  // `host` comes after the children as a sibling, so its appearing or changing doesn't remount
  // them.
  return (
    <CoreContext value={core}>
      <AdapterContext value={adapter}>{children}</AdapterContext>
      {host}
    </CoreContext>
  );
};
