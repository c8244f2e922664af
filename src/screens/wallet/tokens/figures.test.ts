import { EIP7528_NATIVE_ASSET_ADDRESS, type TokenInfo } from '@/api/records/TokenInfo';
import type { UserRecord } from '@/api/records/UserRecord';
import { compactAmount, holderTexts, largestTokens, listedHolders, overviewPlan, statTiles } from './figures';

const token = (details: Partial<TokenInfo> = {}): TokenInfo => ({
  ticker: 'A',
  name: 'A',
  chain: 'base',
  ca: '0xa',
  pair: '0xb',
  ...details,
});
const whole = (tokens: number) => `${tokens * 10}${'0'.repeat(17)}`;

test('the three largest tokens are shown; one without a market cap comes last', () => {
  const tokens = [5, undefined, 9, 1, 7].map(marketCap => token({ marketCap }));
  expect(largestTokens(tokens).map(({ marketCap }) => marketCap)).toEqual([9, 7, 5]);
});

test.each([
  [{ marketCap: 1e9 }, '0x1', true, true],
  [{ marketCap: 1e9 + 1 }, '0x1', false, true],
  [{}, undefined, true, false],
  [{ chain: 'solana' }, '0x1', true, false],
  [{ ca: EIP7528_NATIVE_ASSET_ADDRESS }, '0x1', false, false],
  [{ ca: EIP7528_NATIVE_ASSET_ADDRESS.toLowerCase() }, '0x1', true, true],
])('%j with wallet %s: holders %s, swap %s', (details, wallet, showsHolders, canSwap) => {
  const shown = token(details);
  const swapIntent = canSwap ? { buy: { address: shown.ca, chainId: 8453 } } : undefined;
  expect(overviewPlan(shown, wallet)).toEqual({ showsHolders, swapIntent });
});

test('figures that are zero or missing have no value, and changes have a sign and a colour', () => {
  const shown = token({ marketCap: 1_500_000, fdv: 0, priceChangePct: { h6: -3.2, h24: 12 } });
  expect(statTiles(shown).map(({ value }) => value)).toEqual(['$1.5M', undefined, undefined, '-3.2%']);
});

test.each([
  [532, '532'],
  [1234, '1.23K'],
  [1500, '1.5K'],
  [999_999, '1M'],
  [2.5e9, '2.5B'],
  [4e21, '4000E'],
])('%d reads %s', (value, text) => expect(compactAmount(value)).toBe(text));

test.each([
  [2.5, {}, undefined, '2'],
  [1500, { priceUsd: '0.5', totalSupply: '100000' }, '$750.00', '1.5K (1.50%)'],
  [1500, { priceUsd: 2, totalSupply: '100000000' }, '$3K', '1.5K'],
])('a holder of %d tokens of %j', (tokens, details, value, amount) =>
  expect(holderTexts(token(details), whole(tokens))).toEqual({ value, amount }),
);

test('holders are listed once, with a user and a readable quantity of at least a whole token', () => {
  const user = { zun: 1 } as UserRecord;
  const holders = [
    { address: 'a', quantity: whole(1), user },
    { address: 'b', quantity: whole(0.5), user },
    { address: 'c', quantity: whole(9) },
    { address: 'd', quantity: '1e30', user },
    { address: 'a', quantity: whole(2), user },
  ];
  expect(listedHolders(token(), holders)).toEqual([holders[0]]);
  const ofDollars = ['999999', '1000000'].map((quantity, index) => ({
    address: String(index),
    quantity,
    user,
  }));
  expect(listedHolders(token({ decimals: 6 }), ofDollars)).toEqual([ofDollars[1]]);
});
