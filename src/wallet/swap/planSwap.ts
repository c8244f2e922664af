import type { Hex } from 'viem';
import type { SuccessfulSwapQuote, SwapPermit, SwapStep } from '@/api/records/SwapQuote';
import { assertHex } from '@/wallet/hex';
import type { OwnTransaction } from '@/wallet/pendingTransactions';

/** What the wallet does for a quote, in this order. */
export type SwapPlan = {
  /** An allowance transaction that the quote brings along. */
  approval?: OwnTransaction;
  /** Needs an allowance for Permit2. Its signature goes at the end of the swap's calldata. */
  permit?: Omit<SwapPermit, 'type' | 'hash'>;
  swap: OwnTransaction & { data: Hex };
};

/** Leaves the price of gas to the wallet: a quote could offer any. */
const transactionOf = ({ items: [item] }: SwapStep) => {
  if (item?.type !== 'transaction') throw new Error('Unknown item type');
  const { to, data, value, gas } = item.data;
  return {
    to: assertHex(to),
    data: assertHex(data),
    value: BigInt(value),
    // With a limit of zero, a wallet may choose one itself.
    gas: BigInt(gas || 0) || undefined,
  };
};

/** Ample for a trade through several exchanges. */
const assumedGasLimit = 1_000_000n;

/** What any token needs for two approvals, which can be more than the swap itself. */
const leastApprovalGas = 150_000n;

const swapCallOf = (quote: Pick<SuccessfulSwapQuote, 'steps'> | undefined) => {
  const [item] = quote?.steps?.at(-1)?.items ?? [];
  return item?.type === 'transaction' ? item.data : undefined;
};

/** The most gas that the swap itself may use. */
export const gasLimitOf = (quote: Pick<SuccessfulSwapQuote, 'steps'> | undefined) =>
  BigInt(swapCallOf(quote)?.gas || 0) || assumedGasLimit;

/**
 * The most gas that the approvals before a swap may use together. They are small, but some chains also charge for the
 * length of a transaction.
 */
export const approvalGasLimitOf = (quote: Pick<SuccessfulSwapQuote, 'steps'> | undefined) => {
  const share = gasLimitOf(quote) / 2n;
  return share > leastApprovalGas ? share : leastApprovalGas;
};

/** The most gas that a swap and the approvals it needs can use. Permit2 may have its approval already. */
export const highestGasOf = (quote: Pick<SuccessfulSwapQuote, 'steps'>, isPermit2Approved: boolean) => {
  const [first, second] = quote.steps ?? [];
  const needsApproval = second && !(first?.type === 'permit2' && isPermit2Approved);
  return gasLimitOf(quote) + (needsApproval ? approvalGasLimitOf(quote) : 0n);
};

const permitOf = ({ items: [item] }: SwapStep) => {
  if (item?.type !== 'signature' || item.data.type !== 'permit2') throw new Error('Unknown item type');
  const { domain, types, primaryType, message } = item.data;
  return { domain, types, primaryType, message };
};

/** Throws for a quote that can't be executed to its end, so that nothing is sent or signed for it. */
export const planSwap = ({ route, steps = [] }: SuccessfulSwapQuote): SwapPlan => {
  if (route !== '0x-permit2' && route !== 'relay') throw new Error('Unknown swap route');
  const last = steps.at(-1);
  const [first] = steps.slice(0, -1);
  if (last?.type === 'transaction' && steps.length <= 2) {
    if (!first) return { swap: transactionOf(last) };
    if (route === '0x-permit2' && first.type === 'permit2')
      return { permit: permitOf(first), swap: transactionOf(last) };
    if (route === 'relay' && first.type === 'transaction' && first.name === 'approve')
      return { approval: transactionOf(first), swap: transactionOf(last) };
  }
  throw new Error('Unknown swap type');
};

/** The calldata, then the signature's length as a 32-byte integer, then the signature. */
export const appendSignature = (calldata: Hex, signature: Hex): Hex => {
  const digits = signature.slice(2);
  return `${calldata}${(digits.length / 2).toString(16).padStart(64, '0')}${digits}`;
};
