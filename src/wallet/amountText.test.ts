/*
 * Checks the amount text helpers in both directions: key presses folded into a text, and texts
 * turned into a grouped display, into a quantity of the smallest unit, and back.
 */
import {
  amountTextToQuantity,
  formatNumPadValue,
  type NumPadKey,
  nextAmountText,
  quantityToAmountText,
} from './amountText';

test.each<[keys: string, maxDecimals: number | undefined, text: string]>([
  ['0 0 5', undefined, '5'],
  ['. . 5', undefined, '0.5'],
  ['1 . 2 3 4', 2, '1.23'],
  ['1 . 2 3 del 4', 2, '1.24'],
  ['del', 2, ''],
])('the keys %s with %s decimals give "%s"', (keys, maxDecimals, text) => {
  // An ignored key gives undefined, so the text typed so far stays: in "1 . 2 3 4" with two
  // decimals the 4 changes nothing.
  const type = (typed: string, key: string) => nextAmountText(typed, key as NumPadKey, maxDecimals) ?? typed;
  expect(keys.split(' ').reduce(type, '')).toBe(text);
});

test.each([
  ['', '0', 0n],
  ['.', '0.', 0n],
  ['1234.50', '1,234.50', 1_234_500_000n],
  ['0.0000009', '0.0000009', 0n],
  ['9007199254740993.', '9,007,199,254,740,993.', 9_007_199_254_740_993_000_000n],
])('"%s" shows as %s', (text, shown, quantity) => {
  expect([formatNumPadValue(text), amountTextToQuantity(text, 6)]).toEqual([shown, quantity]);
});

test('a quantity is written in full', () => {
  expect([
    quantityToAmountText(8_200_000n, 6),
    quantityToAmountText(1n, 9),
    quantityToAmountText(100n, 0),
  ]).toEqual(['8.2', '0.000000001', '100']);
});
