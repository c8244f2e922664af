/*
 * Tests the data saver decision: a slow connection saves data in both conditional modes, whereas
 * cellular alone does so only in `cellular_only`.
 */
import { savesData } from './DataSaver';

test.each([
  ['always_on', 'GOOD_CONNECTION', 'wifi', true],
  ['cellular_only', 'GOOD_CONNECTION', 'cellular', true],
  ['cellular_only', 'GOOD_CONNECTION', 'wifi', false],
  ['cellular_only', 'SLOW_CONNECTION', 'wifi', true],
  ['slow_connection_only', 'GOOD_CONNECTION', 'cellular', false],
  ['slow_connection_only', 'SLOW_CONNECTION', 'cellular', true],
] as const)('mode %s with %s over %s saves data: %s', (mode, status, type, saves) => {
  expect(savesData(mode, status, type)).toBe(saves);
});
