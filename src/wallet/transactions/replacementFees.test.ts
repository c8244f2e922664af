/*
 * Checks what it takes to replace a pending transaction, from the price to the sending. Tables
 * first pin down the fee arithmetic with small round numbers. Then replaceTransaction runs against
 * fake tools that record what would be sent, without a chain to confirm it. The last tests cover
 * how a lost transaction is told from one that nodes are slow to show, and how a raw request is
 * converted.
 */
import { type Hex, keccak256, TransactionNotFoundError } from 'viem';
import { mainnet } from '@/wallet/chains';
import type { PendingTransaction } from '@/wallet/pendingTransactions';
import { computeReplacementFees, feeIncrease, feesToOutbid, normalizeTransaction } from './replacementFees';
import { feesToReplace, type ReplacementTools, replaceTransaction } from './replaceTransaction';
import { wasNeverSent } from './wasNeverSent';

const gas = 21_000n;
const capped = { gas, maxFeePerGas: 100n, maxPriorityFeePerGas: 10n };

// The expected prices are the original plus a fifth, rounded down, so 101 becomes 121, unless the
// estimate is higher. A fifth of nothing is nothing, so a fee of 0 becomes 1 instead. An estimated
// total of gas × 150 stands for a price of 150.
test.each<[string, ...Parameters<typeof computeReplacementFees>, ReturnType<typeof computeReplacementFees>]>([
  ['a gas price is raised', { gasPrice: 101n }, {}, false, { gas, gasPrice: 121n }],
  [
    'the estimate is a floor',
    { gas, gasPrice: 100n },
    { estimatedFeeGwei: gas * 150n },
    false,
    { gas, gasPrice: 150n },
  ],
  [
    'a limit with room to spare does not lower the floor',
    { ...capped, gas: 3n * gas },
    { estimatedFeeGwei: gas * 150n, currentGasPrice: 150n },
    true,
    { gas: 3n * gas, gasPrice: 150n },
  ],
  [
    'each fee takes the larger',
    capped,
    { estimatedMaxFeePerGas: 150n, estimatedMaxPriorityFeePerGas: 5n },
    false,
    { gas, maxFeePerGas: 150n, maxPriorityFeePerGas: 12n },
  ],
  [
    'a priority fee of nothing is outbid too',
    { ...capped, maxPriorityFeePerGas: 0n },
    {},
    false,
    { gas, maxFeePerGas: 120n, maxPriorityFeePerGas: 1n },
  ],
  ['an OP-stack price outbids the fee cap', capped, { currentGasPrice: 50n }, true, { gas, gasPrice: 120n }],
  [
    'call data without a limit has no limit and no floor',
    { data: '0xa9059cbb' },
    { currentGasPrice: 50n, estimatedFeeGwei: gas * 150n },
    true,
    { gasPrice: 60n },
  ],
])('%s', (_, original, estimate, isOpStack, fees) => {
  // toEqual ignores properties that are undefined, so a missing gas limit may also be present as
  // undefined.
  expect(computeReplacementFees(original, estimate, isOpStack)).toEqual(fees);
});

test.each([
  ['likely to cost', 80n, 40n],
  ['allowed to cost, if it waits for prices to fall', 150n, 50n],
])(
  'the fee of a replacement is compared with what the original is %s',
  (_name, currentGasPrice, increase) => {
    // The replacement pays 120 in the first case and 150 in the second. The original would pay the
    // current price up to its cap of 100, so the differences per gas are 120 - 80 = 40 and 150 -
    // 100 = 50.
    const estimate = { currentGasPrice };
    const fees = computeReplacementFees(capped, estimate, true);
    expect(feeIncrease(capped, estimate, true, fees)).toBe(gas * increase);
  },
);

// A plain gas price counts as both the cap and the priority fee, so both have to be outbid.
test.each([
  [capped, { maxFeePerGas: 120n, maxPriorityFeePerGas: 12n }],
  [{ gasPrice: 100n }, { maxFeePerGas: 120n, maxPriorityFeePerGas: 120n }],
])('another transaction outbids %j with %j', (pending, fees) => {
  expect(feesToOutbid(pending)).toEqual(fees);
});

test('the place of a cancelled one costs more than its cancellation, which may have a gas price', async () => {
  const record = { request: capped, isCancelled: true } as unknown as PendingTransaction;
  // The cancellation raised the cap from 100 to 120. That counts as a gas price, and another fifth
  // makes 144 for both fees.
  expect(await feesToReplace(record)).toEqual({ maxFeePerGas: 144n, maxPriorityFeePerGas: 144n });
});

describe('a replacement', () => {
  const replace = async (
    kind: 'cancel' | 'speed up',
    { estimate = () => ({}), balance = 10n ** 18n }: { estimate?: () => object; balance?: bigint },
  ) => {
    const record = {
      address: '0xa1',
      chain: mainnet,
      nonce: 1,
      txHash: '0x01',
      request: { to: '0xb2', ...call },
    };
    // Without a gas limit, it reckons with the 21,000 of a plain transfer. The wording of the
    // error matters, since replaceTransaction recognizes a lack of funds by it.
    const sendTransaction = jest.fn(async ({ gas = 21_000n, maxFeePerGas = 0n }) => {
      if (gas * maxFeePerGas > balance) throw new Error('insufficient funds for gas * price + value');
      return '0x02';
    });
    const tools = {
      getPendingTransaction: () => record,
      addPendingTransaction: async () => () => {},
      // The address has to equal the record's, or the replacement is refused as coming from
      // another wallet.
      createWalletClient: async () => ({ account: { address: '0xa1' }, sendTransaction }),
      estimateGas: async () => estimate(),
      // Following the replacement fails at once, so the call ends right after sending. The result
      // still carries the new hash, as an error in monitoring.
      getPublicClient: () => Promise.reject(new Error('Offline')),
    } as unknown as ReplacementTools;
    const { txHash } = await replaceTransaction(tools, '0x01', kind);
    return { txHash, sent: sendTransaction.mock.lastCall?.[0] };
  };
  // Declared below its use in the helper, which only reads it once a test runs.
  const call = { data: '0xa9059cbb', gas: 90_000n, maxFeePerGas: 100n, maxPriorityFeePerGas: 10n };

  test.each([
    ['what blocks take by now', 250n, 250n],
    ['three times the original at most', 9000n, 300n],
  ])(
    'that is confirmed before its fee is known offers %s',
    async (_name, estimatedMaxFeePerGas, maxFeePerGas) => {
      const { sent } = await replace('speed up', { estimate: () => ({ estimatedMaxFeePerGas }) });
      expect(sent).toMatchObject({ gas: call.gas, maxFeePerGas, maxPriorityFeePerGas: 12n });
    },
  );

  test("that is confirmed before its fee is known doesn't go out hours later", async () => {
    // Kept from before the spy, because a mock that called Date.now would call itself.
    const { now } = Date;
    const estimate = () => {
      // The clock jumps an hour between the confirmation and the signature, far beyond the ten
      // minutes that refuseIfOld accepts.
      jest.spyOn(Date, 'now').mockImplementation(() => now() + 3_600_000);
      return {};
    };
    expect((await replace('speed up', { estimate })).sent).toBeUndefined();
    jest.restoreAllMocks();
  });

  test("cancels a payment although the rest can't pay for as much gas", async () => {
    // The balance is 9,000,000. At the raised fee of 120, a limit of 90,000 gas costs 10,800,000
    // and is refused, whereas the second attempt without a limit costs 2,520,000.
    const { txHash, sent } = await replace('cancel', { balance: call.gas * call.maxFeePerGas });
    expect(txHash).toBe('0x02');
    expect(sent).toMatchObject({ to: '0xa1', value: 0n, gas: undefined, maxFeePerGas: 120n });
  });
});

test.each([
  ['some nodes lack is still under way', '0x01', false],
  ['some nodes have with a higher fee is still under way', keccak256('0x02'), false],
  ['no node has was never sent', undefined, true],
])('a transaction that %s', async (_name, known, isLost) => {
  let looks = 0;
  const getTransaction = async ({ hash }: { hash: Hex }) => {
    looks += 1;
    // Even the known hash is only found from the fifth look on, so a few misses must not pass for
    // proof that the transaction is lost.
    if (hash !== known || looks < 5) throw new TransactionNotFoundError({ hash });
    return {};
  };
  // A count of 1 means that nonce 1 is still unused, and an interval of 0 makes repeated looks
  // immediate.
  const reader = { getTransaction, getTransactionCount: async () => 1, pollingInterval: 0 };
  const tools = { getPublicClient: async () => reader } as unknown as ReplacementTools;
  const signed = { address: '0xa1', chain: mainnet, nonce: 1, txHash: '0x01', serialized: '0x02' };
  const record = { ...signed, metadata: { type: 'swap' }, timestamp: 0 } as unknown as PendingTransaction;
  expect(await wasNeverSent(tools, record)).toBe(isLost);
});

test("a mini app's hexadecimal request becomes integers", () => {
  // The nonce becomes a number and the amounts become bigints. A nonce of '0x0' must survive as 0
  // and not be dropped as if it were absent.
  const params: [object] = [{ to: '0x01', value: '0x64', nonce: '0x0', maxFeePerGas: '0x10' }];
  expect(normalizeTransaction({ method: 'eth_sendTransaction', params })).toEqual({
    to: '0x01',
    value: 100n,
    nonce: 0,
    maxFeePerGas: 16n,
  });
});
