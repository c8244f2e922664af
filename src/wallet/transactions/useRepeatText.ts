import {
  isRecentOrder,
  type PendingTransaction,
  useWalletPendingTransactions,
} from '@/wallet/pendingTransactions';
import { isSamePayment } from './samePayment';

export const signatureRepeatText = 'The same signature may already have been made.';

export const repeatTextOf = (kind: 'payment' | 'swap') =>
  `The same ${kind} may already have been made. Check your wallet's activity before you make it again.`;

/**
 * Tells of an equal one that nobody has seen arrive: whoever has closed the page of a slow one, or the app, may take it
 * for lost.
 */
export const useRepeatText = (kind: 'payment' | 'swap', isSame: (pending: PendingTransaction) => boolean) => {
  const { pendingTransactions } = useWalletPendingTransactions();
  // Also of a cancelled one: it stays listed until its cancellation has won.
  const isRepeated = pendingTransactions.some(pending => isRecentOrder(pending) && isSame(pending));
  return isRepeated ? repeatTextOf(kind) : undefined;
};

export const usePaymentRepeatText = (chainId: number, payment?: Parameters<typeof isSamePayment>[0]) =>
  useRepeatText(
    'payment',
    ({ metadata, chain, request }) =>
      !!payment &&
      metadata.type === 'send' &&
      chain.id === chainId &&
      'to' in request &&
      isSamePayment(request, payment),
  );
