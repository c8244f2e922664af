import type { Address } from 'viem';
import { decodeFunctionResult, encodeFunctionData, isAddress } from 'viem/utils';
import type { SuccessfulSwapQuote } from '@/api/records/SwapQuote';
import { assertHex, isSameAddress } from '@/wallet/hex';
import type { OwnTransaction } from '@/wallet/pendingTransactions';
import { ZERO_ADDRESS } from '@/wallet/positions';
import type { ReadClient } from '@/wallet/rpc/clients';
import type { SwapIntent } from './checkQuote';
import { rehearsalAbi } from './contracts';
import { appendSignature, type SwapPlan } from './planSwap';
import bytecode from './rehearsal.json';

type Balances = { token: string; before: bigint; after: bigint }[];

/** In percent. A quote may allow for a worse price than it shows, but the rehearsal follows it within seconds. */
const mostSlippage = 5n;

/** The least that may arrive in the wallet on the selling chain. */
const leastBought = ({ price: { buy } }: SuccessfulSwapQuote, { sellChainId, buyChainId }: SwapIntent) => {
  if (buyChainId !== sellChainId) return 0n;
  const least = (BigInt(buy.amount) * (100n - mostSlippage)) / 100n;
  const promised = BigInt(buy.minAmount || 0);
  return promised > least ? promised : least;
};

/** Tokens that earn interest are kept in shares, so that selling an amount can take one unit more. */
const rounding = 1n;

/** Whether only what is sold leaves the wallet, and what is bought arrives. */
const isAsShown = (
  balances: Balances,
  quote: SuccessfulSwapQuote,
  { value = 0n }: Pick<OwnTransaction, 'value'>,
  intent: SwapIntent,
) => {
  const { sellToken, sellAmount, buyToken } = intent;
  return balances.every(({ token, before, after }) => {
    const isCoin = token === ZERO_ADDRESS;
    const sold = isSameAddress(token, sellToken) ? BigInt(sellAmount) + rounding : 0n;
    const paid = isCoin ? value : sold;
    const bought = isSameAddress(token, buyToken) ? leastBought(quote, intent) : 0n;
    return after - before >= bought - paid;
  });
};

const watchedTokens = ({ sellChainId, sellToken, buyChainId, buyToken, holdings }: SwapIntent) => {
  const bought = buyChainId === sellChainId ? [buyToken] : [];
  const tokens = [ZERO_ADDRESS, sellToken, ...bought, ...holdings].map(token => token.toLowerCase());
  return [...new Set(tokens)].filter((token): token is Address => isAddress(token));
};

/**
 * Runs the whole swap in one call that leaves no trace. The wallet's account is given code for it, which makes the
 * transactions one after another and stands in for the signature, so that nothing has to be signed yet.
 */
export const rehearseSwap = async (
  reader: ReadClient,
  quote: SuccessfulSwapQuote,
  { approval, permit, swap }: SwapPlan,
  intent: SwapIntent,
) => {
  const account = intent.taker as Address;
  const data = permit ? appendSignature(swap.data, `0x${'00'.repeat(65)}`) : swap.data;
  const calls = [...(approval ? [approval] : []), { ...swap, data }].map(call => ({
    to: call.to,
    value: call.value ?? 0n,
    data: call.data ?? '0x',
  }));
  const tokens = watchedTokens(intent);
  const answer = await reader.call({
    account,
    to: account,
    data: encodeFunctionData({ abi: rehearsalAbi, args: [calls, tokens] }),
    stateOverride: [{ address: account, code: assertHex(bytecode.Rehearsal) }],
  });
  const [before, after] = decodeFunctionResult({ abi: rehearsalAbi, data: answer.data ?? '0x' });
  const balances = tokens.map((token, index) => ({
    token,
    before: before[index] ?? 0n,
    after: after[index] ?? 0n,
  }));
  return isAsShown(balances, quote, swap, intent);
};
