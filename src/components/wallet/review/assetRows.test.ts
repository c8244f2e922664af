import type { StateChange } from '@/api/records/Wallet';
import type { Effect } from '@/wallet/review/effects';
import { type AssetRow, assetRows, mainRows } from './assetRows';

const party = '0xbe';
const tokens = { '0xdc': { symbol: 'USDC', decimals: 6 }, '0xf1': { symbol: 'FIELD' } };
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
const moved = (direction: 'IN' | 'OUT', value: number | string, symbol?: string): StateChange => ({
  direction,
  value,
  usdPrice: 3,
  assetMetadata: symbol ? { symbol } : { assetType: 'NATIVE' },
});

const read = ({ verb, asset, party: whose, dollars }: AssetRow) =>
  [verb, asset, whose?.preposition, whose?.address, dollars].filter(Boolean).join(' ');

const textsOf = (effects: Effect[], stateChanges: StateChange[] = [], isCall = false) =>
  assetRows({ effects, tokens, stateChanges, chainId: 8453, isCall }).map(read);

const maximum = 2n ** 256n - 1n;

test.each<[Effect, string]>([
  [send(undefined, 10n ** 14n), 'Send 0.0001 ETH to 0xbe'],
  [send(undefined, 25n * 10n ** 16n), 'Send 0.2500 ETH to 0xbe'],
  [send(undefined, 14n * 10n ** 13n), 'Send 0.00014 ETH to 0xbe'],
  [send('0xDC', 249_000_000n), 'Send 249 USDC to 0xbe'],
  [send('0xdc', 12_345_678_900_000n), 'Send 12,345,679 USDC to 0xbe'],
  [send('0xf1', 5n), 'Send FIELD #5 to 0xbe'],
  [send('0x99', 5n), 'Send 5 units of 0x99 to 0xbe'],
  [allow('0xdc', maximum), 'Allow spending unlimited USDC by 0xbe'],
  [allow('0xdc', maximum - 1n), 'Allow spending unlimited USDC by 0xbe'],
  [allow('0xdc', 5_000_000n), 'Allow spending 5 USDC by 0xbe'],
  [allow('0xdc', 0n), 'End the allowance for USDC of 0xbe'],
  [allow('0x99', maximum), 'Allow spending unlimited 0x99 by 0xbe'],
  [allow('0x99', 0n), 'Allow spending 0 units of 0x99 by 0xbe'],
  [allow('0xf1', 0n), 'Allow moving FIELD #0 by 0xbe'],
  [{ ...allow('0xf1', maximum), isWholeCollection: true }, 'Allow moving all FIELD by 0xbe'],
  [{ ...allow('0x99', maximum), isWholeCollection: true }, 'Allow moving everything in 0x99 by 0xbe'],
  [{ ...allow('0xdc', maximum), use: 'borrow' }, 'Allow borrowing unlimited USDC by 0xbe'],
  [
    { ...allow('0xdc', 5_000_000n), indirectlyOf: 'contract' },
    'Allow spending 5 USDC of the called contract by 0xbe',
  ],
  [{ ...allow('0xf1', 0n), isWholeCollection: true }, 'End the allowance for FIELD of 0xbe'],
])('%j reads "%s"', (effect, text) => {
  expect(textsOf([effect])).toEqual([text]);
});

test('a "mint" shows everything that leaves, before what arrives', () => {
  const changes = [
    moved('IN', 1, 'FIELD'),
    moved('OUT', '0.0001'),
    moved('OUT', 249, 'USDC'),
    moved('IN', 2, 'X'),
  ];
  expect(textsOf([send(undefined, 10n ** 14n)], changes, true)).toEqual([
    'Send 0.0001 ETH $3.00',
    'Send 249 USDC $3.00',
    'Receive 1 FIELD $3.00',
    'Receive 2 X $3.00',
  ]);
  expect(textsOf([], [moved('OUT', '0.00004', 'WBTC'), moved('OUT', 123_456.75, 'X')])).toEqual([
    'Send 0.00004 WBTC $3.00',
    'Send 123,456 X $3.00',
  ]);
});

test('what matters most stays in sight, however much a page puts before it', () => {
  const effects = [send('0x99', 1n), allow('0xdc', maximum), allow('0xdc', 0n)];
  const stateChanges = [moved('OUT', 249, 'USDC'), moved('IN', 1, 'X')];
  const rows = assetRows({ effects, tokens, stateChanges, chainId: 8453, isCall: true });
  expect(mainRows(rows, 5)).toEqual(rows);
  expect(mainRows(rows, 4).map(read)).toEqual([
    'Send 249 USDC $3.00',
    'Send 1 units of 0x99 to 0xbe',
    'Allow spending unlimited USDC by 0xbe',
    'End the allowance for USDC of 0xbe',
  ]);
});

test('only a payment that the scan tells alike is shown once', () => {
  const texts = (...changes: StateChange[]) => textsOf([send('0xdc', 5_000_000n)], changes);
  const own = 'Send 5 USDC to 0xbe';
  expect(texts(moved('OUT', '5.0', 'USDC'))).toEqual([`${own} $3.00`]);
  expect(texts(moved('OUT', 50, 'USDC'))).toEqual([own, 'Send 50 USDC $3.00']);
  expect(texts(moved('OUT', 5, 'ACORN'))).toEqual([own, 'Send 5 ACORN $3.00']);
  expect(texts(moved('OUT', 5, 'USDC'), moved('OUT', 5, 'USDC'))).toEqual([
    `${own} $3.00`,
    'Send 5 USDC $3.00',
  ]);
});
