import {
  isRecentOrder,
  type OwnTransaction,
  type PendingTransaction,
  useWalletPendingTransactions,
} from '@/wallet/pendingTransactions';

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

/** A token's transfer, as hex text. A payment from a profile names its payer after that. */
const transferLength = 138;

const effectOf = ({ to, value = 0n, data = '0x' }: Pick<OwnTransaction, 'to' | 'value' | 'data'>) =>
  `${to} ${value} ${data.slice(0, transferLength)}`.toLowerCase();

export const usePaymentRepeatText = (chainId: number, payment?: Parameters<typeof effectOf>[0]) =>
  useRepeatText(
    'payment',
    ({ metadata, chain, request }) =>
      !!payment &&
      metadata.type === 'send' &&
      chain.id === chainId &&
      'to' in request &&
      effectOf(request) === effectOf(payment),
  );
