/*
 * Checks the swap form's rules as plain functions, without rendering anything: shares and amounts,
 * the reducer's actions, the catalogue filter, funds errors and the figures on the review. The
 * fixtures come in two shapes, catalogue records (eth, usdc) and wallet holdings of the same
 * tokens (ether, dollars), which differ on purpose in address and letter case. Amounts are strings
 * in the token's smallest unit, so 8200000 of a token with six decimals is 8.2.
 */
import type { SuccessfulSwapQuote, SwapTokenRecord } from '@/api/records/SwapQuote';
import type { WalletPosition } from '@/api/records/Wallet';
import { ZERO_ADDRESS } from '@/wallet/positions';
import {
  exceedsBalance,
  formatError,
  isSameShare,
  shareOfBalance,
  swapErrorOf,
  swapParametersOf,
} from './formRules';
import { feesText, formatFees, swapFigures } from './swapFigures';
import { initialSwapState, swapReducer } from './swapState';
import { withoutSellToken } from './tokens';

const onBase = { chain: 'base', chainId: 8453 };
/**
 * Has no decimals, as ether below; the expected texts rest on 18 being assumed.
 */
const eth: SwapTokenRecord = { ...onBase, address: ZERO_ADDRESS, symbol: 'ETH', price: 2000 };
const usdc: SwapTokenRecord = { ...onBase, address: '0xAbC', symbol: 'USDC', decimals: 6, price: 1 };

/**
 * Turns a token into a holding, with the float derived from the integer: '8200000' at six decimals
 * gives 8.2.
 */
const held = (token: Omit<WalletPosition, 'id' | 'quantity'>, int: string): WalletPosition => ({
  ...token,
  id: `${token.chain}:${token.symbol}`,
  quantity: { int, float: Number(int) / 10 ** (token.decimals ?? 18) },
});
/**
 * A holding calls the native coin 'native' where the catalogue uses ZERO_ADDRESS, so tests that
 * match the two cover that translation.
 */
const ether = held({ chain: 'base', address: 'native', symbol: 'eth' }, '1234567890000000000');
const dollars = held({ ...usdc, address: '0xabc' }, '8200000');

/**
 * Sells 1.5 USDC for no ETH unless the case overrides a part; fees are absent by default.
 */
const quoteOf = (price: Partial<SuccessfulSwapQuote['price']>): SuccessfulSwapQuote => ({
  success: true,
  route: 'relay',
  price: { sell: { token: usdc, amount: '1500000' }, buy: { token: eth, amount: '0' }, ...price },
});

// Shares are cut, not rounded. 1234567890000000000 loses what lies below 10^12 and becomes
// 1.234567, 999999999999 is below that step and becomes 0, and half of 7 indivisible units is 3.
test.each([
  [dollars, 100, '8.2'],
  [dollars, 75, '6.15'],
  [ether, 100, '1.234567'],
  [held(eth, '999999999999'), 100, '0'],
  [held({ ...eth, decimals: 0 }, '7'), 50, '3'],
])('a share of a balance is exact and never more than is held (%#)', (position, percent, text) => {
  expect(shareOfBalance(position, percent)).toBe(text);
});

test('the same share counts as the same sale, also once the earlier one has left the balance', () => {
  // The ratios to 62500000 are 1, 0.75, 0.7488, 0.48 and 0. The third is within 0.005 of 0.75;
  // 0.48 misses 0.5 by 0.02.
  const amounts = ['62500000', '46875000', '46800000', '30000000', '0'];
  expect(amounts.map(amount => isSameShare('62500000', amount))).toEqual([true, true, true, false, false]);
});

// The balance is 8200000 units. Selling exactly that much is allowed, one unit more isn't, and
// digits past the sixth decimal are dropped before the comparison, so 8.20000099 still fits.
test.each([
  ['', '0', false],
  ['.', '0', false],
  ['8.2', '8200000', false],
  ['8.200001', '8200001', true],
  ['8.20000099', '8200000', false],
])('"%s" sells %s units', (sellAmount, units, isTooMuch) => {
  const choice = { sell: dollars, buy: eth, sellAmount };
  expect(swapParametersOf(choice, '0x1').sellAmount).toBe(units);
  expect(exceedsBalance(choice)).toBe(isTooMuch);
});

test('reversing finds the holding, or stands in an empty one, and survives an unknown chain', () => {
  // Starts by selling ether, although dollars come first in the list; the reversed state below
  // shows it as the bought native coin.
  const start = { ...initialSwapState([dollars, ether]), buy: usdc, sellAmount: '1' };
  const reversed = swapReducer(start, { type: 'Reverse' });
  expect(reversed).toMatchObject({
    sell: dollars,
    buy: { address: ZERO_ADDRESS, chainId: 8453 },
    sellAmount: '',
  });
  // toBe asks for the very holding from the list, not a copy with the same fields.
  expect(swapReducer(reversed, { type: 'Reverse' }).sell).toBe(ether);
  // No USDC is held on Optimism, so the sold side becomes a position with a quantity of 0.
  expect(
    swapReducer({ ...start, buy: { ...usdc, chain: 'optimism' } }, { type: 'Reverse' }).sell?.quantity.int,
  ).toBe('0');

  // The chain 'elsewhere' resolves to no id, so its token can't become the bought one. The reducer
  // then returns the same state object.
  const stranded = { ...initialSwapState([held({ chain: 'elsewhere' }, '1')]), buy: usdc };
  expect(swapReducer(stranded, { type: 'Reverse' })).toBe(stranded);
  expect(swapParametersOf(stranded, '0x1').sellChainId).toBeUndefined();
});

test('refreshed positions update the chosen token without choosing another', () => {
  const refresh = (from: WalletPosition[], positions: WalletPosition[]) =>
    swapReducer(initialSwapState(from), { type: 'SetPositions', positions }).sell;
  // The chosen USDC is matched although its address now differs in case, and ether at the head of
  // the list doesn't take its place.
  expect(refresh([dollars], [ether, held(usdc, '5')])).toMatchObject({
    symbol: 'USDC',
    quantity: { int: '5' },
  });
  // A chosen token that is gone from the wallet stays chosen, with nothing left to sell.
  expect(refresh([dollars], [ether])).toMatchObject({ symbol: 'USDC', quantity: { int: '0' } });
  // With no earlier choice the refresh may pick one, and again takes ether over the first entry.
  expect(refresh([], [dollars, ether])).toBe(ether);
});

test('the catalogue leaves out the token that is sold, on its own chain only', () => {
  const elsewhere = { ...eth, chain: 'optimism', chainId: 10 };
  // On Base, the entry with the same symbol at another address is left out as well, while the one
  // on Optimism stays.
  expect(withoutSellToken([eth, { ...eth, address: '0x1' }, elsewhere, usdc], ether)).toEqual([
    elsewhere,
    usdc,
  ]);
  expect(withoutSellToken([eth, usdc], dollars)).toEqual([eth]);
});

const fees = { gas: { token: eth, amount: '1000' } };
// The balance uses six decimals here. A fee of 1000 against 400 lacks 600 units, or 0.0006;
// selling 5000 of the native coin as well needs 6000, so 5000 falls short by 0.001. An exact match
// passes, and an empty balance fails even without a known fee, with no amount named.
test.each([
  [{ fees }, 1000n, undefined],
  [{ fees }, 400n, 'You need 0.0006 more ETH to swap'],
  [{ fees, sell: { token: eth, amount: '5000' } }, 5000n, 'You need 0.001 more ETH to swap'],
  [{}, 0n, 'You need more ETH to swap'],
])('the native balance must cover the fee and a native amount (%#)', (price, value, text) => {
  const balance = { value, decimals: 6, symbol: 'ETH' };
  const error = swapErrorOf({ answer: quoteOf(price), balance, hasFailed: false });
  expect(error && formatError(error)).toBe(text);
});

// 1234.5678 keeps five digits and becomes 1234.6. 123456.7 has six digits before the point, so all
// six are kept and it rounds to 123457.
test.each([
  ['1234567800', '1234.6'],
  ['123456700000', '123457'],
])('the review shows all of what is sold, and what is bought rounded (%#)', (amount, buyAmount) => {
  const quote = quoteOf({
    sell: { token: usdc, amount: '123456789123' },
    buy: { token: usdc, amount },
  });
  expect(swapFigures(quote)).toMatchObject({ sellAmount: '123456.789123', buyAmount });
});

test('the review’s figures skip what has no price', () => {
  const unpriced = { ...usdc, price: undefined };
  const quote = quoteOf({
    buy: { token: unpriced, amount: '200000000', minAmount: '199000000' },
    fees: {
      app: { token: usdc, amount: '250000' },
      service: { token: unpriced, amount: '9' },
      relayGas: { token: eth, amount: '1000000000000000' },
    },
  });
  // The fees are 0.25 for the app plus 0.001 ETH at 2000 dollars; the unpriced service fee adds
  // nothing. Slippage needs no price: from 200 down to 199 is 0.5 percent.
  expect(swapFigures(quote)).toEqual({
    sellAmount: '1.5',
    sellValue: 1.5,
    buyAmount: '200',
    buyValue: 0,
    slippagePct: 0.5,
    fees: 2.25,
  });
  // Nothing is expected from this purchase, so a percentage of it can't be computed and is left
  // undefined rather than infinite.
  expect(swapFigures(quoteOf({ buy: { token: eth, amount: '0', minAmount: '1' } }))).toMatchObject({
    slippagePct: undefined,
    fees: undefined,
  });
  expect([0.009, 12.3456].map(formatFees)).toEqual(['< $0.01', '$12.35']);
});

// The negative app fee of -0.0001 ETH is worth -0.20 dollars and is left out, so the gas still
// shows as $2.00. Without a price for the gas token, the text falls back to the amount in coins.
test.each([
  [
    'the sum in dollars',
    { app: { token: usdc, amount: '500000' }, gas: { token: eth, amount: '1000000000000000' } },
    '$2.50',
  ],
  [
    'no fee less for a negative one',
    { app: { token: eth, amount: '-100000000000000' }, gas: { token: eth, amount: '1000000000000000' } },
    '$2.00',
  ],
  [
    'gas without a price in coins',
    { gas: { token: { ...eth, price: undefined }, amount: '1000000000000000' } },
    '0.001 ETH',
  ],
])('the fees are %s', (_, given, text) => {
  expect(feesText(quoteOf({ fees: given }))).toBe(text);
});
