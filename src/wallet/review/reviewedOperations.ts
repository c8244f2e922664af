/*
 * Sends transactions and signs typed data as a sequence of provider requests: get the account,
 * switch the chain, then submit. The order matters, since the review queue reads `eth_chainId`
 * when a request comes in and keeps that chain for it. Both operations turn whatever is thrown on
 * the way into a failure value, so callers look at the result instead of catching. Only sending is
 * tracked.
 */
import type { Address } from 'viem';
import { MobileAmpEvent } from '@/analytics/events';
import type { TrackEvent } from '@/analytics/useAnalytics';
import type { EthereumProvider, WalletAdapter, WalletTransaction } from '@/wallet/adapter';
import { assertHex, toQuantity } from '@/wallet/hex';
import { toWalletFailure } from '@/wallet/providerErrors';

/**
 * Only undefined passes through. A 0 is still converted, and so counts as given.
 */
const optionalQuantity = (value: string | number | undefined) =>
  value === undefined ? undefined : toQuantity(value);

/** The adapter's sending and signing, through a reviewing provider. They never reject. */
export const createReviewedOperations = (
  { request }: EthereumProvider,
  connect: () => Promise<Address>,
  trackEvent: TrackEvent,
): Pick<WalletAdapter, 'sendTransaction' | 'signTypedDataV4'> => {
  const switchTo = (chainId: string | number) =>
    request({ method: 'wallet_switchEthereumChain', params: [{ chainId: toQuantity(chainId) }] });

  const track = (action: string, properties?: object) =>
    trackEvent(MobileAmpEvent.CoinbaseWalletEvent, { name: 'Embedded Wallet', action, ...properties });

  const send = async ({ toAddress, weiValue, data, chainId, gasLimit }: WalletTransaction) => {
    const transaction = {
      from: await connect(),
      to: assertHex(toAddress),
      value: toQuantity(weiValue),
      data: assertHex(data),
      chainId: optionalQuantity(chainId),
      gas: optionalQuantity(gasLimit),
    };
    if (chainId !== undefined) await switchTo(chainId);
    return assertHex(await request({ method: 'eth_sendTransaction', params: [transaction] }));
  };

  return {
    sendTransaction: async transaction => {
      track('sendTransaction_start');
      try {
        const transactionHash = await send(transaction);
        track('sendTransaction_success');
        return { success: true, transactionHash };
      } catch (error) {
        // A user's rejection lands here too, since the queue's `reject` rejects the request like
        // any other error.
        track('sendTransaction_error', { error: String(error) });
        return toWalletFailure(error);
      }
    },
    signTypedDataV4: async (chainId, typedData) => {
      try {
        // `JSON.stringify` throws on a bigint. Inside the `try`, that becomes a failure as well.
        const params = [await connect(), JSON.stringify(typedData)];
        await switchTo(chainId);
        return {
          success: true,
          signature: assertHex(await request({ method: 'eth_signTypedData_v4', params })),
        };
      } catch (error) {
        return toWalletFailure(error);
      }
    },
  };
};
