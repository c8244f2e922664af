import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { useProviderLoading } from '@/analytics/useProviderLoading';
import { setCacheOwner } from '@/api/cache/PersistedCacheProvider';
import { setPayer } from '@/api/zints/withIdempotencyKey';
import { useDebugCryptography } from '@/cryptography/DebugCryptography';
import { onOtherTab } from '@/platform/accountTabs';
import { clearAccountRecords } from '@/storage/accountRecords';
import { createStateContext } from '@/utilities/createStateContext';
import { useOnForeground } from '@/utilities/hooks';
import type { CustodyKey } from './custodyKey';
import { createCustodyKeyManager, noWallet } from './custodyKeyManager';
import { dropAccountData } from './dropAccountData';
import { useOnboardingStateError } from './OnboardingStateError';
import { usePrefetchSignedOutData } from './usePrefetchSignedOutData';

type Internal = 'restore' | 'restoreIfUnreadable' | 'followOtherTab';

type WalletContext = Omit<ReturnType<typeof createCustodyKeyManager>, Internal> & {
  address?: CustodyKey['address'];
  wallet?: CustodyKey;
  /** The recovery phrase, its words separated by single spaces. */
  mnemonic?: string;
};

const useWalletState = (): WalletContext | undefined => {
  const queryClient = useQueryClient();
  const prefetchSignedOutData = usePrefetchSignedOutData();
  const { setError } = useOnboardingStateError();
  const { addCryptographyLog } = useDebugCryptography();
  const [wallet, setWallet] = useState<CustodyKey>();
  const [isRestored, setIsRestored] = useState(false);
  const [{ restore, restoreIfUnreadable, followOtherTab, ...operations }] = useState(() =>
    createCustodyKeyManager({
      log: addCryptographyLog,
      onChange: custodyKey => {
        setWallet(custodyKey);
        setPayer(custodyKey?.address);
        if (custodyKey) setCacheOwner(queryClient, custodyKey.address);
        else setError(undefined);
      },
      dropAccountData: () => {
        dropAccountData(queryClient);
        setCacheOwner(queryClient, '');
        void clearAccountRecords();
        void prefetchSignedOutData();
      },
    }),
  );
  useProviderLoading('WalletProvider', isRestored);

  // Listens before it reads the key, or it could miss a change.
  useEffect(() => onOtherTab(followOtherTab), [followOtherTab]);
  useEffect(() => {
    restore().finally(() => setIsRestored(true));
  }, [restore]);
  useOnForeground(restoreIfUnreadable);
  // A tab that was asleep may not have heard of a change.
  useOnForeground(followOtherTab);

  if (!isRestored) return undefined;
  return {
    ...operations,
    wallet,
    address: wallet?.address,
    mnemonic: wallet?.mnemonic?.phrase.trim().split(/\s+/).join(' '),
  };
};

const doesNothing = () => () => {};

/** This device's custody key. Renders its children once the key is restored. */
export const [WalletProvider, useWallet] = createStateContext<WalletContext>(useWalletState, {
  getCurrent: () => undefined,
  getAddress: () => undefined,
  signMessage: noWallet,
  signDigest: noWallet,
  generateWallet: noWallet,
  importWallet: noWallet,
  signOut: async () => {},
  finishSignOut: async () => {},
  beginSignIn: () => () => true,
  allowReplacement: () => {},
  addBeforeCleanAuthOnSignOutListener: doesNothing,
  addOnSignOutListener: doesNothing,
});
