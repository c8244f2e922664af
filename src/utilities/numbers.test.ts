/*
 * Pins down how playback times, counts and percents read on screen, above all that times and
 * abbreviated counts are cut, not rounded up.
 */
import {
  formatFullPercent,
  formatNumber,
  formatShorthandNumber,
  getMinutesSecondsFromMilliseconds,
} from './numbers';

test.each([
  [-5, '0:00'],
  [999, '0:00'],
  [59_999, '0:59'],
  [754_000, '12:34'],
])('%d ms is shown as %s', (milliseconds, shown) => {
  expect(getMinutesSecondsFromMilliseconds(milliseconds)).toBe(shown);
});

// Cutting goes toward zero, so -1250 gives -1.2K, where flooring would give -1.3K.
test.each([
  [0, '0'],
  [4.19, '4.1'],
  [999, '999'],
  [1000, '1K'],
  [1234, '1.2K'],
  [999_999, '999.9K'],
  [1_000_000, '1M'],
  [2_560_000_000, '2.5B'],
  [-1250, '-1.2K'],
])('%d is abbreviated to %s', (value, shown) => {
  expect(formatShorthandNumber(value)).toBe(shown);
});

test('full numbers are grouped, fractions are whole percents', () => {
  expect(formatNumber(1234567)).toBe('1,234,567');
  expect(formatFullPercent(0.423)).toBe('42%');
});
