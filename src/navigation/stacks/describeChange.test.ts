/*
 * Checks which changes of a stack's screens count as opening, closing or neither.
 */
import { describeChange } from './describeChange';

test.each([
  ['the first screens', '', 'ab', undefined],
  ['other options of a screen', 'ab', 'ab', undefined],
  ['a push', 'a', 'ab', 'opened'],
  ['two pushes at once', 'a', 'abc', 'opened'],
  ['a pop', 'abc', 'ab', 'closed'],
  ['a pop to the top', 'abc', 'a', 'closed'],
  ['a replaced screen', 'ab', 'ac', undefined],
  ['a screen removed below the last', 'abc', 'ac', undefined],
  ['another order', 'ab', 'ba', undefined],
])('%s', (_, before, after, change) => {
  // Each letter is the key of one screen, last on top; '' gives an empty stack.
  expect(describeChange([...before], [...after])).toBe(change);
});
