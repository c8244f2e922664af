/*
 * Checks the rows of a review by their wording and order. Each case builds effects, scan changes
 * or both, runs them through `assetRows` with one fixed set of tokens, and compares the rows as
 * sentences. The risk of a row isn't printed, so it shows only in the order of the list.
 */
import type { StateChange, WalletPosition } from '@/api/records/Wallet';
import type { Effect } from '@/wallet/review/effects';
import { type AssetRow, assetRows } from './assetRows';

const party = '0xbe';
/**
 * Keys are in lower case because the lookup lowers an effect's address first, which is why '0xDC'
 * finds USDC. FIELD has no decimals and so counts as a collectible. The null entries stand for
 * tokens that couldn't be read, and are named by address. An address that is absent here, such as
 * 0x77, counts as still being read.
 */
const tokens = {
  '0xdc': { symbol: 'USDC', decimals: 6 },
  '0xe4': { symbol: 'OAK', decimals: 18 },
  '0xf1': { symbol: 'FIELD' },
  '0xc3': { symbol: 'cUSDCv3', decimals: 6 },
  ...Object.fromEntries(['0x98', '0x99', '0xf2', '0xf3'].map(address => [address, null])),
};
const send = (token: Effect['token'], amount: bigint): Effect => ({
  type: 'transfer',
  to: party,
  token,
  amount,
});
const allow = (token: Effect['token'], amount: bigint): Effect => ({
  ...send(token, amount),
  type: 'allowance',
});
/**
 * Without a symbol, the change is of the chain's own coin. The price is taken for the whole change
 * and not for one unit: 249 USDC still read "$3.00", and each outgoing change has a risk of 3.
 */
const moved = (direction: 'IN' | 'OUT', value: number | string, symbol?: string): StateChange => ({
  direction,
  value,
  usdPrice: 3,
  assetMetadata: symbol ? { symbol } : { assetType: 'NATIVE' },
});

/**
 * Drops what a row lacks, so that one without a recipient or dollars leaves no gap in the
 * sentence.
 */
const read = ({ verb, asset, party: whose, dollars }: AssetRow) =>
  [verb, asset, whose?.preposition, whose?.address, dollars].filter(Boolean).join(' ');

/**
 * The called contract is fixed at 0xca, so an owner with that address reads "of the called
 * contract", in whatever case it is written. Without positions nothing counts as held, and a
 * transfer taken from the request then has a risk of 0.
 */
const textsOf = (
  effects: Effect[],
  stateChanges: StateChange[] = [],
  { isPartial = false, positions = [] as WalletPosition[] } = {},
) => {
  const reading = { effects, isPartial };
  return assetRows({ reading, stateChanges, tokens, positions, chainId: 8453, called: '0xca' }).map(read);
};

const maximum = 2n ** 256n - 1n;

// With 18 decimals, 10^14 is 0.0001 and 25 * 10^16 is 0.25, padded to 0.2500; 14 * 10^13 needs
// five decimals and stays whole as 0.00014. An amount may be an id if a billion times it is still
// below one whole token: 5 OAK units are, while 10^9 units reach exactly 10^18 and are not. Zero
// ends an allowance of a token with decimals, but for 0x99 or FIELD it could be an id, so there
// only an operator right ends.
test.each<[Effect, string]>([
  [send(undefined, 10n ** 14n), 'Send 0.0001 ETH to 0xbe'],
  [send(undefined, 25n * 10n ** 16n), 'Send 0.2500 ETH to 0xbe'],
  [send(undefined, 14n * 10n ** 13n), 'Send 0.00014 ETH to 0xbe'],
  [send('0xDC', 249_000_000n), 'Send 249 USDC to 0xbe'],
  [send('0xdc', 12_345_678_900_000n), 'Send 12,345,678.9 USDC to 0xbe'],
  [send('0xf1', 5n), 'Send FIELD #5 to 0xbe'],
  [{ ...send('0xf1', 5n), copies: 1n }, 'Send FIELD #5 to 0xbe'],
  [{ ...send('0x99', 5n), copies: 4000n }, 'Send 4,000 of 0x99 #5 to 0xbe'],
  [send('0x99', 5n), 'Send 5 units of 0x99 to 0xbe'],
  [allow('0xdc', maximum), 'Allow spending unlimited USDC by 0xbe'],
  [allow('0xdc', maximum - 1n), 'Allow spending unlimited USDC by 0xbe'],
  [allow('0xdc', 5_000_000n), 'Allow spending 5 USDC by 0xbe'],
  [allow('0xdc', 0n), 'End the allowance for USDC of 0xbe'],
  [allow('0x99', maximum), 'Allow spending unlimited 0x99 by 0xbe'],
  [allow('0x99', 0n), 'Allow spending 0 units of 0x99 by 0xbe'],
  [allow('0xf1', 0n), 'Allow moving FIELD #0 by 0xbe'],
  [{ ...allow('0xf1', maximum), type: 'operator' }, 'Allow moving all FIELD by 0xbe'],
  [{ ...allow('0x99', maximum), type: 'operator' }, 'Allow moving everything in 0x99 by 0xbe'],
  [allow('0xc3', maximum), 'Allow spending everything in cUSDCv3 by 0xbe'],
  [{ ...allow('0xc3', maximum), type: 'operator' }, 'Allow moving everything in cUSDCv3 by 0xbe'],
  [{ ...allow('0xdc', maximum), type: 'borrow' }, 'Allow borrowing unlimited USDC by 0xbe'],
  [{ ...allow('0xdc', 5_000_000n), owner: '0xCA' }, 'Allow spending 5 USDC of the called contract by 0xbe'],
  [{ ...send(undefined, 10n ** 18n), isOnOtherNetwork: true }, 'Send 1 ETH on another network to 0xbe'],
  [
    { type: 'call', to: party, amount: maximum, isOnOtherNetwork: true },
    'Do something unknown on another network through 0xbe',
  ],
  [allow('0xe4', 5n), 'Allow spending 0.000000000000000005 OAK or #5 by 0xbe'],
  [allow('0xe4', 10n ** 9n), 'Allow spending 0.000000001 OAK by 0xbe'],
  [{ ...send('0xdc', 5_000_000n), owner: '0x88' }, 'Send 5 USDC of 0x88 to 0xbe'],
  [{ ...allow('0xf1', 0n), type: 'operator' }, 'End the allowance for FIELD of 0xbe'],
])('%j reads "%s"', (effect, text) => {
  expect(textsOf([effect])).toEqual([text]);
});

// The scan already has something outgoing, so the payment from the request is dropped rather than
// listed twice. Both outgoing rows have a risk of 3 and keep the scan's order; incoming ones have
// 0 and sink.
test('a "mint" shows everything that leaves, before what arrives', () => {
  const changes = [
    moved('IN', 1, 'FIELD'),
    moved('OUT', '0.0001'),
    moved('OUT', 249, 'USDC'),
    moved('IN', 2, 'X'),
  ];
  const payment: Effect = { type: 'transfer', amount: 10n ** 14n };
  expect(textsOf([payment], changes, { isPartial: true })).toEqual([
    'Send 0.0001 ETH $3.00',
    'Send 249 USDC $3.00',
    'Receive 1 FIELD $3.00',
    'Receive 2 X $3.00',
  ]);
  // Only up to four digits on either side of the point are padded to four decimals: 1234.5
  // qualifies, while 0.00004 has too many decimals and 123456.75 too many whole digits.
  const amounts = [moved('OUT', '0.00004', 'WBTC'), moved('OUT', 123_456.75, 'X'), moved('OUT', 1234.5, 'X')];
  expect(textsOf([], amounts)).toEqual([
    'Send 0.00004 WBTC $3.00',
    'Send 123,456 X $3.00',
    'Send 1,234.5000 X $3.00',
  ]);
});

test('what matters most comes first, however much a page puts before it', () => {
  const hold = (address: string, units: string, value?: number, chain = 'base') =>
    ({ address, chain, quantity: { int: units }, value }) as WalletPosition;
  // The third holding is on another chain than the request, so its 900 dollars must not raise the
  // risk of 0xf3. The second has no value and counts as 10 dollars.
  const positions = [
    hold('0xDC', '249000000', 249),
    hold('0xf2', '10'),
    hold('0xf3', '10', 900, 'optimism'),
    hold('', '1000000000000000000', 3000),
  ];
  const rights = [
    allow('0xdc', 0n),
    allow('0x99', 5n),
    allow('0xf3', 1n),
    allow('0x98', maximum),
    allow('0xf2', 5n),
    allow('0xdc', maximum),
  ];
  // The risks are 249 for all USDC, 10 * 5/10 = 5 for 0xf2, 3 for the ACORN that leaves, and 1 for
  // the unlimited right to a token that isn't held. The rest have 0, where rights come before
  // ended ones and arrivals come last.
  expect(textsOf(rights, [moved('IN', 1, 'X'), moved('OUT', 50, 'ACORN')], { positions })).toEqual([
    'Allow spending unlimited USDC by 0xbe',
    'Allow spending 5 units of 0xf2 by 0xbe',
    'Send 50 ACORN $3.00',
    'Allow spending unlimited 0x98 by 0xbe',
    'Allow spending 5 units of 0x99 by 0xbe',
    'Allow spending 1 units of 0xf3 by 0xbe',
    'End the allowance for USDC of 0xbe',
    'Receive 1 X $3.00',
  ]);
  // A tenth of 3000 dollars in ETH is 300, and one unit of USDC is 0.000001, so the unlimited
  // right with its minimum of 1 falls between them.
  const payments = [send('0xdc', 1n), allow('0x98', maximum), send(undefined, 10n ** 17n)];
  expect(textsOf(payments, [], { positions })).toEqual([
    'Send 0.1000 ETH to 0xbe',
    'Allow spending unlimited 0x98 by 0xbe',
    'Send 0.000001 USDC to 0xbe',
  ]);
});

test('a transfer is listed as the scan tells it, with the recipient that the request names', () => {
  const transfer = send('0xdc', 5_000_000n);
  const change = moved('OUT', 5, 'USDC');
  // The row comes from the scan, with its dollars, and borrows the recipient from the request's
  // single transfer.
  expect(textsOf([transfer], [change])).toEqual(['Send 5 USDC to 0xbe $3.00']);
  // Nothing outgoing is in the scan, so the transfer itself is listed, without dollars.
  expect(textsOf([transfer], [moved('IN', 1, 'X')])).toEqual(['Send 5 USDC to 0xbe', 'Receive 1 X $3.00']);
  // Something else may leave, for somebody else.
  expect(textsOf([transfer], [change], { isPartial: true })).toEqual(['Send 5 USDC $3.00']);
  // A second effect is enough to withhold the recipient, as the change could then belong to
  // either.
  expect(textsOf([transfer, allow('0xdc', 0n)], [change])).toEqual([
    'Send 5 USDC $3.00',
    'End the allowance for USDC of 0xbe',
  ]);
});

test('what others pay is listed beside the scan', () => {
  const changes = [moved('OUT', 5, 'USDC'), moved('IN', 5, 'USDC')];
  // Its owner keeps it in the list although the scan has an outgoing change. It also gives it a
  // risk of 0, as the signer's holdings aren't at stake.
  const payout: Effect = { ...send('0xf1', 5n), owner: '0xca' };
  expect(textsOf([payout], changes, { isPartial: true })).toEqual([
    'Send 5 USDC $3.00',
    'Send FIELD #5 of the called contract to 0xbe',
    'Receive 5 USDC $3.00',
  ]);
});

test('an amount is held back until its token is known', () => {
  // 0x77 gives no row at all, unlike a token whose reading has failed, which is listed in bare
  // units.
  expect(textsOf([allow('0x77', 5n), allow('0xdc', 5n)])).toEqual(['Allow spending 0.000005 USDC by 0xbe']);
});
