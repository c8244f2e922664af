// Payments from two tabs, while nodes lag behind, fail, and lose answers.
import { createPublicClient, custom, type Hex, keccak256, parseTransaction, toHex } from 'viem';
import { privateKeyToAccount } from 'viem/accounts';
import { createFakeWalletService } from '@/testing/fakeWalletService';
import { renderWithApi } from '@/testing/renderWithApi';
import type { RequestArguments } from '@/wallet/adapter';
import { base } from '@/wallet/chains';
import { readPendingTransactions, usePendingTransactionEdits } from '@/wallet/pendingTransactions';
import type { EthereumRpc } from '@/wallet/rpc/createEthereumRpc';
import { findOutcome } from './replaceTransaction';
import { resendPayments } from './resendPayments';
import { type SendProgress, sendTransaction } from './sendTransaction';

/**
 * The key is the hash of a constant, so the address and the signatures are the same on each run.
 */
const account = privateKeyToAccount(keccak256('0x01'));
const from = account.address.toLowerCase() as Hex;
/**
 * The last two characters must differ, since keyOf tells payees apart by them. Two payees and two
 * amounts make four kinds of payment, so twelve steps are bound to repeat some if they pay more
 * than four times.
 */
const payees = [
  '0x00000000000000000000000000000000000000b1',
  '0x00000000000000000000000000000000000000b2',
] as const;

/**
 * A linear congruential generator: the state stays within 31 bits, and the result is a whole
 * number from 0 to limit - 1. Seed 1 gives 1,103,527,590 first, about 0.51 of the range, so a
 * limit of 2 yields 1. One sequence serves the chain and the steps alike, so an additional draw
 * anywhere changes everything after it.
 */
const createRandom = (seed: number) => {
  let state = seed;
  return (limit: number) => {
    state = (Math.imul(state, 1_103_515_245) + 12_345) & 0x7fffffff;
    return Math.floor((state / 0x80000000) * limit);
  };
};
type Random = ReturnType<typeof createRandom>;

const nodeError = (message: string, code = -32000) => Object.assign(new Error(message), { code });
/**
 * These leave open whether the transaction arrived: send throws them both after taking it and
 * without taking it.
 */
const lost = [
  new Error('Failed to fetch'),
  Object.assign(new Error('HTTP request failed'), { status: 502 }),
  nodeError('context deadline exceeded'),
  nodeError('Internal error', -32603),
];

/**
 * The gas equals what the chain estimates, so a payment is never refused for its limit. Equal fees
 * also mean that no payment can outbid another with the same nonce.
 */
const limits = { gas: 21_000n, maxFeePerGas: 2n, maxPriorityFeePerGas: 1n };

const blockTime = 2000;
const longestLag = 7000;

/** One chain behind several nodes, each of which may lag. */
const createChain = (random: Random) => {
  // The chain's clock starts here, so the fake timers have to be installed first.
  const start = Date.now();
  const taken: { raw: Hex; hash: Hex; nonce: number; takenAt: number }[] = [];
  const chain = { isInOrder: false };

  const blockAt = (time: number) => Math.floor((time - start) / blockTime);
  /** A transaction is mined in the block after it and all before it have been taken. */
  const blockOf = (nonce: number) => {
    // Nonces in the list are unique, so more than `nonce` entries up to this one means that none
    // is missing. With 0 and 2 taken, nonce 2 finds two entries, which isn't more than 2, and
    // stays unmined until 1 arrives.
    const earlier = taken.filter(transaction => transaction.nonce <= nonce);
    return earlier.length > nonce
      ? blockAt(Math.max(...earlier.map(({ takenAt }) => takenAt))) + 1
      : Infinity;
  };
  const minedUntil = (block: number) => taken.filter(({ nonce }) => blockOf(nonce) <= block);

  const take = (raw: Hex) => {
    const { nonce = 0 } = parseTransaction(raw);
    const hash = keccak256(raw);
    // The first transaction with a nonce keeps it for good. One that is mined already gets "nonce
    // too low", even if the very same bytes come again.
    const former = taken.find(transaction => transaction.nonce === nonce);
    if (former && blockOf(nonce) <= blockAt(Date.now())) throw nodeError('nonce too low');
    if (former)
      throw nodeError(former.hash === hash ? 'already known' : 'replacement transaction underpriced');
    taken.push({ raw, hash, nonce, takenAt: Date.now() });
    return hash;
  };

  const send = (raw: Hex) => {
    // Of eight fates, 0 to 2 take the transaction and answer, 3 refuses it, 4 drops it and 5 to 7
    // take it, the last four without a usable answer. Fate 3 counts as a lost answer if the chain
    // has the transaction already, because a refusal would then be untrue.
    const fate = chain.isInOrder ? 0 : random(8);
    if (fate < 3) return take(raw);
    if (fate === 3 && !taken.some(({ hash }) => hash === keccak256(raw)))
      throw nodeError('insufficient funds for gas * price + value');
    if (fate > 4) take(raw);
    throw lost[random(lost.length)];
  };

  const describe = ({ raw, hash, nonce }: (typeof taken)[number]) => {
    const { to, value = 0n } = parseTransaction(raw);
    const block = blockOf(nonce);
    // A transaction behind a gap, or not mined yet by this count, must look pending; Infinity has
    // no hexadecimal form, so it becomes null.
    const blockNumber = block === Infinity ? null : toHex(block);
    return {
      hash,
      from,
      to,
      value: toHex(value),
      input: '0x',
      nonce: toHex(nonce),
      blockNumber,
      type: '0x2',
    };
  };

  const read = (method: string, [first, second]: unknown[]) => {
    // Each read draws its own lag of up to 6,999 ms, more than three blocks, so a later answer can
    // be older than the one before it.
    const time = Date.now() - (chain.isInOrder ? 0 : random(longestLag));
    const latest = blockAt(time);
    const known = taken.filter(({ takenAt }) => takenAt <= time);
    switch (method) {
      case 'eth_blockNumber':
        return toHex(latest);
      case 'eth_getTransactionByHash': {
        const found = known.find(({ hash }) => hash === first);
        return found ? describe(found) : null;
      }
      case 'eth_getTransactionReceipt': {
        const found = minedUntil(latest).find(({ hash }) => hash === first);
        return found ? { transactionHash: found.hash, status: '0x1', logs: [] } : null;
      }
      case 'eth_getTransactionCount': {
        const block = second === 'latest' || second === 'pending' ? latest : Number(second);
        // Mined nonces run from 0 without gaps, so their number is the next free nonce. For
        // "pending" it moves on through known ones: with 0 and 1 mined and 2 and 4 known, the
        // answer is 3.
        let count = minedUntil(block).length;
        while (second === 'pending' && known.some(({ nonce }) => nonce === count)) count += 1;
        return toHex(count);
      }
      case 'eth_getBlockByNumber':
        return {
          number: first,
          transactions: taken.filter(({ nonce }) => blockOf(nonce) === Number(first)).map(describe),
        };
      default:
        throw new Error(`Unexpected ${method}`);
    }
  };

  const request = async ({ method, params }: RequestArguments) => {
    const [first, second] = (params ?? []) as unknown[];
    if (method === 'eth_sendRawTransaction') return send(first as Hex);
    // The check of the fee comes before anything is signed.
    if (method === 'eth_estimateGas') return toHex(limits.gas);
    if (method === 'eth_getBlockByNumber' && first === 'latest') return { transactions: [] };
    // One read in ten fails. Sending has returned above, since it draws its own fate.
    if (!chain.isInOrder && !random(10)) throw lost[0];
    return read(method, [first, second]);
  };
  // The same object is extended, not copied, because the functions above read isInOrder from it
  // after the run has changed it.
  return Object.assign(chain, { request, mined: () => minedUntil(blockAt(Date.now())).map(describe) });
};
type Chain = ReturnType<typeof createChain>;

const openTab = (chain: Chain) => {
  const tab = { isClosed: false };
  const request = async (args: RequestArguments): Promise<unknown> => {
    if (tab.isClosed) throw lost[0];
    const answer = await chain.request(args);
    // The chain has acted on the request by now, but a tab that closed meanwhile must not learn of
    // it.
    if (tab.isClosed) throw lost[0];
    return answer;
  };
  const { users, answer, broadcast, openWallet } = createFakeWalletService();
  const wallet = {
    address: account.address,
    chainId: 'eip155:10',
    recoveryMethod: 'recovery-encryption-key',
  };
  users.set('7', { id: '7', createdAt: 0, wallet });
  answer.mockImplementation(async ({ method, params }) => {
    if (method !== 'eth_signTransaction') return request({ method, params });
    const [{ to, value, nonce }] = params as [{ to: Hex; value: Hex; nonce?: Hex }];
    // Without a given nonce, the wallet asks a node that may lag, so two payments can get the same
    // one. If payee and amount match too, the signed bytes and the hash are identical, and the
    // chain sees a single payment.
    const next = nonce ?? (await request({ method: 'eth_getTransactionCount', params: [from, 'pending'] }));
    return account.signTransaction({
      chainId: base.id,
      to,
      value: BigInt(value),
      nonce: Number(next),
      ...limits,
    });
  });
  broadcast.mockImplementation(
    async raw => (await request({ method: 'eth_sendRawTransaction', params: [raw] })) as Hex,
  );
  // No retries in the transport, so each failure reaches the code under test.
  const getPublicClient = (async () =>
    createPublicClient({
      chain: base,
      pollingInterval: 1000,
      transport: custom({ request }, { retryCount: 0 }),
    })) as unknown as EthereumRpc['getPublicClient'];
  return Object.assign(tab, { wallet: openWallet(), getPublicClient });
};

/**
 * Takes the bigint of a payment and the hexadecimal of a mined transaction: 2n and '0x2' to the
 * first payee both give "2 to b1".
 */
const keyOf = ({ to, value }: { to?: string | null; value: bigint | Hex }) =>
  `${Number(value)} to ${to?.slice(-2)}`;

const run = async (seed: number) => {
  const { result, unmount } = await renderWithApi(usePendingTransactionEdits, {});
  const edits = result.current;
  // Seeds start 10,000 seconds apart, while a run takes at most 12 × 59 + 320 = 1,028 seconds of
  // fake time, so the times of two runs never overlap.
  jest.useFakeTimers({ now: seed * 10_000_000 });
  const random = createRandom(seed);
  const chain = createChain(random);
  const tabs = [openTab(chain), openTab(chain)];
  const payments: { key: string; state?: SendProgress['txState'] }[] = [];

  const pay = (index: number) => {
    const tab = tabs[index] ?? openTab(chain);
    const payment: (typeof payments)[number] = { key: '' };
    const to = payees[random(2)] ?? payees[0];
    const value = BigInt(1 + random(2));
    payment.key = keyOf({ to, value });
    payments.push(payment);
    const tools = {
      ...edits,
      createWalletClient: tab.wallet.createWalletClient,
      getPublicClient: tab.getPublicClient,
      recordTransaction: async () => {},
      trackEvent: () => {},
    };
    const metadata = { type: 'send', target: { type: 'address', address: to } } as const;
    const data = { account: from, chain: base, to, value, metadata, ...limits };
    // Not awaited, so payments overlap. Once the tab is closed, the state stays at what it last
    // showed.
    void sendTransaction(tools, data, ({ txState }) => {
      if (!tab.isClosed) payment.state = txState;
    });
  };

  const wait = async (seconds: number) => {
    for (let second = 0; second < seconds; second += 1) {
      // Going second by second lets polls and their promises settle in between. Resending starts
      // at second 0 of each wait, so even a wait of one second triggers it, and a wait of none
      // doesn't.
      await jest.advanceTimersByTimeAsync(1000);
      if (second % 20 === 0)
        for (const { getPublicClient } of tabs) void resendPayments(getPublicClient, undefined);
    }
  };

  for (let step = 0; step < 12; step += 1) {
    const index = random(2);
    // One step in six closes the tab and opens a fresh one in its place; payments of the old tab
    // keep their reference to it, and so lose their connection.
    if (random(6)) pay(index);
    else {
      Object.assign(tabs[index] ?? {}, { isClosed: true });
      tabs[index] = openTab(chain);
    }
    await wait(random(3) ? random(4) : random(60));
  }
  // From here on nothing lags or fails, and the wait outlasts the 180 seconds after which
  // followTransaction gives up.
  chain.isInOrder = true;
  await wait(300);

  const mined = chain.mined();
  // States that count neither as paid nor as unknown, such as a failure to send, claim that no
  // money moved, so the chain must not show such a payment.
  const count = (key: string, ...states: (SendProgress['txState'] | undefined)[]) =>
    payments.filter(payment => payment.key === key && states.includes(payment.state)).length;
  const summary = [...new Set(payments.map(({ key }) => key))].map(key => ({
    key,
    times: mined.filter(transaction => keyOf(transaction) === key).length,
    paid: count(key, 'succeeded'),
    /** Closed on the way, or lost from sight. */
    unknown: count(key, undefined, 'pending', 'error-monitoring'),
  }));
  const unpaid = readPendingTransactions(undefined).filter(
    ({ txHash }) => !mined.some(({ hash }) => hash === txHash),
  );
  // Whoever closed the tab of one that lost its place to another payment learns of it in the wallet's activity.
  const fates = Promise.all(unpaid.map(payment => findOutcome(openTab(chain), payment)));
  // findOutcome sleeps a second between at most ten looks. Awaiting it before the fake clock moves
  // would hang forever.
  await wait(20);
  const waiting = (await fates).filter(outcome => outcome !== 'replaced');
  // Records outlive the run, so the next seed would find them.
  for (const { txHash } of readPendingTransactions(undefined)) await edits.removePendingTransaction(txHash);
  jest.useRealTimers();
  await unmount();
  return { summary, waiting: waiting.length };
};

const seeds = [...Array.from({ length: 20 }, (_, index) => index + 1), 5013];

test.each(seeds)('payments of seed %i', async seed => {
  const { summary, waiting } = await run(seed);
  for (const { times, paid, unknown } of summary) {
    // Otherwise two payments have become one.
    expect(times).toBeGreaterThanOrEqual(paid);
    // Otherwise one was made twice, or was called unsent.
    expect(times).toBeLessThanOrEqual(paid + unknown);
  }
  // With no success at all, the bounds above could hold without proving anything.
  expect(summary.some(({ paid }) => paid > 0)).toBe(true);
  expect(waiting).toBe(0);
});
