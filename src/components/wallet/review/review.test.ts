/*
 * Checks which screen a scan or a sign-in message leads to, and how the texts of a review are
 * written. The first part feeds requests and scan results to `reviewContent`; the rest calls the
 * text helpers directly. Many cases are texts made to mislead or to flood the screen.
 */
import { hexToString, stringToHex } from 'viem';
import type { TransactionScanResult, WalletPosition } from '@/api/records/Wallet';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';
import { reviewContent } from './reviewContent';
import {
  assetLabel,
  balanceText,
  feeText,
  isValidEverywhere,
  mayBeFingerprint,
  nativeBalanceText,
  piecesOf,
  readableMessage,
  shortenDomain,
} from './texts';

const context = { domain: 'app.example' };
type Held = Pick<PendingWalletRequest, 'request' | 'context'>;
const payment: Held = { request: { method: 'eth_sendTransaction', params: [{ from: '0xa1' }] }, context };
const verdict = (type: string) => ({ validation: { type, description: 'Why' } });
/**
 * Has a good verdict as well as an error, to show that the error wins, even once the user has
 * continued.
 */
const failing = { ...verdict('BENIGN'), error: { type: 'REVERTED', message: 'No' } };
const unconfirmed = { kind: 'warning', type: 'WARNING', validationFailed: true };

// Expected objects are matched in part, so a row checks only the fields that it names. A verdict
// of an unknown type, one that is absent and a missing result all end in the same warning.
test.each<[TransactionScanResult | undefined, boolean, object]>([
  [verdict('BENIGN'), false, { kind: 'verified' }],
  [verdict('WARNING'), false, { kind: 'warning', type: 'WARNING', message: 'Why', validationFailed: false }],
  [verdict('MALICIOUS'), false, { kind: 'warning', type: 'MALICIOUS' }],
  [verdict('MALICIOUS'), true, { kind: 'verified' }],
  [verdict('SOMETHING_NEW'), false, unconfirmed],
  [{}, false, unconfirmed],
  [undefined, false, unconfirmed],
  [failing, true, { kind: 'error' }],
])('the scan %j, continued: %s', (result, isContinued, content) => {
  // Passes the very same object twice, since continuing counts only for the identical result and
  // not for an equal one.
  expect(reviewContent(payment, { result }, isContinued ? { result } : undefined)).toMatchObject(content);
});

test('going on without a verdict does not cover one that comes later', () => {
  const late = reviewContent(payment, { result: verdict('MALICIOUS') }, { result: undefined });
  expect(late).toMatchObject({ kind: 'warning', type: 'MALICIOUS' });
});

const signIn = 'wants you to sign in with your Ethereum account:\n0xA1';

// The site in front decides. Scheme, port and capitals don't make it another site, while a leading
// line break, a name before an @ or hex encoding can't hide one. The last message isn't a sign-in,
// so there is no site to compare.
test.each([
  [`app.example ${signIn}`, 'verified'],
  [`https://App.Example:8080 ${signIn}`, 'verified'],
  [`bank.example ${signIn}`, 'warning'],
  [`\nhttps://bank.example ${signIn}`, 'warning'],
  [`app.example@bank.example ${signIn}`, 'warning'],
  [stringToHex(`bank.example ${signIn}\u0000`), 'warning'],
  ['bank.example says hello', 'verified'],
])('the message %j is %s', (message, kind) => {
  const held: Held = { request: { method: 'personal_sign', params: [message, '0xa1'] }, context };
  expect(reviewContent(held, {})).toMatchObject({ kind });
  // Two missing results are equal, so an empty third argument already counts as having continued.
  expect(reviewContent(held, {}, {})).toEqual({ kind: 'verified' });
});

const positions = [
  { symbol: 'ETH', chain: 'base', quantity: { float: 0.5 } },
  { symbol: 'POL', chain: 'polygon', quantity: { float: 2 } },
] as WalletPosition[];

// The helpers run while this table is built. The long domain keeps "example.com", 11 characters,
// which leaves (32 - 11) / 2, cut to 10, for each end of the rest. In the next one the last two
// labels take 34, so nothing else is kept. A balance of 2 fits with six decimals; 351.5 would take
// ten characters, and 0.0000002 would read as zero, so both are written by the other formatter.
test.each([
  [assetLabel({ assetType: 'NATIVE' }, 137), 'POL'],
  [assetLabel({ symbol: 'FOURTEENLETTER' }, 1), 'FOURTEENLE...'],
  [assetLabel({}, 1), '??? '],
  [assetLabel({ symbol: '\u202ECDSU\n\n' }, 1), '\uFFFDCDSU '],
  [shortenDomain(`${'a'.repeat(18)}${'b'.repeat(18)}.example.com`), 'aaaaaaaaaa...bbbbbbbbbb.example.com'],
  [shortenDomain(`bank.${'x'.repeat(30)}.com`), `...${'x'.repeat(30)}.com`],
  [feeText({ estimatedFeeUsd: 2800, estimatedFeeEth: 0.9 }, 2, 1), '$2,800.00'],
  [feeText({ estimatedFeeEth: 0.9 }, 2, 1), '0.9 ETH'],
  [feeText({}, 1.5, 1), '$1.50'],
  [feeText({}, undefined, 1), 'Unknown'],
  [nativeBalanceText(positions, 137), '2.000000 POL'],
  [balanceText('351.5', 'USDC'), '351.5 USDC'],
  [balanceText(0.0000002, 'ETH'), '0.0000002 ETH'],
  [nativeBalanceText(positions, 10), 'Unknown'],
  [readableMessage('0x48690a746865c3a9'), 'Hi\ntheé'],
  [readableMessage('0x00ff10'), '0x00ff10'],
  [readableMessage('pay \u202E001'), 'pay \uFFFD001'],
  [readableMessage(`o${'\u0301'.repeat(9)}`), `o${'\u0301'.repeat(8)}\uFFFD`],
  [readableMessage(`Hello\n\nAda${'\n\u2800 \t\u200B'.repeat(500)}\r\nand pay`), 'Hello\n\nAda\n\nand pay'],
  [readableMessage(`Hello${'\u3000'.repeat(500)}and pay`), 'Hello and pay'],
])('%j reads %j', (actual, expected) => {
  expect(actual).toBe(expected);
});

// Only messages of 32 bytes can match: 64 hex digits and the 0x make the 66 that is compared. The
// first two have that length but consist of ordinary text characters, and the last is too short.
test.each([
  ['5f4dcc3b5aa765d61d8327deb882cf99', false],
  ['Sign in to Shop, code: 12345678!', false],
  ['k7#x~Q\\2[m|v^9Z&u}4<e;W*s{8@p]T%', true],
  [stringToHex('k7#x~Q\\2[m|v^9Z&u}4<e;W*s{8@p]T%'), true],
  [hexToString('0x415f42232f735f642621726d2c2412403de3bd9043021c741b5c0b560e165a76'), true],
  ['k7#x~Q', false],
])('the message %j may be the fingerprint of an order: %s', (message, expected) => {
  expect(mayBeFingerprint(message)).toBe(expected);
});

// An empty line counts for 40 of a piece's 4000, hence at most 100 lines. The emoji takes two
// units of a string's length but is cut as one character, so 3900 of them make 7800, which is why
// the limit below is 8000. Pieces cut inside a line join without a separator.
test.each([
  ['of many lines', 'a\n\n'.repeat(5000), '\n'],
  ['without a space', '👍'.repeat(5000), ''],
  ['of one paragraph', 'I agree to the terms. '.repeat(1000), ''],
])('a long text %s is shown whole, in pieces that a phone can draw', (_name, text, separator) => {
  const pieces = piecesOf(text);
  expect(pieces.join(separator)).toBe(text);
  expect(pieces.length).toBeGreaterThan(1);
  for (const piece of pieces) {
    expect(piece.length).toBeLessThanOrEqual(8000);
    expect(piece.split('\n').length).toBeLessThanOrEqual(100);
  }
});

test('amounts read alike on a phone that is set to German', () => {
  const { format } = new Intl.NumberFormat('de-DE');
  const write = jest.spyOn(Number.prototype, 'toLocaleString');
  // A call without a locale gets the German form, "1.234", so the comma expected below appears
  // only if the code names its locale. An arrow function wouldn't receive the number as `this`.
  write.mockImplementation(function (this: number, locale) {
    return locale ? new Intl.NumberFormat(locale).format(this) : format(this);
  });
  expect(balanceText(1234, 'ETH')).toBe('1,234 ETH');
  write.mockRestore();
});

// A chain can also be named in the salt: zeros ending in 89, hex for 137, count as one, while a
// salt with all 32 bytes filled does not.
test.each([
  [{ name: 'Coin' }, true],
  [{ name: 'Coin', chainId: 8453 }, false],
  [{ name: 'Coin', salt: `0x${'89'.padStart(64, '0')}` }, false],
  [{ name: 'Coin', salt: `0x${'89'.repeat(32)}` }, true],
])('typed data of the domain %j is valid on every network: %s', (domain, expected) => {
  const typedData = JSON.stringify({ domain, types: {}, primaryType: 'Permit', message: {} });
  expect(isValidEverywhere({ method: 'eth_signTypedData_v4', params: ['0xa1', typedData] })).toBe(expected);
});
