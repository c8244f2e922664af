import type { StateChange, WalletPosition } from '@/api/records/Wallet';
import type { Effect } from '@/wallet/review/effects';
import { type AssetRow, assetRows, weighEffects } from './assetRows';

const party = '0xbe';
const tokens = {
  '0xdc': { symbol: 'USDC', decimals: 6 },
  '0xe4': { symbol: 'OAK', decimals: 18 },
  '0xf1': { symbol: 'FIELD' },
  '0xc3': { symbol: 'cUSDCv3', decimals: 6 },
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
const moved = (direction: 'IN' | 'OUT', value: number | string, symbol?: string): StateChange => ({
  direction,
  value,
  usdPrice: 3,
  assetMetadata: symbol ? { symbol } : { assetType: 'NATIVE' },
});

const read = ({ verb, asset, party: whose, dollars }: AssetRow) =>
  [verb, asset, whose?.preposition, whose?.address, dollars].filter(Boolean).join(' ');

const textsOf = (
  effects: Effect[],
  stateChanges: StateChange[] = [],
  { isCall = false, isPartial = false, positions = [] as WalletPosition[] } = {},
) => {
  const chainId = 8453;
  const weighed = weighEffects(effects, positions, chainId);
  return assetRows({ effects: weighed, tokens, stateChanges, chainId, isCall, isPartial }).map(read);
};

const maximum = 2n ** 256n - 1n;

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
  [{ ...allow('0xf1', maximum), isWholeCollection: true }, 'Allow moving all FIELD by 0xbe'],
  [{ ...allow('0x99', maximum), isWholeCollection: true }, 'Allow moving everything in 0x99 by 0xbe'],
  [allow('0xc3', maximum), 'Allow spending everything in cUSDCv3 by 0xbe'],
  [{ ...allow('0xc3', maximum), isWholeCollection: true }, 'Allow moving everything in cUSDCv3 by 0xbe'],
  [{ ...allow('0xdc', maximum), use: 'borrow' }, 'Allow borrowing unlimited USDC by 0xbe'],
  [
    { ...allow('0xdc', 5_000_000n), indirectlyOf: 'contract' },
    'Allow spending 5 USDC of the called contract by 0xbe',
  ],
  [
    { ...send(undefined, 10n ** 18n), indirectlyOf: 'signerElsewhere' },
    'Send 1 ETH on another network to 0xbe',
  ],
  [
    { type: 'call', to: party, amount: maximum, indirectlyOf: 'signerElsewhere' },
    'Do something unknown on another network through 0xbe',
  ],
  [allow('0xe4', 5n), 'Allow spending 0.000000000000000005 OAK or #5 by 0xbe'],
  [allow('0xe4', 10n ** 9n), 'Allow spending 0.000000001 OAK by 0xbe'],
  [{ ...send('0xdc', 5_000_000n), owner: '0x88' }, 'Send 5 USDC of 0x88 to 0xbe'],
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
  expect(textsOf([send(undefined, 10n ** 14n)], changes, { isCall: true })).toEqual([
    'Send 0.0001 ETH $3.00',
    'Send 249 USDC $3.00',
    'Receive 1 FIELD $3.00',
    'Receive 2 X $3.00',
  ]);
  const ofContract: Effect = { ...send(undefined, 10n ** 14n), indirectlyOf: 'contract' };
  expect(textsOf([ofContract], [moved('OUT', '0.0001')], { isCall: true })).toEqual([
    'Send 0.0001 ETH $3.00',
    'Send 0.0001 ETH of the called contract to 0xbe',
  ]);
  const toOther: Effect = { ...send('0xdc', 5_000_000n), to: '0x88' };
  expect(textsOf([send(undefined, 10n ** 14n), toOther], [], { isCall: true })).toEqual([
    'Send 0.0001 ETH to 0xbe',
    'Send 5 USDC (0xdc) to 0x88',
  ]);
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
  const positions = [
    hold('0xDC', '249000000', 249),
    hold('0xf2', '10'),
    hold('0xf3', '10', 900, 'optimism'),
    hold('', '1000000000000000000', 3000),
  ];
  const harmless = [allow('0xdc', 0n), allow('0x99', 5n), send('0xdc', 1n), send('0xf3', 1n)];
  const effects = [
    ...harmless,
    allow('0x98', maximum),
    allow('0xf2', 5n),
    allow('0xdc', maximum),
    send(undefined, 10n ** 17n),
  ];
  expect(textsOf(effects, [moved('IN', 1, 'X'), moved('OUT', 50, 'ACORN')], { positions })).toEqual([
    'Send 0.1000 ETH to 0xbe',
    'Allow spending unlimited USDC by 0xbe',
    'Allow spending 5 units of 0xf2 by 0xbe',
    'Send 50 ACORN $3.00',
    'Allow spending unlimited 0x98 by 0xbe',
    'Send 0.000001 USDC to 0xbe',
    'Send 1 units of 0xf3 to 0xbe',
    'Allow spending 5 units of 0x99 by 0xbe',
    'End the allowance for USDC of 0xbe',
    'Receive 1 X $3.00',
  ]);
});

test('only a payment that the scan tells alike is shown once', () => {
  const texts = (...changes: StateChange[]) => textsOf([send('0xdc', 5_000_000n)], changes);
  const own = 'Send 5 USDC to 0xbe';
  expect(texts(moved('OUT', '5.0', 'USDC'))).toEqual([`${own} $3.00`]);
  expect(texts(moved('OUT', 50, 'USDC'))).toEqual(['Send 50 USDC $3.00', own]);
  expect(texts(moved('OUT', 5, 'ACORN'))).toEqual(['Send 5 ACORN $3.00', own]);
  expect(texts(moved('OUT', 5, 'USDC'), moved('OUT', 5, 'USDC'))).toEqual([
    `${own} $3.00`,
    'Send 5 USDC $3.00',
  ]);
  const ofOther: Effect = { ...send('0xdc', 5_000_000n), owner: '0x88' };
  expect(textsOf([ofOther], [moved('OUT', 5, 'USDC')])).toEqual([
    'Send 5 USDC $3.00',
    'Send 5 USDC of 0x88 to 0xbe',
  ]);
});

test('a collectible that is given away is shown once, unless another may leave with it', () => {
  const nft: StateChange = { direction: 'OUT', value: 1, usdPrice: 3, assetMetadata: { assetType: 'NFT' } };
  const gift = send('0xf1', 5n);
  expect(textsOf([gift], [nft])).toEqual(['Send FIELD #5 to 0xbe $3.00']);
  expect(textsOf([{ ...gift, copies: 2n }], [{ ...nft, value: 2 }])).toEqual([
    'Send 2 of FIELD #5 to 0xbe $3.00',
  ]);
  const both = ['Send 1 NFT $3.00', 'Send FIELD #5 to 0xbe'];
  expect(textsOf([gift], [nft], { isPartial: true })).toEqual(both);
  expect(textsOf([gift, allow('0xdc', 0n)], [nft])).toEqual([...both, 'End the allowance for USDC of 0xbe']);
});
