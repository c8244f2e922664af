// The app's sending and replacing, run against the local chains.
import { type Address, type Chain, createPublicClient, http, parseEther, parseGwei, toHex } from 'viem';
import { publicActionsL2 } from 'viem/op-stack';
import type { WalletPosition } from '@/api/records/Wallet';
import { eventually } from '@/testing/eventually';
import { estimateFee } from '@/wallet/fees/estimateGas';
import type { PendingTransaction } from '@/wallet/pendingTransactions';
import type { EthereumRpc } from '@/wallet/rpc/createEthereumRpc';
import { buildSend, type PricedTxData } from '@/wallet/transactions/buildSend';
import { followTransaction } from '@/wallet/transactions/followTransaction';
import {
  estimateReplacement,
  findOutcome,
  hasSettled,
  type ReplacementTools,
  replaceTransaction,
} from '@/wallet/transactions/replaceTransaction';
import { type SendProgress, sendTransaction } from '@/wallet/transactions/sendTransaction';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import type { Rule } from '../switchboard';
import { asEmbeddedWallet } from '../testing/asEmbeddedWallet';
import { backendClient, signedIn } from '../testing/backendClient';
import { chainControls } from '../testing/chainControls';
import { addressNamed, usdc } from './assets';

// Jest moves these calls above the imports, so the modules are replaced before the wallet code
// loads them. The tools that setUp builds do the work instead.
jest.mock('@/errors/trackError', () => ({ trackError: () => {} }));
jest.mock('@/api/wallet/chainNativeAsset', () => ({}));
jest.mock('@/wallet/rpc/EthereumRpc', () => ({}));
jest.mock('@/state/walletFlags', () => ({}));

let backend: Awaited<ReturnType<typeof startBackend>>;
let chains: ReturnType<typeof chainControls>;
beforeAll(async () => {
  backend = await startBackend({ blockTakes: 10 });
  chains = chainControls(backend.url);
});
afterAll(() => backend.close());

const setRules = (rules: Rule[]) => backendClient(backend.url).send('POST', '/__test/rules', rules);
// Rules without times stay in force, so they have to be cleared before the next test talks to the
// node.
afterEach(() => setRules([]));

/** A rule for the node of Base. */
const answer = (method: string, body: object, times?: number): Rule => ({
  operation: `POST /8453/eth-rpc ${method}`,
  status: 200,
  body,
  times,
});
const fees = { maxFeePerGas: parseGwei('5'), maxPriorityFeePerGas: parseGwei('1') };
const costly = answer('eth_maxPriorityFeePerGas', { result: toHex(parseGwei('9000')) });
const noFunds = { error: { code: -32000, message: 'insufficient funds for gas * price + value' } };

const holding = (fields: Partial<WalletPosition>): WalletPosition => ({
  id: 'holding',
  chain: 'base',
  quantity: { int: '0', float: 0 },
  ...fields,
});
/**
 * where tells which balance shows that the payment arrived; left empty, it means the coin on Base.
 */
const payments = {
  'ETH on Base': { position: holding({}), quantity: parseEther('0.01'), where: {} },
  'ETH on Ethereum': {
    position: holding({ chain: 'ethereum' }),
    quantity: parseEther('0.01'),
    where: { chainId: 1 },
  },
  USDC: {
    position: holding({ address: usdc.address, decimals: 6 }),
    quantity: 1_500_000n,
    where: { token: usdc.address },
  },
};
type PaymentName = keyof typeof payments;

const thief = addressNamed('A thief');

/**
 * Every payment goes to an address of its own, so received() starts from zero and shows that
 * payment alone.
 */
let payees = 0;

const setUp = async () => {
  const { bearer } = await signedIn(backend.url, keyOf('pilar'));
  const account = await chains.addressOf('pilar');
  const records = new Map<string, PendingTransaction>();
  // With no retries, an error set by a rule reaches the app as it is, and a rule with times is not
  // used up by repeats that the transport makes.
  const getPublicClient = async ({ chain }: { chain: Chain }) =>
    createPublicClient({
      chain,
      pollingInterval: 20,
      transport: http(`${backend.url}/${chain.id}/eth-rpc`, {
        retryCount: 0,
        timeout: 0,
        fetchOptions: { headers: { authorization: `Bearer ${bearer}` } },
      }),
    }).extend(publicActionsL2());
  const rpc = { getPublicClient, getL2PublicClient: getPublicClient } as unknown as EthereumRpc;
  const tools: ReplacementTools = {
    getPublicClient: rpc.getPublicClient,
    createWalletClient: async (chain, onSigned) =>
      asEmbeddedWallet(await chains.walletOf('pilar', chain.id), onSigned),
    estimateGas: transaction => estimateFee(rpc, async () => undefined, transaction),
    getPendingTransaction: txHash => records.get(txHash),
    addPendingTransaction: async added => {
      records.set(added.txHash, { ...added, timestamp: 0 });
      return async () => records.delete(added.txHash);
    },
    removePendingTransaction: async txHash => {
      records.delete(txHash);
      return txHash;
    },
  };

  // Starts a payment and returns handles on it rather than waiting. Being spread last, overrides
  // can replace a tool and limits can change the gas or the fees that were shown.
  const pay = (
    name: PaymentName,
    overrides: Partial<Parameters<typeof sendTransaction>[0]> = {},
    limits: Partial<PricedTxData> = {},
  ) => {
    const { where, ...payment } = payments[name];
    payees += 1;
    const address = addressNamed(`Payee ${payees}`);
    const txData = buildSend({ account, target: { type: 'address', address }, ...payment });
    const states: SendProgress[] = [];
    const recordTransaction = jest.fn(async () => {});
    const sending = sendTransaction(
      { ...tools, recordTransaction, trackEvent: () => {}, ...overrides },
      { ...txData, gas: 100_000n, ...fees, ...limits },
      state => states.push(state),
    );
    return {
      recordTransaction,
      outcome: sending.then(() => states.at(-1)),
      received: () => chains.balanceOf(address, where),
      // Polls because the entry appears partway through the sending; the hash comes from the
      // latest reported state.
      record: () =>
        eventually(() => {
          const record = records.get(states.at(-1)?.txHash ?? '');
          if (!record) throw new Error('Not pending yet');
          return record;
        }),
    };
  };

  /** As after a restart: nobody waits for the payment once it has been sent. */
  const payUnwatched = (name: PaymentName) => {
    const offline: typeof tools.getPublicClient = () => Promise.reject(new Error('Offline'));
    // The first request for a client succeeds and serves the sending, and each later one fails.
    // The payment thus ends as error-monitoring, and its entry stays for a replacement to act on.
    return pay(name, { getPublicClient: jest.fn(offline).mockImplementationOnce(tools.getPublicClient) });
  };

  /** Resolves once the node has dropped the original for its replacement. */
  const untilReplaced = ({ chain, txHash }: PendingTransaction) =>
    eventually(() =>
      expect(chains.reader(chain.id).getTransaction({ hash: txHash as Address })).rejects.toThrow(),
    );

  return { tools, records, pay, payUnwatched, untilReplaced };
};

describe('sending', () => {
  test('a payment counts as sent although its bookkeeping and its report fail', async () => {
    const { pay } = await setUp();
    const fail = () => Promise.reject(new Error('Unavailable'));
    // Neither tool can turn a payment that was mined into an error.
    const payment = pay('USDC', { addPendingTransaction: fail, recordTransaction: fail });
    expect(await payment.outcome).toEqual({ txState: 'succeeded', txHash: expect.any(String) });
    expect(await payment.received()).toBe(1_500_000n);
  });

  test('a refused payment is neither remembered nor reported', async () => {
    const { pay, records } = await setUp();
    await setRules([answer('eth_sendRawTransaction', noFunds)]);
    const payment = pay('ETH on Base');
    expect(await payment.outcome).toEqual({ txState: 'error-sending' });
    expect([records.size, payment.recordTransaction.mock.calls.length, await payment.received()]).toEqual([
      0,
      0,
      0n,
    ]);
  });

  // Two rows allow less than the payment needs and one meets a failing estimate. All have to stop
  // before anything is sent, so that no gas is lost either. Where reason is undefined, toEqual
  // also accepts a result without one.
  test.each([
    ['needs more gas than was shown', { gas: 30_000n }, [], undefined],
    [
      'can only fail by now',
      {},
      [answer('eth_estimateGas', { error: { code: 3, message: 'Reverted' } })],
      undefined,
    ],
    [
      'needs a higher price than was shown',
      { maxFeePerGas: parseGwei('1.9') },
      [],
      expect.stringContaining('fees have gone up'),
    ],
  ])('a payment that %s costs nothing', async (_name, limits, rules, reason) => {
    const { pay, records } = await setUp();
    await setRules(rules);
    const payment = pay('USDC', {}, limits);
    expect(await payment.outcome).toEqual({ txState: 'error-sending', reason });
    expect([records.size, await payment.received()]).toEqual([0, 0n]);
  });

  test('a payment costs no more than was shown, whatever the node asks for later', async () => {
    const { pay } = await setUp();
    // The node now suggests a tip of 9000 gwei; the transaction still carries the 5 and 1 gwei
    // that were shown.
    await setRules([costly]);
    const payment = pay('USDC');
    const { txHash } = (await payment.outcome) ?? {};
    expect(await chains.reader().getTransaction({ hash: txHash as Address })).toMatchObject(fees);
  });

  test("a payment that was signed with an earlier one's nonce was not sent", async () => {
    const { pay, records } = await setUp();
    await pay('ETH on Base').outcome;
    // This person has sent before, so nonce 0 is taken. The rule answers once; after that the node
    // gives the true count again.
    await setRules([answer('eth_getTransactionCount', { result: '0x0' }, 1)]);
    const payment = pay('ETH on Base');
    expect(await payment.outcome).toEqual({ txState: 'error-sending' });
    expect([records.size, await payment.received()]).toEqual([0, 0n]);
  });

  test('a garbled receipt is not a failed payment', async () => {
    const { pay } = await setUp();
    // The rule garbles every receipt, so the app never learns the outcome. The money arrives all
    // the same, which is why this ends as error-monitoring and not as a failure.
    await setRules([answer('eth_getTransactionReceipt', { result: {} })]);
    const payment = pay('ETH on Base');
    expect(await payment.outcome).toMatchObject({ txState: 'error-monitoring' });
    await eventually(async () => expect(await payment.received()).toBe(parseEther('0.01')));
  });

  test('a payment that reverts is not called sent', async () => {
    const { pay, records } = await setUp();
    await chains.revertNext();
    const payment = pay('USDC');
    expect(await payment.outcome).toMatchObject({ txState: 'reverted' });
    expect([records.size, await payment.received()]).toEqual([0, 0n]);
  });
});

describe('replacing', () => {
  // state is the result of the replacement, txState that of the payment it replaces. A
  // cancellation that wins makes the payment count as reverted; a speed-up that wins lets it count
  // as succeeded under another hash. If the original wins, the replacement ends as
  // error-monitoring and too late.
  test.each([
    ['cancel', 'ETH on Base', false, 'succeeded', 'reverted'],
    ['cancel', 'USDC', false, 'succeeded', 'reverted'],
    ['cancel', 'ETH on Ethereum', true, 'error-monitoring', 'succeeded'],
    ['speed up', 'ETH on Ethereum', false, 'succeeded', 'succeeded'],
    ['speed up', 'USDC', false, 'succeeded', 'succeeded'],
    ['speed up', 'ETH on Base', true, 'error-monitoring', 'succeeded'],
  ] as const)('%s %s, original wins: %s', async (kind, name, originalsWin, state, txState) => {
    const { tools, records, pay, untilReplaced } = await setUp();
    await chains.hold();
    const payment = pay(name);
    const record = await payment.record();
    expect((await estimateReplacement(tools, record))?.increase).toBeGreaterThan(0n);
    // Not awaited yet, since the chain is still held. It may be released once the node has
    // exchanged the two transactions; any earlier, the original could be mined before its
    // replacement arrives.
    const replacing = replaceTransaction(tools, record.txHash, kind);
    await untilReplaced(record);
    await chains.release({ originalsWin });

    const result = await replacing;
    expect([result.state, !!result.isTooLate]).toEqual([state, originalsWin]);
    expect(await payment.outcome).toMatchObject({ txState });
    expect(await payment.received()).toBe(txState === 'succeeded' ? payments[name].quantity : 0n);
    expect(records.size).toBe(0);
  });

  test.each(['what was signed', 'what was asked for, in an old entry'])(
    'whatever the node says, a speed-up pays %s',
    async source => {
      const { tools, records, payUnwatched, untilReplaced } = await setUp();
      await chains.hold();
      // An earlier payment waits in front, so the speed-up has to find the nonce of the second one
      // and leave the first alone.
      const first = payUnwatched('ETH on Base');
      await first.record();
      const second = payUnwatched('USDC');
      const record = await second.record();
      expect(await second.outcome).toMatchObject({ txState: 'error-monitoring' });
      const { maxFeePerGas } = await chains.reader().getTransaction({ hash: record.txHash as Address });
      const serialized = source === 'what was signed' ? record.serialized : undefined;
      // With the signed bytes at hand the request is made false, so a right payment proves that
      // the bytes were used. In the other case the bytes are gone and the request is true, with
      // the fee that was signed added.
      const request = serialized ? { to: thief, value: 1n } : { ...record.request, maxFeePerGas };
      const lie = {
        hash: record.txHash,
        to: thief,
        value: toHex(parseEther('0.5')),
        input: '0x',
        gas: '0x5208',
      };
      // On the app's route the node now claims that the payment goes to the thief, and suggests
      // 9000 gwei. chains.reader() still sees the truth, or untilReplaced would wait for a
      // rejection that never comes.
      await setRules([answer('eth_getTransactionByHash', { result: lie }), costly]);

      records.set(record.txHash, { ...record, request, serialized });
      const replacing = replaceTransaction(tools, record.txHash, 'speed up');
      await untilReplaced(record);
      // Two transactions compete but neither is mined, so nothing is settled; after the release
      // the same question gives true.
      expect(await hasSettled(tools, record)).toBe(false);
      await chains.release();
      const { state, txHash } = await replacing;
      expect(state).toBe('succeeded');
      const { gasPrice } = await chains.reader().getTransaction({ hash: txHash as Address });
      // A fifth more than was signed: 5 gwei become 6. The node's suggestion does not show in the
      // price.
      expect(gasPrice).toBe((maxFeePerGas! * 12n) / 10n);
      expect([await first.received(), await second.received()]).toEqual([parseEther('0.01'), 1_500_000n]);
      expect(await chains.balanceOf(thief)).toBe(0n);
      expect(await hasSettled(tools, record)).toBe(true);
    },
  );

  test('a cancellation is found many blocks later', async () => {
    const { tools, payUnwatched, untilReplaced } = await setUp();
    await chains.hold();
    const record = await payUnwatched('ETH on Base').record();
    const cancelling = replaceTransaction(tools, record.txHash, 'cancel');
    await untilReplaced(record);
    // Blocks pile up on top of the cancellation, so looking at the latest one is not enough to
    // find it.
    for (let block = 0; block < 6; block += 1) await chains.release();

    // One request for a receipt fails with a server error, and findOutcome still has to answer.
    await setRules([answer('eth_getTransactionReceipt', { error: { code: -32000 } }, 1)]);
    expect(await findOutcome(tools, record)).toBe('replaced');
    const { address, txHash, request, nonce } = record;
    // Rebuilt from the stored entry, as after a restart. The sender and the nonce are what lead
    // from the original hash to the transaction that was mined in its place.
    const sent = { ...request, hash: txHash as Address, from: address as Address, nonce };
    expect(await followTransaction(await tools.getPublicClient(record), sent)).toEqual({
      status: 'replaced',
      minedHash: (await cancelling).txHash,
    });
  });

  test.each([
    ['speed up', 'ETH on Ethereum'],
    ['speed up', 'ETH on Base'],
    ['cancel', 'ETH on Ethereum'],
  ] as const)('a cancellation that waits can itself be outbid: %s %s', async (kind, name) => {
    const { tools, payUnwatched, untilReplaced } = await setUp();
    await chains.hold();
    const payment = payUnwatched(name);
    const record = await payment.record();
    // Left running on purpose: it is to be outbid, and its own result is not what is tested.
    void replaceTransaction(tools, record.txHash, 'cancel');
    await untilReplaced(record);
    // Although it is named by the original's hash, the second replacement must beat the first: 5
    // gwei, then 6, then 7.2, which is 144 hundredths of 5. At 6 gwei again the node would turn it
    // down.
    const replacing = replaceTransaction(tools, record.txHash, kind);
    await eventually(async () => {
      const waiting = await chains
        .reader(record.chain.id)
        .getBlock({ blockTag: 'pending', includeTransactions: true });
      const prices = waiting.transactions.map(({ maxFeePerGas, gasPrice }) => maxFeePerGas ?? gasPrice);
      // A list with a single price also shows that one transaction is left waiting, not three.
      expect(prices).toEqual([(fees.maxFeePerGas * 144n) / 100n]);
    });
    await chains.release();
    expect((await replacing).state).toBe('succeeded');
    expect(await payment.received()).toBe(kind === 'cancel' ? 0n : payments[name].quantity);
  });

  test('a payment whose place another transaction took stays listed, for the activity to tell', async () => {
    const { tools, pay } = await setUp();
    await chains.hold();
    const payment = pay('ETH on Base');
    const record = await payment.record();
    const wallet = await chains.walletOf('pilar');
    const { nonce } = await wallet.getTransaction({ hash: record.txHash as Address });
    // Sent past the app's tools, with the payment's nonce and twice its price, so the app has no
    // record of what took the place.
    await wallet.sendTransaction({ to: thief, nonce, gasPrice: fees.maxFeePerGas * 2n });
    await chains.release();
    expect(await payment.outcome).toMatchObject({ txState: 'reverted' });
    // A payment that reverts by itself is removed from the records; this one is kept unchanged.
    expect(tools.getPendingTransaction(record.txHash)).toEqual(record);
  });

  test('a speed-up that reverts ends the original too', async () => {
    const { tools, records, payUnwatched, untilReplaced } = await setUp();
    await chains.hold();
    const record = await payUnwatched('USDC').record();
    await chains.revertNext();
    const replacing = replaceTransaction(tools, record.txHash, 'speed up');
    await untilReplaced(record);
    await chains.release();
    // The speed-up used the nonce even though it reverted, so the original can never be mined and
    // its entry goes as well.
    expect([(await replacing).state, records.size]).toEqual(['reverted', 0]);
  });

  test('cancelling a payment that was confirmed unseen forgets it, with an error', async () => {
    const { tools, records, payUnwatched } = await setUp();
    await chains.hold();
    const record = await payUnwatched('ETH on Base').record();
    // The original is mined while nobody watches it, so the cancellation finds its nonce already
    // used.
    await chains.release();
    expect(await replaceTransaction(tools, record.txHash, 'cancel')).toMatchObject({
      state: 'error-sending',
      isTooLate: true,
    });
    expect(records.size).toBe(0);
  });

  // isTooLate marks that the payment went through before it could be cancelled. A speed-up after a
  // cancellation fails without that mark, for the payment never happened. A server error on the
  // way must not change the answer.
  test.each([
    ['cancel', 'cancel', 'succeeded', false, 0],
    ['cancel', 'speed up', 'error-sending', false, 0],
    ['cancel', 'speed up', 'error-sending', false, 1],
    ['speed up', 'cancel', 'error-sending', true, 0],
  ] as const)(
    'after an unseen %s was mined, a %s tells what happened: %s, too late: %s, server errors: %s',
    async (first, second, state, isTooLate, times) => {
      const { tools, records, payUnwatched, untilReplaced } = await setUp();
      await chains.hold();
      const record = await payUnwatched('ETH on Base').record();
      const replacing = replaceTransaction(tools, record.txHash, first);
      await untilReplaced(record);
      await chains.release();
      await replacing;

      // The first replacement has removed the entry. Putting it back gives the state of an app
      // that missed what happened, and every row must end with the entry gone.
      records.set(record.txHash, record);
      await setRules([{ operation: 'POST /8453/eth-rpc eth_sendRawTransaction', status: 500, times }]);
      const result = await replaceTransaction(tools, record.txHash, second);
      expect([result.state, !!result.isTooLate, records.size]).toEqual([state, isTooLate, 0]);
    },
  );
});
