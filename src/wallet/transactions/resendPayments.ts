import { logErrorInDevOnly } from '@/errors/devLog';
import { inTurnFor } from '@/platform/inTurnFor';
import {
  findListedTransaction,
  isStillWanted,
  type PendingTransaction,
  readPendingTransactions,
  transactionTurn,
} from '@/wallet/pendingTransactions';
import type { EthereumRpc } from '@/wallet/rpc/createEthereumRpc';

let running: Promise<unknown> | undefined;

type GetPublicClient = EthereumRpc['getPublicClient'];

const resend = async (getPublicClient: GetPublicClient, { address, chain, nonce }: PendingTransaction) => {
  const sender = { address, chainId: chain.id };
  // A payment that is being sent has the turn. If it is refused, it must not arrive by another way.
  const listed = await inTurnFor(transactionTurn(sender), async () => findListedTransaction(sender, nonce));
  if (!listed?.isWanted) return;
  const client = await getPublicClient({ chain });
  await client.sendRawTransaction({ serializedTransaction: listed.signed });
};

const resendAll = async (getPublicClient: GetPublicClient, owner: string | undefined) => {
  for (const payment of readPendingTransactions(owner).filter(isStillWanted))
    await resend(getPublicClient, payment).catch(logErrorInDevOnly);
};

/** Sends the signed bytes of each payment and recent swap of an account again, which can't pay twice. Never rejects. */
export const resendPayments = (getPublicClient: GetPublicClient, owner: string | undefined) => {
  running ??= resendAll(getPublicClient, owner).finally(() => {
    running = undefined;
  });
  return running;
};
