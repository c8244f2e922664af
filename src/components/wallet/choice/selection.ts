import type { WalletAdapter } from '@/wallet/adapter';
import { userRejectedError } from '@/wallet/providerErrors';

type Waiter = { resolve: (wallet: Promise<WalletAdapter>) => void; reject: (error: unknown) => void };

/** The callers that wait for the user to choose a wallet. They share one sheet and its outcome. */
export const createSelection = () => {
  const waiters: Waiter[] = [];
  let isClosed = false;

  const rejectAll = () => {
    for (const { reject } of waiters.splice(0)) reject(userRejectedError());
  };

  return {
    wait: () =>
      new Promise<WalletAdapter>((resolve, reject) => {
        waiters.push({ resolve, reject });
        if (isClosed) rejectAll();
      }),
    resolve: (wallet: Promise<WalletAdapter>) => {
      for (const { resolve } of waiters.splice(0)) resolve(wallet);
    },
    reject: rejectAll,
    /** Returns the function to call when the chooser can no longer be shown. */
    open: () => {
      isClosed = false;
      return () => {
        isClosed = true;
        rejectAll();
      };
    },
  };
};
