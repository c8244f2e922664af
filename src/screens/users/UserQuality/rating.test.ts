/*
 * Pins down the rating rules: typed badness is parsed leniently but kept within 0 to 100, and
 * harmful needs a reason that isn't blank.
 */
import { canSaveQuality, nextBadness } from './rating';

test.each([
  ['', 0],
  ['7x', 7],
  ['100', 100],
  ['101', 40],
  ['-1', 40],
  ['x', 40],
])('typing %j over a badness of 40 gives %i', (text, badness) => expect(nextBadness(40, text)).toBe(badness));

test.each([
  [undefined, 'why', false],
  ['unranked', 'why', false],
  ['harmful', '  ', false],
  ['harmful', 'why', true],
  ['good', '', true],
] as const)('%s with the reason %j can be saved: %s', (quality, reason, expected) =>
  expect(canSaveQuality(quality, reason)).toBe(expected),
);
