import type { PublicActions, SendTransactionParameters } from 'viem';
import type { BoundWalletClient, EthereumProvider, OnSigned } from '@/wallet/adapter';
import { sendSigned } from '@/wallet/embedded/transactionOrder';

/** Makes a client broadcast like the app's embedded wallet, which tells of a transaction before a node has it. */
export const asEmbeddedWallet = <Client extends BoundWalletClient & PublicActions>(
  client: Client,
  onSigned: OnSigned | undefined,
): Client => ({
  ...client,
  sendTransaction: async (transaction: SendTransactionParameters) => {
    const prepared = await client.prepareTransactionRequest(transaction as never);
    const signed = await client.signTransaction(prepared as never);
    const request = client.request as EthereumProvider['request'];
    const earlier = { sent: new Map(), findListed: () => undefined, wasSpedUp: () => false };
    return sendSigned(earlier, signed, request, onSigned);
  },
});
