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

/** Of a token's transfer, as hex text: its receiver ends here, and its amount there. A payment's payer may follow. */
const receiverEnd = 74;
const amountEnd = 138;

const readPayment = ({ to, value = 0n, data = '0x' }: Pick<OwnTransaction, 'to' | 'value' | 'data'>) => ({
  receiver: `${to} ${data.slice(0, receiverEnd)}`.toLowerCase(),
  units: value || BigInt(`0x${data.slice(receiverEnd, amountEnd) || 0}`),
});

type Payment = ReturnType<typeof readPayment>;

/** What is typed in dollars comes to another amount as soon as the price moves. */
const isAlike = (a: Payment, b: Payment) => {
  const difference = a.units - b.units;
  return a.receiver === b.receiver && (difference < 0n ? -difference : difference) * 50n <= a.units;
};

export const usePaymentRepeatText = (chainId: number, payment?: Parameters<typeof readPayment>[0]) =>
  useRepeatText(
    'payment',
    ({ metadata, chain, request }) =>
      !!payment &&
      metadata.type === 'send' &&
      chain.id === chainId &&
      'to' in request &&
      isAlike(readPayment(request), readPayment(payment)),
  );
