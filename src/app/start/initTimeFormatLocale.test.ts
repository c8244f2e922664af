import dayjs from 'dayjs';
import { initTimeFormatLocale } from './initTimeFormatLocale';

initTimeFormatLocale();

it.each([
  [-30, 'second', 'just now', 'now'],
  [-5, 'minute', '5m', '5m'],
  [-3, 'hour', '3h', '3h'],
  [1, 'day', 'in 1d', '1d'],
  [61, 'day', 'in 2mth', '2mth'],
  [-3, 'year', '3y', '3y'],
] as const)('formats %d %s', (amount, unit, wrapped, bare) => {
  const time = dayjs().add(amount, unit);
  expect([time.fromNow(), time.fromNow(true)]).toEqual([wrapped, bare]);
});

it.each([
  [-10, '02/05/2026'],
  [-3, 'Last Thursday'],
  [-1, 'Yesterday'],
  [0, 'Today'],
  [1, 'Tomorrow'],
  [3, 'Next Wednesday'],
])('names the day %d days away', (days, expected) => {
  const sunday = dayjs('2026-02-15T12:00:00');
  expect(sunday.add(days, 'day').calendar(sunday)).toBe(expected);
});
