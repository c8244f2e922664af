import type { Hex } from 'viem';
import { SharedAmpEvent } from '@/analytics/events';
import type { TrackEvent } from '@/analytics/useAnalytics';
import type { SuccessfulSwapQuote, SwapTokenRecord } from '@/api/records/SwapQuote';
import { getChainDefinition } from '@/wallet/chains';
import { isSameAddress } from '@/wallet/hex';
import type { OwnTransaction } from '@/wallet/pendingTransactions';
import { tokenAnalyticsName } from '@/wallet/positions';
import { ETHER_DECIMALS, tokenQuantityToUsdFloat } from '@/wallet/tokenAmounts';
import { checkLimits, checkPrice } from '@/wallet/transactions/checkLimits';
import { followTransaction } from '@/wallet/transactions/followTransaction';
import { HeldUpError, refuseIfOld, whyHeldUp } from '@/wallet/transactions/inDoubt';
import { sendListed } from '@/wallet/transactions/sendListed';
import type { TransactionTools } from '@/wallet/transactions/tools';
import { missingApprovals } from './approvals';
import { checkQuote, type SwapIntent } from './checkQuote';
import { appendSignature, approvalGasLimitOf, gasLimitOf, planSwap } from './planSwap';

type SwapStatus = 'pending' | 'succeeded' | 'approval-reverted' | 'swap-reverted' | 'error';

export type SwapProgress = { swapState: SwapStatus; approvalTxHash?: Hex; swapTxHash?: Hex };

export type SwapTools = Omit<TransactionTools, 'getPendingTransaction'> & {
  onProgress: (change: Partial<SwapProgress>) => void;
  /** Called in place of a final state when nothing was signed or sent, with the reason in words for the person. */
  onRefused: (reason: string) => void;
  wasCancelled: (txHash: Hex) => boolean;
  invalidateHoldings: () => void;
  trackEvent: TrackEvent;
  trackError: (error: unknown, attributes?: object) => void;
};

const analyticsPropertiesOf = ({ price: { sell, buy } }: SuccessfulSwapQuote) => {
  const nameOf = (token: SwapTokenRecord) => tokenAnalyticsName({ ...token, chainId: token.chainId ?? -1 });
  const { decimals = ETHER_DECIMALS, price } = buy.token;
  return {
    chainId: sell.token.chainId,
    buyToken: nameOf(buy.token),
    sellToken: nameOf(sell.token),
    usdValue: tokenQuantityToUsdFloat({ quantity: buy.amount, decimals, price }),
  };
};

const mismatch = "The quote doesn't match what you chose. Nothing was sent.";
const failure = "This swap can't go through right now. Nothing was sent.";

/** For failures before the first transaction, after which the person may try again. */
const refuse = (cause: unknown): never => {
  throw whyHeldUp(cause) ? cause : new HeldUpError(failure, { cause });
};

/** Carries out a firm quote on the chain of the token that is sold. Never rejects: a failure is the state "error". */
export const executeSwap = async (quote: SuccessfulSwapQuote, intent: SwapIntent, tools: SwapTools) => {
  const { onProgress, trackEvent } = tools;
  const properties = analyticsPropertiesOf(quote);
  const confirmedAt = Date.now();
  try {
    const chain = getChainDefinition(intent.sellChainId);
    const wallet = await tools.createWalletClient(chain);
    const reader = await tools.getPublicClient({ chain });
    const owner = wallet.account.address;
    trackEvent(SharedAmpEvent.SwapWalletTransaction, properties);

    const plan = planSwap(quote);
    const { allowance, permit, swap } = plan;
    const problem = isSameAddress(intent.taker, owner)
      ? checkQuote(quote, plan, intent)
      : 'is for another wallet';
    if (problem) throw new HeldUpError(mismatch, { cause: new Error(`Quote ${problem}`) });

    const send = async (
      transaction: OwnTransaction & { gas: bigint },
      type: 'approve' | 'swap',
      isFirst: boolean,
    ) => {
      const request = { ...transaction, ...intent.fees };
      // A node that lags behind the first transaction would say that the next one fails.
      await (isFirst ? checkLimits(reader, owner, request).catch(refuse) : checkPrice(reader, request));
      refuseIfOld(confirmedAt);
      // Approvals are listed as well: one that is stuck holds up all that the wallet sends later.
      const sent = await sendListed(tools, { address: owner, chain, request, metadata: { type, quote } });
      const { hash, nonce } = sent;
      onProgress(type === 'swap' ? { swapTxHash: hash } : { approvalTxHash: hash });
      const outcome = await followTransaction(reader, { ...request, hash, from: owner, nonce });
      const wasCancelled = tools.wasCancelled(hash);
      // The wallet's activity tells of one that something else has replaced.
      if (outcome.status !== 'replaced' || wasCancelled)
        await tools.removePendingTransaction(hash).catch(tools.trackError);
      return { ...outcome, wasCancelled };
    };

    const approvals = allowance
      ? await missingApprovals(reader, owner, allowance, BigInt(intent.sellAmount)).catch(refuse)
      : [];
    for (const [index, approval] of approvals.entries()) {
      const request = { ...approval, gas: approvalGasLimitOf(quote) };
      const { status, wasCancelled } = await send(request, 'approve', index === 0);
      // Whoever cancels it too late doesn't want the swap either.
      if (status !== 'succeeded' || wasCancelled) {
        onProgress({ swapState: 'approval-reverted' });
        return;
      }
    }
    const data = permit ? appendSignature(swap.data, await wallet.signTypedData(permit)) : swap.data;
    const request = { ...swap, data, gas: gasLimitOf(quote) };
    const { status, minedHash } = await send(request, 'swap', !approvals.length);
    tools.invalidateHoldings();
    const hasSucceeded = status === 'succeeded';
    // After a speed-up or a cancellation, explorers know only the hash that was mined.
    onProgress({ swapState: hasSucceeded ? 'succeeded' : 'swap-reverted', swapTxHash: minedHash });
    trackEvent(
      hasSucceeded
        ? SharedAmpEvent.SwapWalletTransactionSucceeded
        : SharedAmpEvent.SwapWalletTransactionReverted,
      properties,
    );
  } catch (cause) {
    const refusal = whyHeldUp(cause);
    if (refusal) tools.onRefused(refusal);
    else onProgress({ swapState: 'error' });
    const error = cause instanceof Error ? `${cause.name}: ${cause.message}` : 'unknown';
    trackEvent(SharedAmpEvent.SwapWalletTransactionError, { ...properties, error });
    if (cause instanceof Error)
      tools.trackError(new Error(`error executing swap: ${cause.message}`), { cause });
  }
};
