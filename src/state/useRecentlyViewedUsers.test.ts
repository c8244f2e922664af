/*
 * Checks the text edits without storage: three zuns at most, the oldest dropped first, and empty
 * parts skipped.
 */
import { addViewed, removeViewed } from './useRecentlyViewedUsers';

test.each([
  [undefined, 1, '1'],
  ['1,2,3', 4, '2,3,4'],
  ['1,2,3', 2, '1,2,3'],
  ['5,,7', 8, '5,7,8'],
])('%j after viewing %i is %j', (stored, zun, expected) => expect(addViewed(stored, zun)).toBe(expected));

test('removing a user keeps the order of the others', () => expect(removeViewed('1,2,3', 2)).toBe('1,3'));
