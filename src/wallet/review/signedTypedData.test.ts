/*
 * Checks that reading typed data drops what isn't signed, refuses what is ambiguous or malformed,
 * and otherwise leaves the hash alone. `order` is the valid base, and the cases spread replaced
 * fields over it, so that only these decide the outcome. The hash from viem is the independent
 * measure: if it is equal before and after reading, a signature covers the same content.
 */
import { hashTypedData } from 'viem';
import { readSignedTypedData } from './signedTypedData';

const verifyingContract = `0x${'17'.repeat(20)}`;
const domain = { name: 'Market', version: '1', chainId: 10, verifyingContract, salt: `0x${'5a'.repeat(32)}` };
const domainType = [
  { name: 'name', type: 'string' },
  { name: 'version', type: 'string' },
  { name: 'chainId', type: 'uint256' },
  { name: 'verifyingContract', type: 'address' },
  { name: 'salt', type: 'bytes32' },
];
/**
 * In `Item[][2]` the last brackets are the outer ones: two lists, each of any length. `pick` peels
 * off `[2]` first, then `[]`.
 */
const types = {
  Order: [
    { name: 'maker', type: 'Person' },
    { name: 'items', type: 'Item[][2]' },
    { name: 'fees', type: 'Fee[]' },
    { name: 'isOpen', type: 'bool' },
  ],
  Person: [
    { name: 'name', type: 'string' },
    { name: 'wallet', type: 'address' },
  ],
  Item: [
    { name: 'id', type: 'uint256' },
    { name: 'data', type: 'bytes' },
  ],
  Fee: [{ name: 'share', type: 'int8' }],
};
/**
 * One `id` is text and the other a number, and both must come back as they were given. With `fees`
 * empty, no value leads to `Fee`, yet its type has to be kept for the hash.
 */
const message = {
  maker: { name: 'Ada', wallet: verifyingContract },
  items: [[{ id: '5', data: '0x12' }], [{ id: 6, data: '0x' }]],
  fees: [],
  isOpen: true,
};
const order = { domain, types: { EIP712Domain: domainType, ...types }, primaryType: 'Order', message };

const hash = (typedData: object) => hashTypedData(typedData as Parameters<typeof hashTypedData>[0]);

test('what is not signed goes, and the rest has the same hash', () => {
  // Something unsigned is added at each level: beside the message, in the domain, in the message
  // and in a nested struct. No field of `Order` leads to `Login`, so that type goes too.
  const padded = {
    ...order,
    note: 'Only a login',
    score: 0.5,
    domain: { ...domain, note: 'Only a login' },
    types: { ...order.types, Login: [{ name: 'note', type: 'string' }] },
    message: { note: 'Only a login', ...message, maker: { note: 'Only a login', ...message.maker } },
  };
  expect(readSignedTypedData(padded)).toEqual(order);
  expect(hash(readSignedTypedData(padded))).toBe(hash(order));
});

test.each([[{ name: 'Market' }], [{ chainId: '0xa', salt: null }], [undefined]])(
  "the domain's type follows from the domain %j, whatever the page says",
  given => {
    // The page's empty domain type would hide the given fields, so the standard one replaces it. A
    // null `salt` counts as not given.
    const read = readSignedTypedData({ ...order, types: { ...types, EIP712Domain: [] }, domain: given });
    expect(read.types.EIP712Domain?.map(({ name }) => name)).toEqual(
      Object.keys(given ?? {}).filter(name => name !== 'salt'),
    );
    // These `types` have no `EIP712Domain`, which leaves viem to work out the domain's type by
    // itself.
    expect(hash(read)).toBe(hash({ ...order, types, domain: read.domain }));
  },
);

// The order of fields is part of what is hashed, so the reversed type must stay reversed. In the
// second case the page's type wins because it names each given field; with the standard types,
// `ledger` would fail as an address.
test.each<[string, object]>([
  [
    'with its fields in another order',
    { domain, types: { ...types, EIP712Domain: domainType.toReversed() } },
  ],
  [
    'of another network, which has words in place of addresses',
    {
      domain: { name: 'Ledger', verifyingContract: 'ledger', salt: '0' },
      types: {
        ...types,
        EIP712Domain: ['name', 'verifyingContract', 'salt'].map(name => ({ name, type: 'string' })),
      },
    },
  ],
])('a domain %s keeps its hash', (_, fields) => {
  const given = { ...order, ...fields };
  expect(hash(readSignedTypedData(given))).toBe(hash(given));
});

// In UTF-8, H is 48 and é is c3a9. `0x123` has an odd number of digits, so a 0 goes before them.
test.each([
  ['Hé', '0x48c3a9'],
  ['0x123', '0x0123'],
])('%s in place of bytes becomes %s, as it is signed', (data, bytes) => {
  const withData = (value: string) => ({
    ...order,
    message: { ...message, items: [[{ id: 5, data: value }], []] },
  });
  const given = withData(data);
  expect(readSignedTypedData(given)).toEqual(withData(bytes));
  expect(hash(readSignedTypedData(given))).toBe(hash(given));
});

// Null has to stay null, not become an empty struct. This holds for nested structs only: a null
// message is refused below.
test('a struct may be absent', () => {
  const absent = { message: { ...message, maker: null } };
  expect(readSignedTypedData({ ...order, ...absent })).toEqual({ ...order, ...absent });
});

// Some limits behind these cases: 1e18 is above 2^53 - 1, so it may already be rounded. An `int8`
// ends at 127, and 128 cut to 8 bits would be signed as -128. As a `uint256`, -5 would wrap around
// to 2^256 - 5. `BigInt` itself accepts `0X10`, so the pattern has to refuse it. `constructor` and
// `toString` are found on any plain object unless own properties are checked.
test.each<[string, object]>([
  ['no types', { types: undefined }],
  ['an inherited type', { primaryType: 'constructor' }],
  ['the domain as the message', { primaryType: 'EIP712Domain', message: { note: 'Only a login' } }],
  ['a list of messages', { types: { ...types, 'Order[]': [] }, primaryType: 'Order[]', message: [] }],
  ['an unknown field type', { types: { Order: [{ name: 'maker', type: 'Nobody' }] } }],
  [
    'two fields of one name',
    { types: { Order: ['bytes', 'string'].map(type => ({ name: 'data', type })) }, message: { data: 'Hi' } },
  ],
  ['a list in place of a struct', { message: [] }],
  ['an absent message', { message: null }],
  ['a rounded number', { message: { ...message, items: [[{ id: 1e18, data: '0x' }], []] } }],
  ['a missing field', { message: { ...message, isOpen: undefined } }],
  ['an inherited field', { types: { Order: [{ name: 'toString', type: 'string' }] } }],
  [
    'a name that is signed like several fields',
    {
      types: { Order: [{ name: 'wallet,uint256 id', type: 'address' }] },
      message: { 'wallet,uint256 id': verifyingContract },
    },
  ],
  ['a negative number without a sign', { message: { ...message, items: [[{ id: '-5', data: '0x' }], []] } }],
  ['a number that is cut off', { message: { ...message, fees: [{ share: 128 }] } }],
  [
    'a number that only some wallets take for hex',
    { message: { ...message, items: [[{ id: '0X10', data: '0x' }], []] } },
  ],
  ['words in place of a number', { message: { ...message, items: [[{ id: 'five', data: '0x' }], []] } }],
  ['a struct in place of words', { message: { ...message, maker: { name: {}, wallet: verifyingContract } } }],
])('it refuses %s', (_name, fields) => {
  // The text matters: a TypeError from stumbling over bad input wouldn't pass as a refusal.
  expect(() => readSignedTypedData({ ...order, ...fields })).toThrow('Invalid typed data');
});
