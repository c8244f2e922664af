/*
 * Checks how typed text becomes an amount, what the form then shows for a given balance, and how a
 * zun is written as bytes.
 */
import { payForm, readAmount } from './payForm';
import { zunSuffix } from './usdc';

// '1.234' could be grouped, but a point counts as decimal, so the third decimal is cut. '0,125'
// can't be a group, as those never start with 0, and its comma leaves it unread.
test.each([
  ['', ''],
  ['12,', '12.'],
  ['12,50', '12.50'],
  ['$ 1,250', '1250'],
  ['1,250.00 USDC', '1250.00'],
  ['1.234,56', '1234.56'],
  ['1.234.567', '1234567'],
  ['1 250,5 €', '1250.5'],
  ['1.234', '1.23'],
  ['1.2.3', '1.2'],
  ['1..2', '1.'],
  ['-$1e3', '13'],
  ['0,125', undefined],
  ['1,23,456', undefined],
])('%s is read as %s', (typed, text) => expect(readAmount(typed, '.')).toBe(text));

test('where a comma is the decimal mark, "1,250" could be a little more than one', () => {
  expect(readAmount('1,250', ',')).toBeUndefined();
  expect(readAmount('1,250.00', ',')).toBe('1250.00');
});

// A lone '.' is text, so the title is 'Confirm', but its 0 units can't be paid.
test.each([
  ['', 0n, 'Enter amount', false],
  ['.', 0n, 'Confirm', false],
  ['0', 0n, 'Confirm', false],
  ['.07', 70_000n, 'Confirm', true],
  ['2.01', 2_010_000n, 'Confirm', true],
  ['4.03', 4_030_000n, 'Confirm', true],
  ['4.04', 4_040_000n, 'Insufficient funds', false],
])('with 4.03 dollars, "%s" is %s units and reads "%s"', (text, units, title, canPay) =>
  expect(payForm(text, 4_030_000n)).toMatchObject({ units, title, canPay }),
);

// 1,234,569,999 units divided by 10,000 per cent gives 123,456 whole cents; the rest is cut.
test('the balance is never rounded up, and an unknown one blocks nothing', () => {
  expect(payForm('1234.57', 1_234_569_999n).shortfall).toBe('You only have 1,234.56 USDC in your wallet.');
  expect(payForm('5', undefined).canPay).toBe(true);
});

test('a zun becomes whole bytes', () =>
  expect([3, 255, 1234].map(zunSuffix)).toEqual(['0x03', '0xff', '0x04d2']));
