/*
 * Pins down what becomes of a signed transaction when a node takes it, refuses it or gives no
 * usable answer. `broadcast` is run first against scripted answers, then `sendSigned` and
 * `signNext` with a record of what was sent for each nonce, and last the filling in of missing
 * fields. The fake nodes tell a send from a look-up by its method. The distinction that matters
 * throughout is between unsent, where the nonce can be used again, and in doubt, where the
 * transaction may still arrive.
 */
import type { Hex } from 'viem';
import { keccak256, serializeTransaction } from 'viem/utils';
import { pendingTransactionsKey, storage } from '@/storage/syncStorage';
import type { RequestArguments, SignedTransaction } from '@/wallet/adapter';
import { wasSpedUp } from '@/wallet/pendingTransactions';
import { findDoubt, unlessUnsent, whyHeldUp } from '@/wallet/transactions/inDoubt';
import { broadcast } from './broadcast';
import { type ChainTransactions, sendSigned, signNext } from './transactionOrder';
import { withFilledTransactions } from './withFilledTransactions';

const signed = serializeTransaction({ chainId: 8453, nonce: 4, maxFeePerGas: 2n });
/**
 * A transaction's hash is the keccak256 of its serialized bytes, so it is known before any node
 * answers.
 */
const hash = keccak256(signed);

/**
 * The extra fields set the kinds of failure apart: a node's refusal has a `code`, a server error a
 * `status`, and a lost connection neither.
 */
const failure = (message: string, fields?: object) => Object.assign(new Error(message), fields);
const offline = failure('Failed to fetch');
const serverError = failure('HTTP request failed', { status: 500 });
const noFunds = failure('insufficient funds', { code: -32000 });
/**
 * An error in form only: it says that a node already has these bytes.
 */
const duplicate = failure('already known', { code: -32000 });

/**
 * Some transaction with this nonce has been mined, and it may be this very one, so the error alone
 * doesn't prove a failure.
 */
const outdated = failure('nonce too low', { code: -32000 });
/**
 * A node holds a transaction with the same nonce and wants a higher fee to replace it. The one it
 * holds may be an earlier try.
 */
const underpriced = failure('replacement transaction underpriced', { code: -32000 });
const rival = { hash: '0x51' } as const;

/**
 * `unsent` is undefined because the tests turn a rejection into undefined, while doubt arrives as
 * a value.
 */
const outcomes = { sent: { hash }, 'in doubt': { hash, nonce: 4, isInDoubt: true }, unsent: undefined };

// The last answer of each list repeats.
test.each<[string, unknown[], unknown[], keyof typeof outcomes, number]>([
  ['taken', [hash], [], 'sent', 1],
  ['refused', [noFunds], [null], 'unsent', 1],
  ['refused, and no look-up', [noFunds], [offline], 'unsent', 1],
  ['response lost', [offline], [{ hash }], 'sent', 1],
  ['request lost once', [offline, hash], [null], 'sent', 2],
  ['refused as a duplicate', [duplicate], [null, { hash }], 'sent', 2],
  ['a duplicate that look-ups miss', [serverError, duplicate], [null], 'in doubt', 3],
  ['server errors, and a node that has nothing yet', [serverError], [null], 'in doubt', 3],
  ['server errors throughout', [serverError], [serverError], 'in doubt', 3],
  ['garbage throughout', [{}], [{}], 'in doubt', 3],
  ['an unanswered request may yet arrive', [offline, noFunds], [null], 'in doubt', 3],
  ['a used nonce, maybe by this one', [outdated], [null], 'in doubt', 3],
  [
    'underpriced, and the node keeps what it was to replace',
    [underpriced],
    [null, null, null, rival],
    'unsent',
    3,
  ],
  ['underpriced, maybe because of an earlier try', [underpriced], [null], 'in doubt', 3],
  ['underpriced once it may have arrived', [offline, underpriced], [null, null, null, rival], 'in doubt', 3],
  ['known to a node that look-ups miss', [duplicate], [null, null, null, rival], 'in doubt', 3],
])('%s', async (_name, sends, lookUps, outcome, sendCount) => {
  const sent: unknown[] = [];
  const request = async ({ method, params }: RequestArguments) => {
    const answers = method === 'eth_sendRawTransaction' ? sends : lookUps;
    if (answers === sends) sent.push(params);
    // Uses up the row's own list: `[null, { hash }]` answers the first look-up with null and the
    // later ones with the hash.
    const answer = answers.length > 1 ? answers.shift() : answers[0];
    if (answer instanceof Error) throw answer;
    return answer;
  };
  // No pause, so the tries follow at once. The rival is the transaction that this one was to
  // replace.
  const sending = broadcast(request, signed, { pause: 0, rival: rival.hash });
  expect(await unlessUnsent(sending).catch(() => undefined)).toEqual(outcomes[outcome]);
  // Each try has to carry the same bytes: however many arrive, they are one transaction with one
  // hash.
  expect(sent).toEqual(Array(sendCount).fill([signed]));
});

test('what no node got before the app fell asleep does not go out when it wakes', async () => {
  // Takes hold of the real clock first; calling `Date.now()` inside the mock would call the mock
  // itself without end.
  const { now } = Date;
  const request = jest.fn(async ({ method }: RequestArguments) => {
    if (method !== 'eth_sendRawTransaction') return null;
    // The clock leaps an hour while the request is under way, as it would if the app slept before
    // the failure came back.
    jest.spyOn(Date, 'now').mockImplementation(() => now() + 3_600_000);
    throw offline;
  });
  // In doubt and not unsent: the request failed without an answer, so a node may have it all the
  // same.
  expect(await unlessUnsent(broadcast(request, signed, { pause: 0 }))).toEqual(outcomes['in doubt']);
  const sends = request.mock.calls.filter(([{ method }]) => method === 'eth_sendRawTransaction');
  expect(sends).toHaveLength(1);
  jest.restoreAllMocks();
});

/**
 * Nothing is listed and the first unused nonce is 0, so the results hang on `sent` and on the
 * nonce that signing picks by itself.
 */
const noneListed = { findListed: () => undefined, firstUnused: () => 0, wasSpedUp };
/**
 * The fee of 9 against 2 in `signed` gives other bytes, and so another hash, even for the same
 * nonce 4.
 */
const signWith = (nonce: number) => serializeTransaction({ chainId: 8453, nonce, maxFeePerGas: 9n });

// `counted` is the nonce that signing falls back on: 5 when the transaction with nonce 4 has been
// counted, 4 when it hasn't. `nonce` is what the next transaction must get, and the row without
// one expects an error.
test.each<[string, { counted: number; age?: number; answer: unknown; nonce?: number }]>([
  ['counted', { counted: 5, answer: offline, nonce: 5 }],
  ['not counted, and taken when sent again', { counted: 4, answer: hash, nonce: 5 }],
  ['not counted, and mined unseen', { counted: 4, answer: outdated, nonce: 5 }],
  ['not counted, and refused when sent again', { counted: 4, answer: noFunds, nonce: 4 }],
  ['not counted, and still in doubt', { counted: 4, answer: offline }],
  ['not counted for minutes', { counted: 4, age: 200_000, answer: offline, nonce: 4 }],
  ['in doubt when the clock was set back', { counted: 4, age: -3_600_000, answer: offline, nonce: 4 }],
])('the last transaction was %s', async (_name, { counted, age = 0, answer, nonce }) => {
  // Fake timers hold `Date` as well, so the age set below is exact, and the waits between tries
  // take no real time.
  jest.useFakeTimers();
  const request = async ({ method }: RequestArguments) => {
    if (method !== 'eth_sendRawTransaction') return null;
    return answer instanceof Error ? Promise.reject(answer) : answer;
  };
  // A negative age puts the time of sending in the future, which is what a clock set back an hour
  // looks like.
  const transactions = {
    sent: new Map([[4, { signed, time: Date.now() - age }]]),
    ...noneListed,
  };
  // Takes the nonce it is handed and otherwise the counted one, so the signed result shows which
  // of them was used.
  const sign = async (fields?: { nonce: Hex }) => signWith(Number(fields?.nonce ?? counted));
  // The error is caught here, before the timers run, since a rejection during that wait would
  // otherwise count as unhandled.
  const outcome = signNext(transactions, sign, request).catch(error => error);
  await jest.runAllTimersAsync();
  jest.useRealTimers();
  if (nonce !== undefined) return expect(await outcome).toBe(signWith(nonce));
  // Nothing of the new transaction has been sent.
  expect(whyHeldUp(await outcome)).toMatch("hasn't arrived yet");
  expect(findDoubt(await outcome)).toBeUndefined();
});

// A replacement has the nonce of what it replaces, so the next transaction gets 5 either way. What
// differs is which bytes go out again first: the replacement while it is under way, the original
// once the replacement is refused.
test.each(['under way', 'refused'])('a transaction after a replacement that is %s', async state => {
  const transactions = { sent: new Map([[4, { signed, time: Date.now() }]]), ...noneListed };
  const replacement = signWith(4);
  // Lets the test decide when, and how, the replacement is answered.
  const answer = Promise.withResolvers<Hex>();
  const replacing = sendSigned(transactions, replacement, () => answer.promise).catch(error => error);
  if (state === 'refused') {
    answer.reject(noFunds);
    // The refusal has to be dealt with before `signNext` starts, or the replacement would still be
    // under way.
    await replacing;
  }

  const sent: Hex[] = [];
  const node = async ({ params }: RequestArguments) => {
    const [bytes] = params as [Hex];
    sent.push(bytes);
    return keccak256(bytes);
  };
  const sign = async (fields?: { nonce: Hex }) => signWith(Number(fields?.nonce ?? 4));
  expect(await signNext(transactions, sign, node)).toBe(signWith(5));
  expect(sent).toEqual([state === 'refused' ? signed : replacement]);
  // Ends the replacement that was left waiting; after a refusal this has no effect, since a
  // promise settles once.
  answer.resolve(keccak256(replacement));
  await replacing;
});

test.each<[string, unknown, number]>([
  ['nobody got', offline, 4],
  ['a node has taken', hash, 5],
])('a payment that %s is not sent again once it is forgotten', async (_name, answer, nonce) => {
  // `findListed` reads this same array, so emptying it later is what makes the payment forgotten.
  const list = [{ signed, time: Date.now(), isPayment: true }];
  const transactions = { ...noneListed, sent: new Map(), findListed: () => list[0] };
  const sends: unknown[] = [];
  const node = async ({ method, params }: RequestArguments) => {
    if (method !== 'eth_sendRawTransaction') return null;
    sends.push(params);
    // While it is under way.
    list.length = 0;
    if (answer instanceof Error) throw answer;
    return answer;
  };
  const outcome = await unlessUnsent(sendSigned(transactions, signed, node));
  expect(outcome.isInDoubt ?? false).toBe(answer !== hash);

  const sign = async (fields?: { nonce: Hex }) => signWith(Number(fields?.nonce ?? 4));
  expect(await signNext(transactions, sign, node)).toBe(signWith(nonce));
  // Still a single send after `signNext`. The forgotten payment's nonce 4 is given out again if
  // nobody answered for it, and 5 follows if a node took it.
  expect(sends).toEqual([[signed]]);
});

// The undo is expected only for a plain refusal. Once something else has nonce 4, a refusal of the
// first bytes doesn't settle what happened, so the listing stays.
test.each<[string, unknown, string[], keyof typeof outcomes]>([
  ['taken', hash, ['listed', 'asked'], 'sent'],
  ['refused', noFunds, ['listed', 'asked', 'undone'], 'unsent'],
  ['refused after it was replaced', noFunds, ['listed', 'asked'], 'in doubt'],
  ['refused after another tab sped it up', noFunds, ['listed', 'asked'], 'in doubt'],
  ['cut off, and not sent again since it was replaced', offline, ['listed', 'asked'], 'in doubt'],
])('a transaction is listed before a node has it: %s', async (name, answer, steps, outcome) => {
  const transactions: ChainTransactions = { sent: new Map(), ...noneListed };
  const seen: string[] = [];
  const request = async ({ method }: RequestArguments) => {
    if (method !== 'eth_sendRawTransaction') return null;
    seen.push('asked');
    // Puts another transaction with nonce 4 in the record while the node is still being asked.
    if (name.endsWith('replaced')) transactions.sent.set(4, { signed: signWith(4), time: Date.now() });
    // Another tab doesn't share the map, so its speed-up shows only in storage, under the hash of
    // the transaction it replaced.
    if (name.endsWith('sped it up'))
      storage.set(pendingTransactionsKey, JSON.stringify([{ txHash: hash, serialized: signWith(4) }]));
    return answer instanceof Error ? Promise.reject(answer) : answer;
  };
  const onSigned = async (listed: SignedTransaction) => {
    expect(listed).toEqual({ hash, nonce: 4, serialized: signed });
    seen.push('listed');
    return () => seen.push('undone');
  };
  const sending = sendSigned(transactions, signed, request, onSigned);
  expect(await unlessUnsent(sending).catch(() => undefined)).toEqual(outcomes[outcome]);
  expect(seen).toEqual(steps);
  // The other tests use the same `wasSpedUp`, so an entry left in storage could change their
  // outcome.
  storage.delete(pendingTransactionsKey);
});

test.each<[string, bigint, keyof typeof outcomes]>([
  ['another one', 1n, 'unsent'],
  ['an earlier try of the same', 0n, 'in doubt'],
])('a transaction that fails to outbid %s', async (_name, value, outcome) => {
  // With `value` 0 this differs from `signed` only in its fee, 9 against 2, which makes it a try
  // of the same transfer. With 1 it is another transaction, so failing to outbid it leaves
  // `signed` unsent.
  const pending = serializeTransaction({ chainId: 8453, nonce: 4, maxFeePerGas: 9n, value });
  const node = async ({ method, params }: RequestArguments) => {
    if (method === 'eth_sendRawTransaction') throw underpriced;
    // Look-ups find the pending transaction by its hash and answer null for `signed`.
    return (params as unknown[])[0] === keccak256(pending) ? { hash: keccak256(pending) } : null;
  };
  const transactions = { sent: new Map([[4, { signed: pending, time: Date.now() }]]), ...noneListed };
  jest.useFakeTimers();
  const sending = unlessUnsent(sendSigned(transactions, signed, node)).catch(() => undefined);
  await jest.runAllTimersAsync();
  jest.useRealTimers();
  expect(await sending).toEqual(outcomes[outcome]);
});

test.each([
  [{ gasPrice: '0x5' }, { type: '0x0' }, { gasPrice: '0x5' }],
  [{ gas: '0x6', maxFeePerGas: '0x5' }, {}, { gasLimit: '0x6', maxFeePerGas: '0x5' }],
])('the kit fills in only what is missing of %j', async (given, type, limits) => {
  // 900 throughout, so that what the kit filled in stands out from the given 5 and 6.
  const costly = { nonce: 7, gasLimit: 900n, gasPrice: 900n, maxFeePerGas: 900n };
  const steps: unknown[] = [];
  const kit = {
    request: async ({ method, params }: RequestArguments) => {
      steps.push([method, params]);
      return method === 'eth_populateTransactionRequest' ? costly : signed;
    },
  };
  const { request } = withFilledTransactions(kit);
  expect(await request({ method: 'eth_signTransaction', params: [given] })).toBe(signed);
  // A given `gasPrice` adds type 0x0 to the request to be filled. Given values then win over the
  // 900s, with `gas` handed on as `gasLimit`, and the nonce 7 comes from the kit.
  expect(steps).toEqual([
    ['eth_populateTransactionRequest', [{ ...given, ...type }]],
    ['eth_signTransaction', [{ ...costly, ...limits }]],
  ]);
});
