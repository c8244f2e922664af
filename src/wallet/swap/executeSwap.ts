import type { Hex } from 'viem';
import { SharedAmpEvent } from '@/analytics/events';
import type { TrackEvent } from '@/analytics/useAnalytics';
import type { SuccessfulSwapQuote, SwapTokenRecord } from '@/api/records/SwapQuote';
import type { BoundWalletClient } from '@/wallet/adapter';
import { getChainDefinition } from '@/wallet/chains';
import { isSameAddress } from '@/wallet/hex';
import type { OwnTransaction, PendingTransaction } from '@/wallet/pendingTransactions';
import { tokenAnalyticsName } from '@/wallet/positions';
import type { ReadClient } from '@/wallet/rpc/clients';
import { ETHER_DECIMALS, tokenQuantityToUsdFloat } from '@/wallet/tokenAmounts';
import { followTransaction } from '@/wallet/transactions/followTransaction';
import { refuseIfOld, whyHeldUp } from '@/wallet/transactions/inDoubt';
import { checkPrice, limitGas } from '@/wallet/transactions/limitGas';
import { sendListed } from '@/wallet/transactions/sendListed';
import type { TransactionTools } from '@/wallet/transactions/tools';
import { missingApprovals } from './approvals';
import { checkQuote, type SwapIntent } from './checkQuote';
import { appendSignature, approvalGasLimitOf, gasLimitOf, planSwap, type SwapPlan } from './planSwap';
import { rehearseSwap } from './rehearseSwap';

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

type Clients = { wallet: BoundWalletClient; reader: ReadClient };

const analyticsPropertiesOf = (quote: SuccessfulSwapQuote) => {
  const nameOf = (token: SwapTokenRecord) => tokenAnalyticsName({ ...token, chainId: token.chainId ?? -1 });
  try {
    const { sell, buy } = quote.price;
    const { decimals = ETHER_DECIMALS, price } = buy.token;
    return {
      chainId: sell.token.chainId,
      buyToken: nameOf(buy.token),
      sellToken: nameOf(sell.token),
      usdValue: tokenQuantityToUsdFloat({ quantity: buy.amount ?? '0', decimals, price }),
    };
  } catch {
    return {};
  }
};

const mismatch = "The quote doesn't match what you chose. Nothing was sent.";
const failure = "This swap can't go through right now. Nothing was sent.";

class QuoteRefusedError extends Error {
  override name = 'QuoteRefusedError';
  /** In words for the person. */
  readonly refusal: string;

  constructor(message: string, refusal: string, options?: ErrorOptions) {
    super(message, options);
    this.refusal = refusal;
  }
}

/** Adds the approvals that the wallet still has to give. Rejects unless the quote does what the person chose. */
const verify = async (clients: Clients, quote: SuccessfulSwapQuote, plan: SwapPlan, intent: SwapIntent) => {
  const problem = isSameAddress(intent.taker, clients.wallet.account.address)
    ? checkQuote(quote, plan, intent)
    : 'is for another wallet';
  if (problem) throw new QuoteRefusedError(`Quote ${problem}`, mismatch);
  const from = clients.wallet.account.address;
  const approvals = await missingApprovals(clients.reader, from, quote.price.sell, plan);
  const gas = approvalGasLimitOf(quote) / BigInt(approvals.length || 1);
  const [isAsShown, ...limited] = await Promise.all([
    rehearseSwap(clients.reader, quote, { ...plan, approvals }, intent),
    // A second one would revert before the first is mined, so that nobody can estimate it yet.
    ...approvals.map((approval, index) =>
      index ? { ...approval, gas } : limitGas(clients.reader, from, approval, gas),
    ),
  ]);
  if (!isAsShown) throw new QuoteRefusedError('Quote has another outcome', mismatch);
  return { ...plan, approvals: limited };
};

const asRefusal = (cause: unknown): never => {
  if (cause instanceof QuoteRefusedError) throw cause;
  throw new QuoteRefusedError(cause instanceof Error ? cause.message : 'unknown', failure, { cause });
};

/**
 * From the hash on the transaction counts as sent: failed bookkeeping is only reported. Approvals are listed as well: one
 * that is stuck holds up all that the wallet sends later, until it is sped up or cancelled.
 */
const sendAndFollow = async (
  { wallet, reader }: Clients,
  request: OwnTransaction,
  metadata: PendingTransaction['metadata'],
  tools: SwapTools,
  onSent: (hash: Hex) => void,
) => {
  const from = wallet.account.address;
  const { hash, nonce } = await sendListed(tools, { address: from, chain: wallet.chain, request, metadata });
  onSent(hash);
  const outcome = await followTransaction(reader, { ...request, hash, from, nonce });
  const wasCancelled = tools.wasCancelled(hash);
  // The wallet's activity tells of one that something else has replaced.
  if (outcome.status !== 'replaced' || wasCancelled)
    await tools.removePendingTransaction(hash).catch(tools.trackError);
  return { ...outcome, wasCancelled };
};

/** Carries out a firm quote on the chain of the token that is sold. Never rejects: a failure is the state "error". */
export const executeSwap = async (quote: SuccessfulSwapQuote, intent: SwapIntent, tools: SwapTools) => {
  const { onProgress, trackEvent } = tools;
  const properties = analyticsPropertiesOf(quote);
  const confirmedAt = Date.now();
  try {
    const chain = getChainDefinition(intent.sellChainId);
    const wallet = await tools.createWalletClient(chain);
    const clients = { wallet, reader: await tools.getPublicClient({ chain }) };
    trackEvent(SharedAmpEvent.SwapWalletTransaction, properties);

    const plan = planSwap(quote);
    const [{ approvals, permit, swap }] = await Promise.all([
      verify(clients, quote, plan, intent).catch(asRefusal),
      checkPrice(clients.reader, intent.fees),
    ]);
    const send = (request: OwnTransaction, type: 'approve' | 'swap') =>
      sendAndFollow(clients, { ...request, ...intent.fees }, { type, quote }, tools, hash =>
        onProgress(type === 'swap' ? { swapTxHash: hash } : { approvalTxHash: hash }),
      );
    for (const approval of approvals) {
      const { status, wasCancelled } = await send(approval, 'approve');
      // Whoever cancels it too late doesn't want the swap either.
      if (status !== 'succeeded' || wasCancelled) {
        onProgress({ swapState: 'approval-reverted' });
        return;
      }
      // Blocks may take more by now.
      await checkPrice(clients.reader, intent.fees);
    }
    const data = permit ? appendSignature(swap.data, await wallet.signTypedData(permit)) : swap.data;
    const complete = { ...swap, data };
    const gas = gasLimitOf(quote);
    // A node that lags behind the approvals would say that the swap fails.
    const request =
      swap.gas || approvals.length
        ? { ...complete, gas }
        : await limitGas(clients.reader, wallet.account.address, complete, gas);

    refuseIfOld(confirmedAt);
    const { status, minedHash } = await send(request, 'swap');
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
    const refusal = cause instanceof QuoteRefusedError ? cause.refusal : whyHeldUp(cause);
    if (refusal) tools.onRefused(refusal);
    else onProgress({ swapState: 'error' });
    const error = cause instanceof Error ? `${cause.name}: ${cause.message}` : 'unknown';
    trackEvent(SharedAmpEvent.SwapWalletTransactionError, { ...properties, error });
    if (cause instanceof Error)
      tools.trackError(new Error(`error executing swap: ${cause.message}`), { cause });
  }
};
