import type { Hex } from 'viem';
import { encodeFunctionData } from 'viem/utils';
import { SharedAmpEvent } from '@/analytics/events';
import type { TrackEvent } from '@/analytics/useAnalytics';
import type { SuccessfulSwapQuote, SwapAmount, SwapTokenRecord } from '@/api/records/SwapQuote';
import type { BoundWalletClient } from '@/wallet/adapter';
import { apiChainToEvmChain } from '@/wallet/chains';
import { assertHex } from '@/wallet/hex';
import type { OwnTransaction } from '@/wallet/pendingTransactions';
import { tokenAnalyticsName } from '@/wallet/positions';
import type { ReadClient } from '@/wallet/rpc/clients';
import { ETHER_DECIMALS, tokenQuantityToUsdFloat } from '@/wallet/tokenAmounts';
import { followTransaction } from '@/wallet/transactions/followTransaction';
import { unlessUnsent } from '@/wallet/transactions/inDoubt';
import type { TransactionTools } from '@/wallet/transactions/tools';
import { appendSignature, planSwap } from './planSwap';

type SwapStatus = 'pending' | 'succeeded' | 'approval-reverted' | 'swap-reverted' | 'error';

export type SwapProgress = { swapState: SwapStatus; approvalTxHash?: Hex; swapTxHash?: Hex };

export type SwapTools = Omit<TransactionTools, 'getPendingTransaction'> & {
  onProgress: (change: Partial<SwapProgress>) => void;
  invalidateHoldings: () => void;
  trackEvent: TrackEvent;
  trackError: (error: unknown, attributes?: object) => void;
};

type Clients = { wallet: BoundWalletClient; reader: ReadClient };

/** The same on every chain. */
const permit2Address = '0x000000000022D473030F116dDEE9F6B43aC78BA3';
const unlimited = 2n ** 256n - 1n;

const allowanceAbi = [
  {
    type: 'function',
    name: 'allowance',
    stateMutability: 'view',
    inputs: [{ type: 'address' }, { type: 'address' }],
    outputs: [{ type: 'uint256' }],
  },
  {
    type: 'function',
    name: 'approve',
    stateMutability: 'nonpayable',
    inputs: [{ type: 'address' }, { type: 'uint256' }],
    outputs: [{ type: 'bool' }],
  },
] as const;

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

/** The transaction that lets Permit2 move the token, unless its allowance covers the amount. */
const permit2Approval = async ({ wallet, reader }: Clients, { token, amount = '0' }: SwapAmount) => {
  const to = assertHex(token.address);
  const owner = wallet.account.address;
  const allowance = await reader.readContract({
    address: to,
    abi: allowanceAbi,
    functionName: 'allowance',
    args: [owner, permit2Address],
  });
  if (BigInt(amount) <= allowance) return undefined;
  const data = encodeFunctionData({
    abi: allowanceAbi,
    functionName: 'approve',
    args: [permit2Address, unlimited],
  });
  // Simulated first: an approval that reverts would still cost its fee.
  await reader.call({ account: owner, to, data });
  return { to, data };
};

const approve = async ({ wallet, reader }: Clients, approval: OwnTransaction, { onProgress }: SwapTools) => {
  const { hash, nonce } = await unlessUnsent(wallet.sendTransaction(approval));
  onProgress({ approvalTxHash: hash });
  const { status } = await followTransaction(reader, {
    ...approval,
    hash,
    nonce,
    from: wallet.account.address,
  });
  return status === 'succeeded';
};

/** From the hash on the swap counts as sent: failed bookkeeping is only reported. */
const sendAndFollow = async (
  { wallet, reader }: Clients,
  request: OwnTransaction,
  quote: SuccessfulSwapQuote,
  tools: SwapTools,
) => {
  const from = wallet.account.address;
  const { hash, nonce } = await unlessUnsent(wallet.sendTransaction(request));
  tools.onProgress({ swapTxHash: hash });
  const record = await tools
    .addPendingTransaction({
      address: from,
      chain: wallet.chain,
      txHash: hash,
      nonce,
      request,
      metadata: { type: 'swap', quote },
    })
    .catch(tools.trackError);
  const outcome = await followTransaction(reader, { ...request, hash, from, nonce: record?.nonce });
  await tools.removePendingTransaction(hash).catch(tools.trackError);
  tools.invalidateHoldings();
  return outcome;
};

/** Carries out a firm quote on the chain of the token that is sold. Never rejects: a failure is the state "error". */
export const executeSwap = async (quote: SuccessfulSwapQuote, tools: SwapTools) => {
  const { onProgress, trackEvent } = tools;
  const properties = analyticsPropertiesOf(quote);
  try {
    const { sell } = quote.price;
    const chain = apiChainToEvmChain(sell.token.chain);
    const wallet = await tools.createWalletClient(chain);
    const clients = { wallet, reader: await tools.getPublicClient({ chain }) };
    trackEvent(SharedAmpEvent.SwapWalletTransaction, properties);

    const { permit, swap, ...plan } = planSwap(quote);
    const approval = permit ? await permit2Approval(clients, sell) : plan.approval;
    if (approval && !(await approve(clients, approval, tools))) {
      onProgress({ swapState: 'approval-reverted' });
      return;
    }
    const data = permit ? appendSignature(swap.data, await wallet.signTypedData(permit)) : swap.data;

    const { status, minedHash } = await sendAndFollow(clients, { ...swap, data }, quote, tools);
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
    onProgress({ swapState: 'error' });
    const error = cause instanceof Error ? `${cause.name}: ${cause.message}` : 'unknown';
    trackEvent(SharedAmpEvent.SwapWalletTransactionError, { ...properties, error });
    if (cause instanceof Error)
      tools.trackError(new Error(`error executing swap: ${cause.message}`), { cause });
  }
};
