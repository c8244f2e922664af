import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import type { Hex } from 'viem';
import { useProviderLoading } from '@/app/analytics/useProviderLoading';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { createStateContext } from '@/utilities/createStateContext';
import { useOnForeground } from '@/utilities/hooks';
import { createCustodyKeeper } from './custodyKeeper';
import type { CustodyKey } from './custodyKey';
import { dropAccountData } from './dropAccountData';
import { useOnboardingStateError } from './OnboardingStateError';
import { usePrefetchSignedOutData } from './usePrefetchSignedOutData';

type CustodyKeeper = ReturnType<typeof createCustodyKeeper>;

type WalletContext = Pick<
  CustodyKeeper,
  | 'generateWallet'
  | 'importWallet'
  | 'signOut'
  | 'finishSignOut'
  | 'addBeforeCleanAuthOnSignOutListener'
  | 'addOnSignOutListener'
> & {
  address?: CustodyKey['address'];
  wallet?: CustodyKey;
  /** The address as it is now, for work that outlives a drawing. */
  getAddress: () => CustodyKey['address'] | undefined;
  /** The recovery phrase, its words separated by single spaces. */
  mnemonic?: string;
  /** A personal message, signed by the key that is current then; the empty text when there is none. */
  signMessage: (message: string) => Promise<string>;
  signDigest: (digest: Hex) => Promise<Hex>;
};

const noWallet = async (): Promise<never> => {
  throw new Error('No wallet in provider');
};

const readersOf = ({
  getCurrent,
}: CustodyKeeper): Pick<WalletContext, 'getAddress' | 'signMessage' | 'signDigest'> => ({
  getAddress: () => getCurrent()?.address,
  signMessage: async message => (await getCurrent()?.signMessage(message)) ?? '',
  signDigest: async digest => (await getCurrent()?.signDigest(digest)) ?? noWallet(),
});

const useCustodyKeeper = (onChange: (custodyKey: CustodyKey | undefined) => void) => {
  const queryClient = useQueryClient();
  const prefetchSignedOutData = usePrefetchSignedOutData();

  const [keeper] = useState(() => {
    const custodyKeeper = createCustodyKeeper({
      onChange,
      dropAccountData: () => {
        dropAccountData(queryClient);
        prefetchSignedOutData();
      },
    });
    return { ...custodyKeeper, ...readersOf(custodyKeeper) };
  });
  return keeper;
};

const useWalletState = (): WalletContext | undefined => {
  const { setError } = useOnboardingStateError();
  const [wallet, setWallet] = useState<CustodyKey>();
  const [isRestored, setIsRestored] = useState(false);
  const {
    restore,
    restoreIfUnread,
    getCurrent: _,
    ...operations
  } = useCustodyKeeper(custodyKey => {
    setWallet(custodyKey);
    if (!custodyKey) setError(undefined);
  });
  useProviderLoading('WalletProvider', isRestored);

  useEffect(() => {
    restore().finally(() => setIsRestored(true));
  }, [restore]);
  useOnForeground(restoreIfUnread);

  if (!isRestored) return undefined;
  return {
    ...operations,
    wallet,
    address: wallet?.address,
    mnemonic: wallet?.mnemonic?.phrase.trim().split(/\s+/).join(' '),
  };
};

const doesNothing = () => () => {};

/** The custody key of this phone. Holds back what lies below it until the key is restored. */
export const [WalletProvider, useWallet] = createStateContext<WalletContext>(
  useWalletState,
  {
    getAddress: () => undefined,
    signMessage: async () => '',
    signDigest: noWallet,
    generateWallet: noWallet,
    importWallet: noWallet,
    signOut: async () => {},
    finishSignOut: async () => {},
    addBeforeCleanAuthOnSignOutListener: doesNothing,
    addOnSignOutListener: doesNothing,
  },
  <FullScreenLoadingIndicator debugName="WalletProvider" />,
);
