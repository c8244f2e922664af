/*
 * Checks the rules behind the send steps without rendering them: which targets and labels are
 * offered, which holdings are refused, and how dollars and token quantities turn into each other.
 * Quantities are bigints in the smallest unit of the token, so what they are worth depends on the
 * decimals of each case.
 */
import type { UserRecord } from '@/api/records/UserRecord';
import type { WalletPosition } from '@/api/records/Wallet';
import { formatDecimal } from '@/utilities/dollars';
import { whyNotSendable } from '@/wallet/transactions/buildSend';
import { dollarsOf, emptyEntry, entryOf, switchDenomination, withText } from './amountEntry';
import { targetLabel, targetRows } from './targetRows';

const address = '0x833589fCD6eDb6E08f4c7C32D4f71b54bdA02913';

test('an address is offered only with a valid checksum, whatever the search says', () => {
  // The search result echoes the query, so a row for the mistyped address could only come from
  // believing the search. All lowercase carries no checksum and passes, while 914 in place of 913
  // breaks the one in the mixed case.
  const rowsFor = (query: string) =>
    targetRows({ query, viewer: { zun: 1 } as UserRecord, results: [{ type: 'address', address: query }] });
  expect(rowsFor(address)).toEqual([{ type: 'address', address }]);
  expect(rowsFor(address.toLowerCase())).toHaveLength(1);
  expect(rowsFor(address.replace('913', '914'))).toEqual([]);
});

test('people go by their names, and the addresses of the viewer by what tells them apart', () => {
  const [viewer, friend] = [{ zun: 1, username: 'juniper' } as UserRecord, { zun: 2, username: 'pilar' }];
  // Both users get the same address, so the labels can differ only by who the viewer is.
  const labelOf = (user: UserRecord) => targetLabel({ type: 'user', user, address }, viewer);
  expect([viewer, friend].map(labelOf)).toEqual(['0x8335...2913', 'pilar']);
});

// An undefined reason means that the holding may be sent. Zero decimals are a real value and must
// not be taken for missing ones.
test.each<[Partial<WalletPosition>, RegExp | undefined]>([
  [{ address: 'native' }, undefined],
  [{ address: '' }, undefined],
  [{ address, decimals: 6 }, undefined],
  [{ address, decimals: 0 }, undefined],
  [{ address }, /Missing decimals/],
  [{ address: 'So111', decimals: 6 }, /can't be sent/],
  [{ chain: 'solana' }, /chain/],
  [{ chain: 'moonbase' }, /chain/],
])('the holding %j is refused with %s', (fields, reason) => {
  const position = { id: '1', chain: 'base', quantity: { int: '1', float: 1 }, ...fields };
  expect(whyNotSendable(position)).toEqual(reason && expect.stringMatching(reason));
});

test('dollars are cut to tokens, and switching never changes what is sent', () => {
  const units = { decimals: 18, price: 3000 };
  // Ten dollars at 3000 a token are 0.003333... tokens, cut here to 0.00333333. That is worth
  // 9.99999 dollars, which rounds to 10 again, so switching there and back only tidies "10." to
  // "10".
  const typed = withText(emptyEntry(units), '10.', units);
  expect(typed.quantity).toBe(3_333_330_000_000_000n);
  expect(switchDenomination(switchDenomination(typed, units), units)).toEqual({ ...typed, text: '10' });
  expect(withText(typed, '8.2', { decimals: 6, price: 1 }).quantity).toBe(8_200_000n);
  // One smallest unit is worth far less than a cent, so the entry falls back to tokens although
  // dollars were asked for.
  expect(entryOf(1n, 'usd', units)).toMatchObject({ denomination: 'token', text: '0.000000000000000001' });
});

test.each([
  [12_347_000n, '$12.34'],
  [12_350_000n, '$12.35'],
  [1_005_000n, '$1.00'],
  [8_200_000n, '$8.20'],
  [8_000n, '< $0.01'],
  [3_000n, '< $0.01'],
  [0n, '$0.00'],
])('%d millionths of a dollar are shown as %s', (quantity, shown) =>
  expect(formatDecimal(dollarsOf(quantity, { decimals: 6, price: 1 }))).toBe(shown),
);

test('a holding without a price stays in tokens', () => {
  const units = { decimals: 6, price: 0 };
  expect(switchDenomination(emptyEntry(units), units).denomination).toBe('token');
});
