import { bytesToHex, randomBytes } from '@noble/hashes/utils';
import type { Address, Hex, StateOverride } from 'viem';
import { decodeFunctionResult, encodeFunctionData, pad, size } from 'viem/utils';
import type { SuccessfulSwapQuote } from '@/api/records/SwapQuote';
import { assertHex, isSameAddress } from '@/wallet/hex';
import type { OwnTransaction } from '@/wallet/pendingTransactions';
import { ZERO_ADDRESS } from '@/wallet/positions';
import type { ReadClient } from '@/wallet/rpc/clients';
import { transferData } from '@/wallet/transactions/buildSend';
import type { SwapIntent } from './checkQuote';
import { allowanceAbi, distinctAddresses, permit2Address, rehearsalAbi } from './contracts';
import { appendSignature, type SwapPlan } from './planSwap';
import bytecode from './rehearsal.json';
import { hasSideLosses } from './sideLosses';

type Balances = { token: string; before: bigint; after: bigint }[];
type Call = { to: Address; value: bigint; data: Hex };

/** In percent. A quote may allow for a worse price than it shows, but the rehearsal follows it within seconds. */
const mostSlippage = 5n;

const lessSlippage = (amount: string) => (BigInt(amount) * (100n - mostSlippage)) / 100n;

const deliversHere = ({ sellChainId, buyChainId }: SwapIntent) => buyChainId === sellChainId;

/** The least that may arrive in the wallet on the selling chain. */
const leastBought = ({ price: { buy } }: SuccessfulSwapQuote, intent: SwapIntent) => {
  if (!deliversHere(intent)) return 0n;
  const least = lessSlippage(buy.amount);
  const promised = BigInt(buy.minAmount || 0);
  return promised > least ? promised : least;
};

/** Tokens that earn interest are kept in shares, so that selling an amount can take one unit more. */
const rounding = 1n;

/** Whether what is sold leaves the wallet, nothing else does, and what is bought arrives. */
const isAsShown = (balances: Balances, quote: SuccessfulSwapQuote, intent: SwapIntent) =>
  balances.every(({ token, before, after }) => {
    // If it stayed, something else of theirs would pay. Some tokens hand a part of each transfer back to all holders.
    if (isSameAddress(token, intent.sellToken))
      return (
        before - after <= BigInt(intent.sellAmount) + rounding &&
        before - after >= lessSlippage(intent.sellAmount)
      );
    return after - before >= (isSameAddress(token, intent.buyToken) ? leastBought(quote, intent) : 0n);
  });

/** Some tokens take a fee from whoever has just bought them. */
const mostSpent = (
  { price: { buy } }: SuccessfulSwapQuote,
  { sellToken, sellAmount, ...intent }: SwapIntent,
) => ({
  [intent.buyToken.toLowerCase()]: BigInt(buy.amount) - lessSlippage(buy.amount),
  [sellToken.toLowerCase()]: BigInt(sellAmount) + rounding,
});

const watchedTokens = (intent: SwapIntent) => {
  const bought = deliversHere(intent) ? [intent.buyToken] : [];
  return distinctAddresses([ZERO_ADDRESS, intent.sellToken, ...bought, ...intent.holdings]);
};

/** In bytes. */
const leastExchangeSize = 1000;

/**
 * Contracts that belong to one person are mostly small proxies, and may have their owner noted elsewhere; others have it
 * fixed in their code. No exchange is that small, or names one of its takers.
 */
const canBeExchange = (code: Hex, taker: string) =>
  size(code) >= leastExchangeSize && !code.toLowerCase().includes(taker.slice(2).toLowerCase());

const callOf = ({ to, value = 0n, data = '0x' }: OwnTransaction): Call => ({ to, value, data });

const runOf = (calls: Call[], tokens: Address[] = []) =>
  encodeFunctionData({ abi: rehearsalAbi, functionName: 'run', args: [calls, tokens] });

/** Has the wallet take back what it allowed earlier, beyond what the swap needs. */
const limitsOf = (tokens: Address[], { swap, permit }: SwapPlan, intent: SwapIntent): Call[] => {
  const limit = (spender: Address, amount: bigint) => ({
    to: intent.taker as Address,
    value: 0n,
    data: encodeFunctionData({
      abi: rehearsalAbi,
      functionName: 'limitAllowances',
      args: [tokens, spender, intent.sellToken as Address, amount],
    }),
  });
  const amount = BigInt(intent.sellAmount) + rounding;
  return [limit(swap.to, permit ? 0n : amount), limit(permit2Address, permit ? amount : 0n)];
};

/** Has a new account, which is given only what is sold, make the swap. */
const callsOfStranger = (
  stranger: Address,
  swap: Call,
  { permit }: SwapPlan,
  intent: SwapIntent,
): [payment: Call, swap: Call] => {
  const sellToken = intent.sellToken as Address;
  const amount = BigInt(intent.sellAmount);
  const call = (to: Address, data: Hex, value = 0n): Call => ({ to, data, value });
  if (sellToken === ZERO_ADDRESS) return [call(stranger, '0x', swap.value), call(stranger, runOf([swap]))];
  const args = [permit ? permit2Address : swap.to, amount] as const;
  const approval = encodeFunctionData({ abi: allowanceAbi, functionName: 'approve', args });
  return [
    call(sellToken, transferData(stranger, amount)),
    call(stranger, runOf([call(sellToken, approval), swap])),
  ];
};

/**
 * Runs the whole swap in one call that leaves no trace. The wallet's account is given code for it, which makes the
 * transactions one after another and stands in for the signature, so that nothing has to be signed yet.
 *
 * Balances don't tell everything: a call in the person's name could also empty a vault or an account that only they may
 * use. An exchange serves anybody, so the swap must work for a stranger too. Some market makers trade with one person
 * only, but keep no records, and some tokens reach the stranger less a fee: then it must work with the exchange's storage
 * wiped.
 */
export const rehearseSwap = async (
  reader: ReadClient,
  quote: SuccessfulSwapQuote,
  plan: SwapPlan & { approvals: OwnTransaction[] },
  intent: SwapIntent,
) => {
  const account = intent.taker as Address;
  const code = assertHex(bytecode.Rehearsal);
  const { approvals, permit, swap: planned } = plan;
  const data = permit ? appendSignature(planned.data, `0x${'00'.repeat(65)}`) : planned.data;
  const swap = callOf({ ...planned, data });
  const tokens = watchedTokens(intent);

  const run = async (calls: Call[], override: StateOverride = []) => {
    const { data: answer = '0x' } = await reader.call({
      account,
      to: account,
      data: runOf(calls, tokens),
      stateOverride: [{ address: account, code }, ...override],
    });
    const [before, after] = decodeFunctionResult({ abi: rehearsalAbi, functionName: 'run', data: answer });
    return tokens.map((token, index) => ({ token, before: before[index] ?? 0n, after: after[index] ?? 0n }));
  };

  const approvalCalls = approvals.map(callOf);
  const limitedCalls = [...approvalCalls, ...limitsOf(tokens, plan, intent), swap];
  const isShown = async (override?: StateOverride) =>
    isAsShown(await run(limitedCalls, override), quote, intent);

  // Nobody can have prepared anything for an address that is new each time.
  const stranger: Address = `0x${bytesToHex(randomBytes(20))}`;
  const strangersCalls = callsOfStranger(stranger, swap, plan, intent);
  const worksForStranger = () => run(strangersCalls, [{ address: stranger, code }]).then(() => true);
  const emptySlot = pad('0x0');
  const worksWithoutRecords = async () => {
    const [exchangeCode = '0x', isShownAgain] = await Promise.all([
      reader.getCode({ address: swap.to }),
      isShown([{ address: swap.to, state: [{ slot: emptySlot, value: emptySlot }] }]),
    ]);
    return isShownAgain && canBeExchange(exchangeCode, account);
  };

  const [payment] = strangersCalls;
  const returned = transferData(account, BigInt(intent.sellAmount));
  const repayment = callOf({ to: intent.sellToken as Address, data: returned });
  const repaymentCalls = [payment, callOf({ to: stranger, data: runOf([repayment]) })];
  const isPaidInFull = () =>
    run(repaymentCalls, [{ address: stranger, code }]).then(
      () => true,
      () => false,
    );

  const isOpenToAll = worksForStranger().catch(async error => {
    // On the way to another chain, nothing has to arrive, so a call that works for this person only could do anything.
    if (!deliversHere(intent) && (await isPaidInFull())) throw error;
    return worksWithoutRecords();
  });
  const sideLosses = hasSideLosses(reader, {
    account,
    stranger,
    exchange: swap.to,
    code,
    rehearsal: runOf([...approvalCalls, swap]),
    strangersRehearsal: runOf(strangersCalls),
    payment,
    repayment: runOf(repaymentCalls),
    limits: mostSpent(quote, intent),
  });
  const [isFair, isExchange, isTheft] = await Promise.all([isShown(), isOpenToAll, sideLosses]);
  return isFair && isExchange && !isTheft;
};
