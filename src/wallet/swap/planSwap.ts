import type { Hex } from 'viem';
import { decodeFunctionData } from 'viem/utils';
import type { SuccessfulSwapQuote, SwapPermit, SwapStep } from '@/api/records/SwapQuote';
import { assertHex } from '@/wallet/hex';
import type { OwnTransaction } from '@/wallet/pendingTransactions';
import type { Allowance } from './approvals';
import { allowanceAbi, permit2Address } from './contracts';

/** What the wallet does for a quote, in this order. */
export type SwapPlan = {
  /** Lets an exchange, or Permit2, move what is sold. */
  allowance?: Allowance;
  /** Its signature goes at the end of the swap's calldata. */
  permit?: Omit<SwapPermit, 'type' | 'hash'>;
  swap: OwnTransaction & { data: Hex };
};

/** Ample for a trade through several exchanges. */
const assumedGasLimit = 1_000_000n;

const unlimited = 2n ** 256n - 1n;

/** What any token needs for an approval, which can be more than the swap itself. */
const leastApprovalGas = 150_000n;

/** The most gas that the swap itself may use. */
export const gasLimitOf = ({ steps }: Pick<SuccessfulSwapQuote, 'steps'>) => {
  const [item] = steps?.at(-1)?.items ?? [];
  return (item?.type === 'transaction' && BigInt(item.data.gas || 0)) || assumedGasLimit;
};

/** The most gas that an approval may use. It is small, but some chains also charge for the length of a transaction. */
export const approvalGasLimitOf = (quote: Pick<SuccessfulSwapQuote, 'steps'>) => {
  const share = gasLimitOf(quote) / 2n;
  return share > leastApprovalGas ? share : leastApprovalGas;
};

const callOf = ({ items: [item] }: SwapStep) => {
  if (item?.type !== 'transaction') throw new Error('Unknown item type');
  const { to, data, value } = item.data;
  return { to: assertHex(to), data: assertHex(data), value: BigInt(value) };
};

const allowanceOf = (step: SwapStep): Allowance => {
  const { to, data } = callOf(step);
  const { functionName, args } = decodeFunctionData({ abi: allowanceAbi, data });
  if (functionName !== 'approve') throw new Error('Unknown item type');
  const [spender, units] = args;
  return { token: to, spender, units };
};

const permitOf = ({ items: [item] }: SwapStep) => {
  if (item?.type !== 'signature' || item.data.type !== 'permit2') throw new Error('Unknown item type');
  const { domain, types, primaryType, message } = item.data;
  return { domain, types, primaryType, message };
};

/** Throws for a quote that can't be executed to its end, so that nothing is sent or signed for it. */
export const planSwap = ({ route, steps = [], price }: SuccessfulSwapQuote): SwapPlan => {
  if (route !== '0x-permit2' && route !== 'relay') throw new Error('Unknown swap route');
  const last = steps.at(-1);
  const [first] = steps.slice(0, -1);
  if (last?.type === 'transaction' && steps.length <= 2) {
    const swap = callOf(last);
    if (!first) return { swap };
    if (route === '0x-permit2' && first.type === 'permit2') {
      const token = assertHex(price.sell.token.address);
      const allowance = { token, spender: permit2Address, units: unlimited } as const;
      return { allowance, permit: permitOf(first), swap };
    }
    if (route === 'relay' && first.type === 'transaction' && first.name === 'approve')
      return { allowance: allowanceOf(first), swap };
  }
  throw new Error('Unknown swap type');
};

/** The calldata, then the signature's length as a 32-byte integer, then the signature. */
export const appendSignature = (calldata: Hex, signature: Hex): Hex => {
  const digits = signature.slice(2);
  return `${calldata}${(digits.length / 2).toString(16).padStart(64, '0')}${digits}`;
};
