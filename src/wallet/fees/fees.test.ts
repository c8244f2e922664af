/*
 * Checks the fee arithmetic twice: feeView gets finished reads as plain objects, and estimateFee
 * gets a fake client that answers with fixed numbers. Both work with the same tiny fees, so that
 * each expected sum can be done by hand. The limits are tested at the exact balance where they
 * change, and failures by the error names and details that the code looks at.
 */
import { base, mainnet } from '@/wallet/chains';
import type { EthereumRpc } from '@/wallet/rpc/createEthereumRpc';
import { estimateFee, withHeadroom } from './estimateGas';
import { type FeeReads, feeView } from './feeView';

const feesPerGas = { maxFeePerGas: 3n, maxPriorityFeePerGas: 1n };
const done = <Data>(data: Data) => ({ data, isPending: false });
/**
 * The code under test tells errors apart by their name, not their class, so a plain error with
 * another name will do.
 */
const named = (name: string, fields?: object) => Object.assign(new Error(name), { name, ...fields });
/**
 * Serves both paths: feeView reads the name of the cause, estimateFee searches the details,
 * whatever their case.
 */
const noFunds = named('EstimateGasExecutionError', {
  cause: named('InsufficientFundsError'),
  details: 'Insufficient funds for gas',
});
const reverted = named('EstimateGasExecutionError', { cause: named('ExecutionRevertedError') });

// By default, 10 gas at 3 costs 30, and with the value of 70 that is the whole balance of 100. A
// layer-1 fee of 5 therefore leaves a shortfall of 5. For 22,000 gas, half as much again is
// 33,000, which costs 99,000: with one wei less, the limit falls back to the estimate, while the
// fee shown stays 66,000.
test.each<[string, Partial<FeeReads>, object]>([
  ['exactly enough', {}, { estimatedFee: 30n, estimatedFeeShortfall: 0n, insufficientFunds: false }],
  [
    'a layer-1 fee',
    { l1Fee: done(5n) },
    { estimatedFee: 35n, estimatedFeeShortfall: 5n, insufficientFunds: true },
  ],
  [
    'a pending layer-1 fee',
    { l1Fee: { isPending: true } },
    { estimatedFee: undefined, limits: undefined, insufficientFunds: undefined },
  ],
  ['no balance yet', { balance: undefined }, { estimatedFee: 30n, insufficientFunds: undefined }],
  [
    'room for a call that needs more by then',
    { value: 0n, gas: done(22_000n), balance: 99_000n },
    { limits: { gas: 33_000n, ...feesPerGas }, estimatedFee: 66_000n },
  ],
  [
    'no money for more',
    { value: 0n, gas: done(22_000n), balance: 98_999n },
    { limits: { gas: 22_000n, ...feesPerGas }, estimatedFee: 66_000n },
  ],
  [
    'a refusal to estimate',
    { gas: { error: noFunds, isPending: false } },
    {
      estimatedFee: undefined,
      insufficientFundsToEstimate: true,
      insufficientFunds: true,
      wouldFail: false,
    },
  ],
  [
    'a receiver that takes nothing',
    { gas: { error: reverted, isPending: false } },
    { limits: undefined, insufficientFunds: undefined, wouldFail: true },
  ],
  [
    'a node that is down',
    { gas: { error: new Error('offline'), isPending: false } },
    { limits: undefined, wouldFail: false },
  ],
])('the live fee view with %s', (_name, reads, view) => {
  // The case is spread last, so a field that it sets to undefined replaces the default.
  expect(
    feeView({ value: 70n, balance: 100n, gas: done(10n), feesPerGas: done(feesPerGas), ...reads }),
  ).toMatchObject(view);
});

// The estimate of 130 is 120 above the priority fee, and two thirds of that make 80 more, so 210.
// That is twice a base fee of 100 plus the priority fee of 10. A sender who can pay 209 at most
// keeps the 130.
test.each([
  ['twice the base fee', 210n, 210n],
  ['what the sender can pay', 209n, 130n],
])('a price that must last for a minute has room for %s', (_name, most, maxFeePerGas) => {
  const estimate = { maxFeePerGas: 130n, maxPriorityFeePerGas: 10n };
  expect(withHeadroom(estimate, price => price <= most)).toEqual({ ...estimate, maxFeePerGas });
});

describe('a one-time estimate', () => {
  const estimate = (
    transaction: object,
    { price = 2e18, estimateGas = async (_: { stateOverride?: object }) => 10n } = {},
  ) => {
    // Has just the methods that the estimate calls. The gas price of 2 differs from the maximum
    // fee of 3, so the result shows which one was used.
    const client = {
      estimateGas,
      estimateFeesPerGas: async () => feesPerGas,
      getGasPrice: async () => 2n,
      estimateL1Fee: async () => 5n,
      // Read only when limits are asked for. It covers 150,000 gas at 3, but not with a value of
      // 200,000 on top.
      getBalance: async () => 600_000n,
    };
    const rpc = { getL2PublicClient: async () => client } as unknown as EthereumRpc;
    return estimateFee(rpc, async () => price, { from: '0xa1', chain: mainnet, ...transaction });
  };

  // Mainnet takes 10 gas at 3, Base 10 at 2 plus the layer-1 fee of 5. A gas price is charged in
  // full: 10 times 100, plus 5. A maximum of 100 isn't, so that case stays at 30. A priority fee
  // of 101 comes on top of the 2 that remain of 3 without its own priority fee: 10 times 103.
  test.each([
    [{ chain: mainnet }, 30n],
    [{ chain: base }, 25n],
    [{ limits: {} }, 30n],
    [{ chain: base, limits: {} }, 25n],
    [{ chain: base, limits: { gasPrice: 100n } }, 1005n],
    [{ limits: { gas: 500n, maxFeePerGas: 100n, maxPriorityFeePerGas: 1n } }, 30n],
    [{ limits: { maxPriorityFeePerGas: 101n } }, 1030n],
  ])('adds up, case %#', async (transaction, fee) => {
    const { estimatedFeeGwei, estimatedFeeUsd } = await estimate(transaction);
    expect(estimatedFeeGwei).toBe(fee);
    // At a price of 2e18 for a whole coin, one wei is worth 2, which keeps the amount readable.
    expect(estimatedFeeUsd).toBeCloseTo(Number(fee) * 2);
  });

  const cheap = { maxFeePerGas: 3n, maxPriorityFeePerGas: 1n };
  // The call needs 100,000 gas here. An allowance of 5,000,000 is cut to 200,000, and zero counts
  // as none given. With a lowest priority fee of 6, the price would be 2 plus 6, but the lowest
  // maximum lifts it to 12.
  test.each<[string, object, object]>([
    ['with room for what the call may need by then', {}, { gas: 150_000n, ...cheap }],
    ['without it, if that is all the account can pay', { value: 200_000n }, { gas: 100_000n, ...cheap }],
    ['with a limit of its own in place of zero', { limits: { gas: 0n } }, { gas: 150_000n, ...cheap }],
    [
      'with twice what the call needs, however much the page allows it',
      { limits: { gas: 5_000_000n } },
      { gas: 200_000n, ...cheap },
    ],
    ['as the page has set them', { limits: { gas: 9n, gasPrice: 8n } }, { gas: 9n, gasPrice: 8n }],
    [
      'never with a priority fee above the whole',
      { limits: { gas: 9n, maxFeePerGas: 2n, maxPriorityFeePerGas: 5n } },
      { gas: 9n, maxFeePerGas: 2n, maxPriorityFeePerGas: 2n },
    ],
    [
      'never so low that it would wait',
      { limits: { gas: 9n, maxFeePerGas: 1n, maxPriorityFeePerGas: 0n } },
      { gas: 9n, ...cheap },
    ],
    [
      'never too low to replace a pending transaction',
      { limits: { gas: 9n }, lowest: { maxFeePerGas: 12n, maxPriorityFeePerGas: 6n } },
      { gas: 9n, maxFeePerGas: 12n, maxPriorityFeePerGas: 6n },
    ],
    [
      'nor if the page has set other fees',
      { limits: { gas: 9n, maxFeePerGas: 5n }, lowest: { maxFeePerGas: 2n, maxPriorityFeePerGas: 2n } },
      { gas: 9n, maxFeePerGas: 5n, maxPriorityFeePerGas: 2n },
    ],
    [
      'nor if it has set a gas price',
      { limits: { gas: 9n, gasPrice: 8n }, lowest: { maxFeePerGas: 12n, maxPriorityFeePerGas: 6n } },
      { gas: 9n, gasPrice: 12n },
    ],
    ['nor with such a gas price', { limits: { gas: 9n, gasPrice: 1n } }, { gas: 9n, gasPrice: 2n }],
  ])('comes with limits that allow for twice as much at most, %s', async (_name, transaction, limits) => {
    const options = { estimateGas: async () => 100_000n };
    // A case that names limits replaces the empty ones, which are there because no limits come
    // back unless they are asked for.
    const estimated = await estimate({ limits: {}, ...transaction }, options);
    expect(estimated.limits).toEqual(limits);
    const { gas, gasPrice, maxFeePerGas } = limits as Record<string, bigint>;
    const highest = (gas ?? 0n) * (gasPrice ?? maxFeePerGas ?? 0n);
    const { estimatedFeeGwei = 0n } = estimated;
    // The limits must cover the fee shown, yet allow for no more than twice as much. The cut to
    // 200,000 gas lands exactly on that bound: 600,000 against 300,000.
    expect([estimatedFeeGwei <= highest, highest <= 2n * estimatedFeeGwei]).toEqual([true, true]);
  });

  test("needs no estimate of a transaction's gas when that is given", async () => {
    // Fails with and without the state override, so the given 500 gas is the last resort, at 3
    // each.
    const estimateGas = () => Promise.reject(new Error('It always fails'));
    expect(await estimate({ limits: { gas: 500n } }, { estimateGas })).toMatchObject({
      estimatedFeeGwei: 1500n,
    });
  });

  test('needs no node that knows state overrides', async () => {
    // Only the second try, without the override, succeeds. The fee of 30 shows that its 10 gas
    // were used and not the 500 given.
    const estimateGas = async ({ stateOverride }: { stateOverride?: object }) =>
      stateOverride ? Promise.reject(new Error('too many arguments')) : 10n;
    expect(await estimate({ limits: { gas: 500n } }, { estimateGas })).toMatchObject({
      estimatedFeeGwei: 30n,
    });
  });

  test('never rejects', async () => {
    // A price of zero counts as unknown, so there is no dollar amount.
    expect((await estimate({}, { price: 0 })).estimatedFeeUsd).toBeUndefined();
    const failing = (error: Error) => estimate({}, { estimateGas: () => Promise.reject(error) });
    expect(await failing(noFunds)).toEqual({ insufficientFundsToEstimate: true });
    expect(await failing(new Error('offline'))).toEqual({});
  });
});
