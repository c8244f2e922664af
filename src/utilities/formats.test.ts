/*
 * Checks small text helpers at the edges of their input.
 */
import { buildNonGroupConversationId } from './conversationIds';
import { formatCents } from './dollars';
import { generateMessageId } from './generateMessageId';
import { hostOf } from './hostOf';

// Makes the random bytes predictable: 0, 15, 30 and so on up to 225, which read `00`, `0f`, `1e`
// and finally `e1` in hex.
jest.mock('expo-crypto', () => ({
  getRandomValues: (bytes: Uint8Array) => bytes.map((_, index) => index * 15),
}));

test('both people compute the same conversation id, ordered by number', () => {
  expect(buildNonGroupConversationId({ participantZuns: [100, 9] })).toBe('9-100');
  expect(buildNonGroupConversationId({ participantZuns: [9, 100] })).toBe('9-100');
});

test('a message id keeps its leading zeros', () => {
  expect(generateMessageId()).toBe('000f1e2d3c4b5a69788796a5b4c3d2e1');
});

// Half a cent is 0.005 dollars, below the 0.0075 where dust ends; 0.75 cents is just on that limit
// and gets rounded to a cent.
test.each([
  [0, '$0.00'],
  [0.5, '< $0.01'],
  [-100, '< $0.01'],
  [0.75, '$0.01'],
  [123450, '$1,234.50'],
])('%d cents read %s', (cents, text) => expect(formatCents(cents)).toBe(text));

// What stands before the `@` in a URL is user information, not the host.
test.each([
  ['https://bank.example@evil.example/x', 'evil.example'],
  ['not a url', ''],
  ['https://', ''],
  [undefined, ''],
])('the host of %s is "%s"', (url, host) => expect(hostOf(url)).toBe(host));
