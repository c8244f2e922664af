import type { Hex } from 'viem';
import { SharedAmpEvent } from '@/analytics/events';
import type { TrackEvent } from '@/analytics/useAnalytics';
import type { InputOf } from '@/api/operations/operations';
import { trackError } from '@/errors/trackError';
import type { PricedTxData } from './buildSend';
import { checkLimits } from './checkLimits';
import { followTransaction } from './followTransaction';
import { refuseIfOld, whyHeldUp } from './inDoubt';
import { sendListed } from './sendListed';
import type { TransactionTools } from './tools';

export type TxState = 'pending' | 'succeeded' | 'reverted' | 'error-sending' | 'error-monitoring';

export type SendProgress = {
  txState: TxState;
  txHash?: Hex;
  /** While "pending": no node has confirmed that it has the transaction. */
  isInDoubt?: boolean;
  /** Why it wasn't sent, if the person can do something about it. */
  reason?: string;
};

type SendTools = TransactionTools & {
  recordTransaction: (input: { params: InputOf<'recordWalletTransaction'> }) => Promise<unknown>;
  trackEvent: TrackEvent;
};

/**
 * Sends one transaction and reports each state until the final one; never rejects. Only what fails before there is a
 * hash counts as not sent: told otherwise, the user would pay again.
 */
export const sendTransaction = async (
  tools: SendTools,
  { chain, metadata, ...request }: PricedTxData,
  report: (progress: SendProgress) => void,
) => {
  const { account, to, value, data } = request;
  const chainId = chain.id;
  const trackFailure = (type: 'sending' | 'monitoring', prefix: string, cause: unknown) => {
    const error = cause instanceof Error ? `${cause.name}: ${cause.message}` : 'unknown';
    tools.trackEvent(SharedAmpEvent.SendWalletTransactionError, { chainId, type, error });
    if (cause instanceof Error) trackError(new Error(`${prefix}: ${cause.message}`, { cause }));
  };

  const confirmedAt = Date.now();
  report({ txState: 'pending' });
  let txHash: Hex;
  let nonce: number | undefined;
  let isInDoubt: boolean | undefined;
  try {
    await checkLimits(await tools.getPublicClient({ chain }), account, request);
    refuseIfOld(confirmedAt);
    const sending = sendListed(tools, { address: account, chain, request, metadata });
    ({ hash: txHash, nonce, isInDoubt } = await sending);
  } catch (error) {
    report({ txState: 'error-sending', reason: whyHeldUp(error) });
    return trackFailure('sending', 'error sending wallet transaction', error);
  }

  report({ txState: 'pending', txHash, isInDoubt });
  tools
    .recordTransaction({ params: { ethAddress: account, ethChainId: chainId, ethTxHash: txHash, metadata } })
    .catch(trackError);

  try {
    const reader = await tools.getPublicClient({ chain });
    const sent = { hash: txHash, from: account, to, value, data, nonce };
    const { status } = await followTransaction(reader, sent);
    const hasSucceeded = status === 'succeeded';
    // The wallet's activity tells of a replaced one: the screen that sent it may have gone, and no history lists it.
    if (status !== 'replaced') await tools.removePendingTransaction(txHash).catch(trackError);
    report({ txState: hasSucceeded ? 'succeeded' : 'reverted', txHash });
    tools.trackEvent(
      hasSucceeded
        ? SharedAmpEvent.SendWalletTransactionSucceeded
        : SharedAmpEvent.SendWalletTransactionReverted,
      { chainId },
    );
  } catch (error) {
    report({ txState: 'error-monitoring', txHash });
    trackFailure('monitoring', `error monitoring wallet transaction ${txHash} (chain: ${chainId})`, error);
  }
};
