import {
  type Abi,
  concat,
  encodeFunctionData,
  type Hex,
  maxUint160,
  maxUint256,
  parseAbi,
  slice,
  zeroAddress,
} from 'viem';
import { type Effect, isUnlimited, readEffects } from './effects';
import { readRequest } from './readRequest';

const addressOf = (digits: number) => `0x${String(digits).repeat(20)}` as const;

const signer = addressOf(17);
const spender = addressOf(19);
const stranger = addressOf(11);
const token = addressOf(20);
const contract = addressOf(30);
const bytes32 = `0x${'11'.repeat(32)}` as const;

const read = (method: string, params: unknown[]) => {
  const complete = readRequest({ method, params });
  if (complete === 'pass') throw new Error('It needs no review');
  return readEffects(complete({ address: signer, chainId: 8453 }));
};
const readSend = (fields: object) => read('eth_sendTransaction', [{ to: token, ...fields }]);
const effectsOfSend = (fields: object) => readSend(fields).effects;

const encode = (signature: string, args: unknown[]) =>
  encodeFunctionData({ abi: parseAbi([`function ${signature}`] as string[]) as Abi, args });

const sent = (fields: Partial<Effect>) => [{ type: 'transfer', to: spender, token, ...fields }];
const allowed = (fields: Partial<Effect>) => [{ type: 'allowance', to: spender, token, ...fields }];

const everything = [{ type: 'operator', to: spender, token, amount: maxUint256 }];
const approveAll = encode('setApprovalForAll(address,bool)', [spender, true]);
const approve = encode('approve(address,uint256)', [spender, maxUint256]);
const ofContract = allowed({ token: contract, amount: maxUint256, owner: token });
const takeFromSigner = encode('transferFrom(address,address,uint256)', [signer, spender, 5n]);
const takenFromSigner = sent({ token: stranger, amount: 5n });
const execTransaction =
  'execTransaction(address,uint256,bytes,uint8,uint256,uint256,uint256,address,address,bytes)';
const paidByContract = { type: 'transfer', to: contract, amount: 7n, owner: token };
const unknown = { type: 'call', to: contract, amount: maxUint256 };
const unknownElsewhere = { ...unknown, isOnOtherNetwork: true };
const paidElsewhere = { type: 'transfer', to: contract, amount: 7n, isOnOtherNetwork: true };
const deposit = 'depositTransaction(address,uint256,uint64,bool,bytes)';
const collect = 'collect((uint256,address,uint128,uint128))';
const erc20Permit = 'permit(address,address,uint256,uint256,uint8,bytes32,bytes32)';

test.each<[string, unknown[], object[]]>([
  ['transfer(address,uint256)', [spender, 249_000_000n], sent({ amount: 249_000_000n })],
  ['transfer(address,uint256,uint256)', [spender, 5n, 400n], sent({ amount: 5n, copies: 400n })],
  ['transferFrom(address,address,uint256)', [signer, spender, 5n], sent({ amount: 5n })],
  ['transferFrom(address,address,uint256)', [stranger, spender, 5n], sent({ amount: 5n, owner: stranger })],
  ['safeTransferFrom(address,address,uint256)', [signer, spender, 5n], sent({ amount: 5n })],
  ['safeTransferFrom(address,address,uint256,bytes)', [signer, spender, 5n, '0x'], sent({ amount: 5n })],
  [
    'safeTransferFrom(address,address,uint256,uint256,bytes)',
    [signer, spender, 5n, 400n, '0x'],
    sent({ amount: 5n, copies: 400n }),
  ],
  [
    'safeBatchTransferFrom(address,address,uint256[],uint256[],bytes)',
    [signer, spender, [5n, 6n], [1n, 400n], '0x'],
    [...sent({ amount: 5n, copies: 1n }), ...sent({ amount: 6n, copies: 400n })],
  ],
  ['approve(address,uint256)', [spender, maxUint256], allowed({ amount: maxUint256 })],
  ['authorizeOperator(address)', [spender], allowed({ amount: maxUint256 })],
  ['approveAndCall(address,uint256,bytes)', [spender, 5n, '0x'], allowed({ amount: 5n })],
  ['increaseAllowance(address,uint256)', [spender, maxUint256 - 1n], allowed({ amount: maxUint256 - 1n })],
  ['increaseApproval(address,uint256)', [spender, 5n], allowed({ amount: 5n })],
  ['approve(address)', [spender], allowed({ amount: maxUint256 })],
  ['approve(address,uint256,uint256)', [spender, 7n, 5n], allowed({ amount: 5n })],
  ['approveDelegation(address,uint256)', [spender, 5n], allowed({ type: 'borrow', amount: 5n })],
  ['delegate(address)', [spender], allowed({ type: 'vote', amount: maxUint256 })],
  ['allow(address,bool)', [spender, true], everything],
  ['setOperator(address,bool)', [spender, true], everything],
  ['setAuthorization(address,bool)', [spender, true], everything],
  ['setRelayerApproval(address,address,bool)', [signer, spender, true], everything],
  ['setApprovalForAll(address,bool)', [spender, true], everything],
  ['setApprovalForAll(address,bool)', [spender, false], allowed({ type: 'operator', amount: 0n })],
  [erc20Permit, [signer, spender, 5n, 0n, 27, bytes32, bytes32], allowed({ amount: 5n })],
  [erc20Permit, [stranger, spender, 5n, 0n, 27, bytes32, bytes32], allowed({ amount: 5n, owner: stranger })],
  [
    'permit(address,address,uint256,uint256,bytes)',
    [signer, spender, 5n, 0n, '0x12'],
    allowed({ amount: 5n }),
  ],
  [
    'permit(address,uint256,uint256,uint8,bytes32,bytes32)',
    [spender, 5n, 0n, 27, bytes32, bytes32],
    allowed({ amount: 5n }),
  ],
  [
    'permitForAll(address,address,bool,uint256,uint256,bytes)',
    [signer, spender, true, 0n, 0n, '0x'],
    everything,
  ],
  [
    'permit(address,address,uint256,uint256,bool,uint8,bytes32,bytes32)',
    [signer, spender, 3n, 0n, true, 27, bytes32, bytes32],
    allowed({ amount: maxUint256 }),
  ],
  [
    'approve(address,address,uint160,uint48)',
    [contract, spender, maxUint160, 1],
    allowed({ token: contract, amount: maxUint160 }),
  ],
  [
    'permit(address,((address,uint160,uint48,uint48),address,uint256),bytes)',
    [signer, [[contract, 5n, 1, 0], spender, 1n], '0x12'],
    allowed({ token: contract, amount: 5n }),
  ],
  [
    'permit(address,((address,uint160,uint48,uint48)[],address,uint256),bytes)',
    [
      signer,
      [
        [
          [contract, 5n, 1, 0],
          [token, maxUint160, 1, 0],
        ],
        spender,
        1n,
      ],
      '0x12',
    ],
    [...allowed({ token: contract, amount: 5n }), ...allowed({ amount: maxUint160 })],
  ],
  [
    'transferFrom(address,address,uint160,address)',
    [signer, spender, 5n, contract],
    sent({ token: contract, amount: 5n }),
  ],
  [
    'transferFrom((address,address,uint160,address)[])',
    [
      [
        [stranger, spender, 5n, token],
        [signer, spender, 6n, contract],
      ],
    ],
    [...sent({ amount: 5n, owner: stranger }), ...sent({ token: contract, amount: 6n })],
  ],
  ['multicall(bytes[])', [[approve, approveAll]], [...allowed({ amount: maxUint256 }), ...everything]],
  [
    'multicall(uint256,bytes[])',
    [1n, [encode('multicall(bytes[])', [[approve]])]],
    allowed({ amount: maxUint256 }),
  ],
  ['multicall(bytes32,bytes[])', [bytes32, [approve]], allowed({ amount: maxUint256 })],
  ['batch(bytes[],bool)', [[approve], true], allowed({ amount: maxUint256 })],
  ['execute(address,uint256,bytes)', [contract, 0n, approve], ofContract],
  ['execute(uint256,address,uint256,bytes)', [0n, contract, 0n, approve], ofContract],
  ['execute(address,uint256,bytes)', [contract, 7n, approve], [paidByContract, ...ofContract]],
  [
    'executeBatch(address[],bytes[])',
    [
      [stranger, contract],
      [takeFromSigner, approve],
    ],
    [...takenFromSigner, ...ofContract],
  ],
  ['executeBatch((address,uint256,bytes)[])', [[[contract, 0n, approve]]], ofContract],
  [execTransaction, [contract, 0n, approve, 0, 0n, 0n, 0n, stranger, stranger, '0x'], ofContract],
  // It would run the target's code as the contract's own.
  [
    execTransaction,
    [contract, 7n, approve, 1, 0n, 0n, 0n, stranger, stranger, '0x'],
    [paidByContract, unknown],
  ],
  // It refunds the fee in a token.
  [execTransaction, [contract, 0n, approve, 0, 0n, 9n, 1n, token, spender, '0x'], [unknown]],
  [execTransaction, [signer, 0n, '0x', 0, 0n, 9n, 1n, token, spender, '0x'], [{ ...unknown, to: signer }]],
  ['execute(address,uint256,bytes)', [contract, 0n, '0x12345678'], [unknown]],
  [
    'multicall(bytes[])',
    [
      [
        encode(collect, [[5n, spender, 9n, 9n]]),
        encode(collect, [[6n, zeroAddress, 9n, 9n]]),
        encode('sweepToken(address,uint256,address)', [contract, 0n, spender]),
        encode('unwrapWETH9(uint256,address)', [0n, spender]),
      ],
    ],
    [
      ...sent({ amount: 5n, owner: token }),
      ...sent({ to: zeroAddress, amount: 6n, owner: token }),
      ...sent({ token: contract, amount: maxUint256, owner: token }),
      ...sent({ token: undefined, amount: maxUint256, owner: token }),
    ],
  ],
  [deposit, [contract, 7n, 21_000n, false, approve], [paidElsewhere, unknownElsewhere]],
  [deposit, [contract, 7n, 21_000n, false, '0x'], [paidElsewhere]],
  [
    'requestL2TransactionDirect((uint256,uint256,address,uint256,bytes,uint256,uint256,bytes[],address))',
    [[2741n, 8n, contract, 7n, approve, 9n, 9n, ['0x12'], stranger]],
    [paidElsewhere, unknownElsewhere],
  ],
])('%s with %j', (signature, args, effects) => {
  const data = encode(signature, args);
  // No contract minds what follows the arguments.
  for (const given of [data, concat([data, approve])])
    expect(readSend({ data: given })).toEqual({ effects, isPartial: false });
});

test.each<[string, object, object[]]>([
  ['an unknown call', { data: encode('mint(address,uint256)', [spender, 5n]) }, []],
  [
    'a batch with an unknown call',
    { data: encode('multicall(bytes[])', [['0x12345678', approveAll]]) },
    everything,
  ],
  ["a right to use one's own votes", { data: encode('delegate(address)', [signer]) }, []],
  ['a payout to the signer', { data: encode('execute(address,uint256,bytes)', [signer, 7n, '0x']) }, []],
  [
    "a payout of the signer's earnings as coins",
    {
      data: encode('multicall(bytes[])', [
        [
          encode(collect, [[6n, zeroAddress, 9n, 9n]]),
          encode('unwrapWETH9(uint256,address)', [0n, signer]),
          encode('sweepToken(address,uint256,address)', [contract, 0n, signer]),
        ],
      ]),
    },
    [],
  ],
  ['a batch without calls', { data: encode('multicall(bytes[])', [[]]) }, []],
  ['a batch with half a selector', { data: encode('multicall(bytes[])', [['0x095e']]) }, []],
  ['a call with a payment', { value: '0x5', data: '0x12345678' }, [{ type: 'transfer', amount: 5n }]],
  [
    'a known call with a payment',
    { value: '0x5', data: approve },
    [{ type: 'transfer', to: token, amount: 5n }, ...allowed({ amount: maxUint256 })],
  ],
  [
    'a payment that is passed on',
    { value: '0x7', data: encode('execute(address,uint256,bytes)', [contract, 7n, '0x']) },
    [{ type: 'transfer', amount: 7n }],
  ],
  [
    'a payment that is passed on with more',
    { value: '0x7', data: encode('execute(address,uint256,bytes)', [contract, 14n, '0x']) },
    [{ type: 'transfer', to: token, amount: 7n }, paidByContract],
  ],
  [
    "a move of the signer's coins to another network",
    { value: '0x7', data: encode(deposit, [signer, 7n, 21_000n, false, '0x']) },
    [{ type: 'transfer', amount: 7n }],
  ],
])('%s may do more than can be read', (_name, fields, effects) => {
  expect(readSend(fields)).toEqual({ effects, isPartial: true });
});

test('the bits beyond the width of a type count for nothing', () => {
  const dirty = (data: Hex, word: number) => {
    const start = 2 + 8 + 64 * word;
    return `${data.slice(0, start)}ff${data.slice(start + 2)}`;
  };
  expect(effectsOfSend({ data: dirty(approve, 0) })).toEqual(allowed({ amount: maxUint256 }));
  const ofMany = encode('approve(address,address,uint160,uint48)', [token, spender, maxUint160, 1]);
  expect(effectsOfSend({ data: dirty(ofMany, 2) })).toEqual(allowed({ amount: maxUint160 }));
});

test.each<[string, object, object[]]>([
  ['a payment', { value: '0x5' }, [{ type: 'transfer', to: token, amount: 5n }]],
  [
    'a payment with a call',
    { value: '0x5', data: approve },
    [{ type: 'transfer', amount: 5n }, ...allowed({})],
  ],
  ['a new contract', { to: undefined, data: approve }, []],
  ['trailing bytes', { data: concat([approve, '0x1234']) }, allowed({ amount: maxUint256 })],
  ['upper case', { data: `0x${approve.slice(2).toUpperCase()}` }, allowed({ amount: maxUint256 })],
  // Old contracts read zeros beyond the end.
  ['an amount that is cut short', { data: slice(approve, 0, 37) }, allowed({ amount: 255n << 248n })],
  ['no arguments', { data: slice(approve, 0, 4) }, [{ type: 'allowance', amount: 0n }]],
  ['half a selector', { data: '0x095e' }, []],
  ['a batch without its list', { data: '0xac9650d8' }, []],
  ['a batch of endless length', { data: `0xac9650d8${'f'.repeat(64 * 3)}` }, []],
])('%s', (_name, fields, effects) => {
  expect(effectsOfSend(fields)).toMatchObject(effects);
});

test('an approval is found behind any number of calls without effect', () => {
  const end = encode('approve(address,uint256)', [spender, 0n]);
  const harmless = Array.from({ length: 300 }, () => ['0x12210e8a', end]).flat();
  const { effects } = readSend({ data: encode('multicall(bytes[])', [[...harmless, approve]]) });
  expect(effects.filter(({ amount }) => amount)).toEqual(allowed({ amount: maxUint256 }));
});

test('an approval is found before the list that points to it', () => {
  const words = [160, 68, approve.slice(2).padEnd(192, '0'), 1, 2n ** 256n - 160n];
  const args = words.map(word => (typeof word === 'string' ? word : word.toString(16).padStart(64, '0')));
  expect(effectsOfSend({ data: `0xac9650d8${args.join('')}` })).toEqual(allowed({ amount: maxUint256 }));
});

test('batches whose elements all share their bytes end', () => {
  const word = (value: number) => value.toString(16).padStart(64, '0');
  const count = 1000;
  let inner = approve.slice(2);
  for (let depth = 0; depth < 4; depth++) {
    const element = word(count * 32).repeat(count) + word(inner.length / 2) + inner;
    inner = `ac9650d8${word(32)}${word(count)}${element}`;
  }
  const data = `0x${inner}`;
  expect(effectsOfSend({ data })).toEqual([{ ...unknown, to: token }]);
});

const permitTypes = (fields: string) =>
  fields.split(',').map(field => {
    const [type, name] = field.split(' ');
    return { type, name };
  });
const details = permitTypes('address token,uint160 amount');
const toSpender = permitTypes('address spender');

const signed = (primaryType: string, types: object, message: object) =>
  read('eth_signTypedData_v4', [
    signer,
    JSON.stringify({ domain: { verifyingContract: token }, types, primaryType, message }),
  ]);

test.each<[string, string, object, object[]]>([
  ['Permit', 'address spender,uint256 value', { value: '5' }, allowed({ amount: 5n })],
  ['Permit', 'address spender,uint256 value', { value: '0x10' }, allowed({ amount: 16n })],
  ['Permit', 'address spender,uint256 tokenId', { tokenId: 5 }, allowed({ amount: 5n })],
  ['Permit', 'address spender,bool allowed', { allowed: true }, allowed({ amount: maxUint256 })],
  ['Permit', 'address spender,bool allowed', { allowed: false }, allowed({ amount: 0n })],
  ['ReceiveWithAuthorization', 'address to,uint256 value', { to: spender, value: '5' }, sent({ amount: 5n })],
  [
    'MetaTransaction',
    'uint256 nonce,address from,bytes functionSignature',
    { nonce: 0, from: signer, functionSignature: approve },
    allowed({ amount: maxUint256 }),
  ],
  [
    'ForwardRequest',
    'address from,address to,uint256 value,bytes data',
    { from: signer, to: contract, value: 0, data: approve },
    allowed({ token: contract, amount: maxUint256 }),
  ],
  [
    'ForwardRequest',
    'address from,address to,bytes data,bytes functionSignature',
    { from: signer, to: contract, data: approve, functionSignature: takeFromSigner },
    allowed({ token: contract, amount: maxUint256 }),
  ],
  [
    'PermitForAll',
    'address owner,address operator,bool approved',
    { owner: signer, operator: spender, approved: true },
    everything,
  ],
  ['Authorization', 'address manager,bool isAllowed', { manager: spender, isAllowed: true }, everything],
  ['Delegation', 'address delegatee', { delegatee: spender }, allowed({ type: 'vote', amount: maxUint256 })],
  [
    'DelegationWithSig',
    'address delegatee,uint256 value',
    { delegatee: spender, value: 5 },
    allowed({ type: 'borrow', amount: 5n }),
  ],
])('the typed data %s with %s: %j', (primaryType, fields, message, effects) => {
  const types = { [primaryType]: permitTypes(fields) };
  expect(signed(primaryType, types, { spender, ...message })).toEqual({ effects, isPartial: false });
});

test.each<[string, string, object, object[]]>([
  ['Letter', 'address to,uint256 value', { to: spender, value: '5' }, []],
  ['Permit', 'address spender', {}, []],
  [
    'Order',
    'address offerer,address collection,uint256 id',
    { offerer: signer, collection: token, id: 5 },
    [],
  ],
  ['Order', 'address spender,uint256 value,uint256 id', { value: 1, id: 5 }, allowed({ amount: 1n })],
  [
    'PermitWithAdditionalData',
    'uint256 id,address operator,bool approved',
    { id: 5, operator: spender, approved: false },
    [],
  ],
  ['PermitWithAdditionalData', 'uint256 id,address delegatee', { id: 5, delegatee: signer }, []],
  ['Login', 'string statement', { statement: 'Hello' }, []],
])('the typed data %s with %s may do more than can be read', (primaryType, fields, message, effects) => {
  const types = { [primaryType]: permitTypes(fields) };
  expect(signed(primaryType, types, { spender, ...message })).toEqual({ effects, isPartial: true });
});

test.each([
  ['PermitSingle', 'details', 'PermitDetails'],
  ['PermitBatch', 'details', 'PermitDetails[]'],
  ['PermitTransferFrom', 'permitted', 'TokenPermissions'],
  ['PermitBatchTransferFrom', 'permitted', 'TokenPermissions[]'],
  ['PermitBatchWitnessTransferFrom', 'permitted', 'TokenPermissions[]'],
])('the typed data %s permits each of its tokens', (primaryType, name, type) => {
  const types = { [primaryType]: [{ name, type }, ...toSpender], [type.replace('[]', '')]: details };
  const first = { token: contract, amount: String(maxUint160) };
  const isBatch = type.endsWith('[]');
  const permitted = isBatch ? [first, { token, amount: 5 }] : first;
  expect(signed(primaryType, types, { [name]: permitted, spender }).effects).toEqual([
    ...allowed({ token: contract, amount: maxUint160 }),
    ...(isBatch ? allowed({ amount: 5n }) : []),
  ]);
});

test("whoever uses a permit can't pass it off as something else with a field of its own", () => {
  const permit = [{ name: 'permitted', type: 'TokenPermissions' }, ...toSpender];
  const types = {
    PermitWitnessTransferFrom: [...permit, ...permitTypes('address delegatee')],
    TokenPermissions: details,
  };
  const message = { permitted: { token, amount: 5 }, spender, delegatee: signer };
  expect(signed('PermitWitnessTransferFrom', types, message)).toEqual({
    effects: allowed({ amount: 5n }),
    isPartial: true,
  });
});

test.each([
  [maxUint256, false, true],
  [maxUint160, false, true],
  [maxUint256 - 1n, true, true],
  [maxUint256 - 1n, false, false],
  [10n ** 30n, true, false],
])('the amount %s, of a known token: %s, is unlimited: %s', (amount, isKnownToken, expected) => {
  expect(isUnlimited({ type: 'allowance', amount }, isKnownToken)).toBe(expected);
});
