/*
 * Pins how token amounts read, both cut and rounded up, at the limits of six significant digits
 * and eight decimals.
 */
import { formatTokenFloat, formatTokenQuantity } from './tokenAmounts';

// With 1234567891 and 6 decimals, four of ten digits are insignificant, so the step is 10000: cut
// gives 1234560000, rounded up 1234570000.
test.each([
  ['0', 18, '0', '0'],
  ['8200000', 6, '8.2', '8.2'],
  ['1234567891', 6, '1,234.56', '1,234.57'],
  ['999999999999999999', 18, '0.999999', '1'],
  ['12345678900000', 18, '0.00001234', '0.00001235'],
  ['1', 18, '< 0.00000001', '0.00000001'],
  ['123456789500000', 6, '123,456,789', '123,456,790'],
  ['1500', 0, '1,500', '1,500'],
])('%s units with %i decimals read %s, or %s rounded up', (quantity, decimals, cut, roundedUp) => {
  expect(formatTokenQuantity({ quantity, decimals })).toBe(cut);
  expect(formatTokenQuantity({ quantity, decimals, strategy: 'round' })).toBe(roundedUp);
});

test.each([
  [0, '0'],
  [8.2, '8.2'],
  [-1234.5678, '-1,234.56'],
  [1e-7, '0.0000001'],
  [1e-12, '< 0.00000001'],
  [12_345_000_000, '12,345,000,000'],
  [Number.NaN, '0'],
])('the number %d reads %s', (value, text) => expect(formatTokenFloat(value)).toBe(text));
