import { useEffect, useEffectEvent, useState } from 'react';
import {
  type OwnTransaction,
  type PendingTransaction,
  useWalletPendingTransactions,
} from '@/wallet/pendingTransactions';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import { hasSettled } from './followTransaction';

/** Says that an equal one may still go through: whoever has closed the page of a slow one may take it for lost. */
export const useRepeatText = (kind: 'payment' | 'swap', isSame: (pending: PendingTransaction) => boolean) => {
  const rpc = useEthereumRpc();
  const { pendingTransactions } = useWalletPendingTransactions();
  const same = pendingTransactions.filter(pending => !pending.isCancelled && isSame(pending));
  const hashes = same.map(({ txHash }) => txHash).join();
  const [waiting, setWaiting] = useState('');
  // One that went through just after the app was closed stays listed until somebody looks at the activity.
  const askChain = useEffectEvent(async () => {
    const settled = await Promise.all(same.map(pending => hasSettled(rpc, pending)));
    setWaiting(settled.includes(false) ? hashes : '');
  });
  useEffect(() => {
    if (hashes) void askChain();
  }, [hashes]);
  return hashes && waiting === hashes
    ? `The same ${kind} may still go through. Check your wallet's activity before you make it again.`
    : undefined;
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
