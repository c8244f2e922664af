import { displayNameError } from './displayName';

test.each([
  ['w'.repeat(32), false],
  ['é'.repeat(16), false],
  ['é'.repeat(17), true],
  ['🙂'.repeat(8), false],
  ['🙂'.repeat(9), true],
  ['Александра Иванова', true],
])('the display name "%s" is too long: %s', (name, isTooLong) =>
  expect(!!displayNameError(name)).toBe(isTooLong),
);
