/*
 * Checks which values pass as one email address: surrounding spaces and capitals are tolerated,
 * while missing values, domains without a dot and lists of addresses are refused.
 */
import { isEmailValid } from './isEmailValid';

test.each([
  ['a@b.example', true],
  [' Ann.Lee+news@Mail.Example ', true],
  ['"ann lee"@mail.example', true],
  ['ann@[127.0.0.1]', true],
  ['', false],
  [undefined, false],
  ['ann', false],
  ['ann@mail', false],
  ['ann@mail.e', false],
  ['ann@mail..example', false],
  ['.ann@mail.example', false],
  ['ann lee@mail.example', false],
  ['ann@mail.example, ben@mail.example', false],
])('%j: %j', (value, isValid) => {
  expect(isEmailValid(value)).toBe(isValid);
});
