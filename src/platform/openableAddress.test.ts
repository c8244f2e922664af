/*
 * Checks which addresses pass the scheme lists, including spellings that a plain comparison of
 * prefixes would misjudge.
 */
import { isOpenableAddress, isReturnAddress, isWebAddress } from './openableAddress';

// `URL` lowercases the scheme, trims leading spaces and drops line breaks, so `java\nscript:` is
// judged as `javascript:`. An address without a scheme, or an empty one, doesn't parse and is
// refused.
test.each([
  ['https://example.org/a?b#c', true, true],
  ['HTTP://EXAMPLE.ORG', true, true],
  ['mailto:somebody@example.org', true, false],
  ['vellomire://user/ana', true, false],
  ['chain://eip155:1/erc721:0xab/7', false, false],
  ['javascript:alert(1)', false, false],
  [' JavaScript:alert(1)', false, false],
  ['java\nscript:alert(1)', false, false],
  ['data:text/html,x', false, false],
  ['file:///etc/passwd', false, false],
  ['intent://scan/#Intent;scheme=zxing;end', false, false],
  ['tel:112', false, false],
  ['example.org', false, false],
  ['', false, false],
])('%j may be opened: %s, as a web page: %s', (address, isOpenable, isWeb) => {
  expect([isOpenableAddress(address), isWebAddress(address)]).toEqual([isOpenable, isWeb]);
});

test('another app’s return address may have its own scheme, but none that runs code or reads local data', () => {
  const allowed = ['https://example.org/done', 'tidepool://connected'];
  const refused = [
    ' Java\nScript:alert(1)',
    'data:,x',
    'file:///a',
    'blob:a',
    'content://a',
    'intent://a',
    '/a',
  ];
  // One comparison covers both lists: a refused address that passed would be an extra entry, and
  // an allowed one that failed would be missing. `/a` fails for want of a scheme, not because of a
  // listed one.
  expect([...allowed, ...refused].filter(isReturnAddress)).toEqual(allowed);
});
