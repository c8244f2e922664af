/*
 * Keeps the user's choice of wallet in storage and hands out the adapter that belongs to it. The
 * stored string is the single source: rendering watches it through `useStoredString`, and other
 * work reads it with `readPreferredWallet`. A change disconnects the former wallet and initializes
 * the next before the new type is stored, while a choice that is already stored is initialized by
 * an effect. Both wallets' providers must sit above the inner one, whose hook reads their
 * adapters.
 */
import { type PropsWithChildren, useEffect, useEffectEvent } from 'react';
import { useIsSignedIn } from '@/account/signedIn';
import { useProviderLoading } from '@/analytics/useProviderLoading';
import { trackError } from '@/errors/trackError';
import { productAnalytics } from '@/platform/productAnalytics';
import { useWalletGeoRestricted } from '@/state/useWalletGeoRestricted';
import { useFormerLeftover } from '@/storage/leftovers';
import { storage, useStoredString } from '@/storage/syncStorage';
import { createStateContext } from '@/utilities/createStateContext';
import type { WalletAdapter, WalletType } from './adapter';
import { isOutsideWalletType, isWalletType, WALLET_CONFIGS } from './configs';
import { RootEmbeddedWalletProvider, useRootEmbeddedWallet } from './embedded/RootEmbeddedWallet';
import { MWPWalletProvider, useMWPWallet } from './outside/MWPWallet';
import { useResendPayments } from './transactions/useResendPayments';

type RootConnectedWallet = {
  /** For the embedded wallet this is the root adapter, which neither sends nor reviews. */
  wallet: WalletAdapter;
  /**
   * Undefined while no valid type is stored; `wallet` is then the outside adapter.
   */
  preferredWallet?: WalletType;
  /**
   * Called without a type, it clears the preference. Resolves to the adapter for the given type.
   */
  setPreferredWallet: (type?: WalletType) => Promise<WalletAdapter>;
};

export type WalletAdapters = { embedded: WalletAdapter; outside: WalletAdapter };

const preferredWalletKey = 'preferredWallet';

/** The preference as it stands now, for work that outlives a render. */
export const readPreferredWallet = () => {
  // A stored string that isn't a known type counts as no preference.
  const stored = storage.getString(preferredWalletKey);
  return isWalletType(stored) ? stored : undefined;
};

/**
 * Having no preference also gives the outside adapter, so getting one from here doesn't mean that
 * the user has chosen a wallet.
 */
export const adapterFor = (type: WalletType | undefined, { embedded, outside }: WalletAdapters) =>
  type === 'brimlark' ? embedded : outside;

const changePreference = async (type: WalletType | undefined, adapters: WalletAdapters) => {
  const previousType = readPreferredWallet();
  const previous = adapterFor(previousType, adapters);
  if (type === previousType) return previous;
  const next = adapterFor(type, adapters);
  try {
    // Must come before `initialize`: two outside types share one adapter, whose old session has to
    // end before it is given another configuration.
    if (previousType && previous.isInitialized) await previous.disconnect();
    if (type) next.initialize(WALLET_CONFIGS[type]);
  } catch (error) {
    // The former wallet may already be disconnected and the next one isn't ready, so neither stays
    // preferred.
    storage.delete(preferredWalletKey);
    throw error;
  }
  // Stored last, so that a type whose set-up throws is not saved here.
  if (type) storage.set(preferredWalletKey, type);
  else storage.delete(preferredWalletKey);
  return next;
};

/** An outside wallet's client disconnects a former account's session as it loads. */
const useDisconnectFormer = ({ initialize, provider }: WalletAdapter, preferredWallet?: WalletType) => {
  const [isConnected] = useFormerLeftover('outside-wallet');
  // As an effect event it sees the latest preference, while the effect below runs only when
  // `isConnected` changes. With the embedded wallet or none preferred, there is no outside client
  // to load.
  const loadClient = useEffectEvent(async () => {
    if (!preferredWallet || !isOutsideWalletType(preferredWallet)) return;
    initialize(WALLET_CONFIGS[preferredWallet]);
    // The answer isn't used; the request is made so that the client loads.
    await provider.request({ method: 'eth_chainId' });
  });
  useEffect(() => {
    if (isConnected) loadClient().catch(trackError);
  }, [isConnected]);
};

const usePreference = (): RootConnectedWallet => {
  useProviderLoading('ConnectedWalletProvider', true);
  useResendPayments();
  const isSignedIn = useIsSignedIn();
  const isRestricted = useWalletGeoRestricted();
  const [stored] = useStoredString(preferredWalletKey);
  const adapters = { embedded: useRootEmbeddedWallet(), outside: useMWPWallet() as WalletAdapter };
  const preferredWallet = isWalletType(stored) ? stored : undefined;
  const wallet = adapterFor(preferredWallet, adapters);
  const { isInitialized, initialize } = wallet;
  useDisconnectFormer(adapters.outside, preferredWallet);

  // While signed out, the stored choice is left alone. Once signed in, an unknown type is deleted,
  // as is 'brimlark' where wallets are restricted, and a valid one is initialized. If its adapter
  // later stops being initialized while still preferred, the effect runs again and sets it up
  // anew.
  useEffect(() => {
    if (!isSignedIn || !stored) return;
    // Without a preference, whatever needs a wallet offers those that can be used.
    if (!isWalletType(stored) || (stored === 'brimlark' && isRestricted)) storage.delete(preferredWalletKey);
    else if (!isInitialized) initialize(WALLET_CONFIGS[stored]);
  }, [isSignedIn, isRestricted, stored, isInitialized, initialize]);

  useEffect(() => {
    if (preferredWallet) productAnalytics.setUserProperties({ transactingWallet: preferredWallet });
  }, [preferredWallet]);

  return { wallet, preferredWallet, setPreferredWallet: type => changePreference(type, adapters) };
};

const [InnerRootConnectedWalletProvider, useValue] = createStateContext<RootConnectedWallet | null>(
  usePreference,
  null,
);

export const useRootConnectedWallet = () => {
  const value = useValue();
  if (!value) throw new Error('usePreferredWallet must be used within ConnectedWalletProvider');
  return value;
};

export const usePreferredWallet = () => useRootConnectedWallet().wallet;

/** Holds both wallets and the user's choice between them. */
export const RootConnectedWalletProvider = ({ children }: PropsWithChildren) => (
  <RootEmbeddedWalletProvider>
    <MWPWalletProvider>
      <InnerRootConnectedWalletProvider>{children}</InnerRootConnectedWalletProvider>
    </MWPWalletProvider>
  </RootEmbeddedWalletProvider>
);
