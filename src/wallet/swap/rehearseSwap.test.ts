/*
 * Feeds `rehearseSwap` made-up answers from a node and checks whether it accepts the sale. `call`
 * returns balances before and after the swap, and `request` returns the status and logs of
 * simulated calls. The first table varies the balances while `request` fails; the others keep the
 * balances as quoted and vary what `request` answers, in the order in which it is asked.
 */
import { type Address, encodeEventTopics, encodeFunctionResult, erc20Abi, parseAbi, toHex } from 'viem';
import type { ReadClient } from '@/wallet/rpc/clients';
import type { SwapIntent } from './checkQuote';
import { permit2Address, rehearsalAbi } from './contracts';
import { rehearseSwap } from './rehearseSwap';

const addressOf = (digit: string) => `0x${digit.repeat(40)}` as const;
const [taker, exchange, usdc] = [addressOf('1'), addressOf('2'), addressOf('3')];
const [acorn, other] = [addressOf('4'), addressOf('5')];

type Changes = { coin?: bigint; sold?: bigint; bought?: bigint; other?: bigint };

/**
 * The default for `request`. A sale with good balances is still accepted when the node can't
 * supply logs.
 */
const unknownMethod = () => Promise.reject(new Error('Method not found'));

/** Sells 100 units of USDC for 1000 acorns. */
const rehearse = (changes: Changes, request: (call: unknown) => Promise<unknown> = unknownMethod) => {
  const { coin = 0n, sold = -100n, bought = 1000n, other: rest = 0n } = changes;
  // The order is the coin, the token sold, the token bought, then the other holding. Starting at
  // 5000 leaves room for losses: a sold change of -100 gives 4900.
  const before = [5000n, 5000n, 5000n, 5000n];
  const after = [coin, sold, bought, rest].map(change => 5000n + change);
  const data = encodeFunctionResult({ abi: rehearsalAbi, functionName: 'run', result: [before, after] });
  const onBase = { sellChainId: 8453, buyChainId: 8453 };
  const quote = { price: { buy: { amount: '1000', minAmount: '990' } } };
  const intent = { ...onBase, taker, sellToken: usdc, sellAmount: '100', buyToken: acorn, holdings: [other] };
  return rehearseSwap(
    { call: async () => ({ data }), request } as unknown as ReadClient,
    quote as Parameters<typeof rehearseSwap>[1],
    { approvals: [], swap: { to: exchange, data: '0x12345678' } },
    intent as unknown as SwapIntent,
  );
};

// The quote promises 1000 acorns and at least 990, so 990 passes and 989 doesn't. Of the 100 units
// to sell, 101 may leave but not 102, and a sale in which none leave is refused. The coin and the
// other holding may not lose even one unit.
test.each([
  ['as shown', {}, true],
  ['within the slippage', { bought: 990n }, true],
  ['of a token whose balance is rounded', { sold: -101n }, true],
  ['paid with something else', { sold: 0n }, false],
  ['that takes more', { sold: -102n }, false],
  ['that brings less', { bought: 989n }, false],
  ['that takes coins', { coin: -1n }, false],
  ['that takes another token', { other: -1n }, false],
])('a sale %s: %j', async (_, changes, expected) => {
  expect(await rehearse(changes)).toBe(expected);
});

/**
 * This `Transfer` has the same first topic as the ERC-20 one, since names and `indexed` don't
 * enter the signature's hash. What differs is the indexed id: it makes a fourth topic and leaves
 * the data empty.
 */
const abi = parseAbi([
  'event Transfer(address indexed from, address indexed to, uint256 indexed id)',
  'event ApprovalForAll(address indexed owner, address indexed operator, bool approved)',
  'event TransferSingle(address indexed operator, address indexed from, address indexed to, uint256 id, uint256 amount)',
]);
const amount = toHex(7n, { size: 32 });
const paid = (address: Address, from: Address, to: Address, units = 7n) => ({
  address,
  topics: encodeEventTopics({ abi: erc20Abi, eventName: 'Transfer', args: { from, to } }),
  data: toHex(units, { size: 32 }),
});
const given = (eventName: 'Transfer' | 'ApprovalForAll' | 'TransferSingle', args: object) => ({
  address: other,
  topics: encodeEventTopics({ abi, eventName, args }),
  data: eventName === 'Transfer' ? '0x' : amount,
});
const toExchange = { from: taker, to: exchange };
const allowed = (spender: Address) => ({
  address: usdc,
  topics: encodeEventTopics({ abi: erc20Abi, eventName: 'Approval', args: { owner: taker, spender } }),
  data: amount,
});

// The first list holds the logs of the sale, the second those of a plain payment. Totals alone
// don't decide: 60 and 40 add up to the 100 sold and pass, but 102 out and 2 back is refused
// although the net is 100. A token that leaves the taker in the payment as well is accepted,
// because the sale isn't what moves it.
test.each<[string, object[], object[], boolean]>([
  ['only of the traded tokens', [paid(usdc, taker, exchange), paid(acorn, exchange, taker)], [], true],
  ['of a sale in parts', [60n, 40n].map(units => paid(usdc, taker, exchange, units)), [], true],
  [
    'of more than is sold, which comes back',
    [paid(usdc, taker, exchange, 102n), paid(usdc, exchange, taker, 2n)],
    [paid(usdc, taker, exchange, 100n)],
    false,
  ],
  [
    'of a fee on what is bought',
    [paid(acorn, exchange, taker, 1000n), paid(acorn, taker, acorn, 50n)],
    [],
    true,
  ],
  ['of more of what is bought, which comes back', [paid(acorn, taker, exchange, 51n)], [], false],
  ['of the allowances that it needs', [allowed(exchange), allowed(permit2Address)], [], true],
  ['of an allowance of what is sold for somebody else', [allowed(other)], [], false],
  ['of a token that arrives too', [paid(other, exchange, taker)], [], true],
  ['of a token that nobody listed', [paid(other, taker, exchange)], [], false],
  ['of a collectible', [given('Transfer', { ...toExchange, id: 7n })], [], false],
  ['of one of several kinds', [given('TransferSingle', { operator: exchange, ...toExchange })], [], false],
  ['of an approval', [given('ApprovalForAll', { owner: taker, operator: exchange })], [], false],
  [
    'of shares that go along with any payment',
    [paid(other, taker, exchange)],
    [paid(other, taker, acorn)],
    true,
  ],
])('a sale with a log %s', async (_, logs, logsOfPayment, expected) => {
  // Each request takes the next answer: the sale's logs twice, then the payment's. A change in the
  // order or number of requests in `rehearseSwap` therefore needs a change here.
  const answers = [logs, logs, logsOfPayment];
  const request = async () => [{ calls: [{ logs: answers.shift() }] }];
  expect(await rehearse({}, request)).toBe(expected);
});

test.each([
  ['a payment works', '0x1', false],
  ['nothing works', '0x0', true],
])('a sale that fails only where its logs are read, and %s there', async (_, statusOfPayment, expected) => {
  // Three failures come first, and the fourth answer is the payment's. If the payment works, the
  // failures count against the sale; if it fails too, they say nothing about it.
  const answers = ['0x0', '0x0', '0x0', statusOfPayment];
  const request = async () => [{ calls: [{ status: answers.shift(), logs: [] }] }];
  expect(await rehearse({}, request)).toBe(expected);
});

const failed = { status: '0x0' };
/**
 * A transfer between two others, without the taker. It shows whether the swap moves as much when
 * it is tried for somebody else.
 */
const onward = paid(other, exchange, acorn);
// After the first answer, which has the full logs, come the answers for others. An empty object is
// a call without logs or status, and undefined makes the request fail.
test.each([
  ['moves less for others', [{}], [onward], false],
  ['fails for others, and moves as much without records of the person', [failed, {}], [onward], true],
  ['fails for others, and moves less without records of the person', [failed, {}], [], false],
  ['fails for others, who get less than was paid to them', [failed, failed], [], true],
  ["can't be tried for others, since the node is busy", [undefined], [], true],
])('a sale that %s', async (_, answersForOthers, logsWithoutRecords, expected) => {
  const answers = [{ logs: [paid(usdc, taker, exchange), onward] }, ...answersForOthers];
  const request = async (call: unknown) => {
    // Recognizes a request in which the exchange's address is a key of an object, not just a value
    // such as `to`. Such a request gets its own logs and uses up none of the queued answers.
    const isWithoutRecords = JSON.stringify(call).includes(`"${exchange}":`);
    const answer = isWithoutRecords ? { logs: logsWithoutRecords } : answers.shift();
    return answer ? [{ calls: [answer] }] : Promise.reject(new Error('Too many requests'));
  };
  expect(await rehearse({}, request)).toBe(expected);
});
