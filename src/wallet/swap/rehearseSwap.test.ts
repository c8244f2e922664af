import { encodeFunctionResult } from 'viem';
import type { ReadClient } from '@/wallet/rpc/clients';
import type { SwapIntent } from './checkQuote';
import { rehearsalAbi } from './contracts';
import { rehearseSwap } from './rehearseSwap';

const addressOf = (digit: string) => `0x${digit.repeat(40)}` as const;
const [taker, exchange, usdc, acorn, other] = [1, 2, 3, 4, 5].map(digit => addressOf(String(digit)));

/** Sells 100 units of USDC for 1000 acorns. */
const rehearse = (changes: { coin?: bigint; sold?: bigint; bought?: bigint; other?: bigint }) => {
  const { coin = 0n, sold = -100n, bought = 1000n, other: rest = 0n } = changes;
  const before = [5000n, 5000n, 5000n, 5000n];
  const after = [coin, sold, bought, rest].map(change => 5000n + change);
  const data = encodeFunctionResult({ abi: rehearsalAbi, result: [before, after] });
  const onBase = { sellChainId: 8453, buyChainId: 8453 };
  const quote = { price: { buy: { amount: '1000', minAmount: '990' } } };
  const intent = { ...onBase, taker, sellToken: usdc, sellAmount: '100', buyToken: acorn, holdings: [other] };
  return rehearseSwap(
    { call: async () => ({ data }) } as unknown as ReadClient,
    quote as Parameters<typeof rehearseSwap>[1],
    { swap: { to: exchange!, data: '0x12345678' } },
    intent as unknown as SwapIntent,
  );
};

test.each([
  ['as shown', {}, true],
  ['within the slippage', { bought: 990n }, true],
  ['of a token whose balance is rounded', { sold: -101n }, true],
  ['paid with something else', { sold: 0n }, false],
  ['that takes more', { sold: -102n }, false],
  ['that brings less', { bought: 989n }, false],
  ['that takes coins', { coin: -1n }, false],
  ['that takes another token', { other: -1n }, false],
])('a sale %s: %j', async (_, changes, expected) => {
  expect(await rehearse(changes)).toBe(expected);
});
