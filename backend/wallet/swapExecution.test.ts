// The app's swap execution, against this backend's quotes and chains.
import {
  type Address,
  encodeFunctionData,
  erc20Abi,
  maxUint256,
  parseEther,
  parseGwei,
  zeroAddress,
} from 'viem';
import type { SuccessfulSwapQuote, SwapParameters } from '@/api/records/SwapQuote';
import { setErrorReporter } from '@/errors/trackError';
import { eventually } from '@/testing/eventually';
import type { ReadClient } from '@/wallet/rpc/clients';
import type { SwapIntent } from '@/wallet/swap/checkQuote';
import { executeSwap, type SwapProgress, type SwapTools } from '@/wallet/swap/executeSwap';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { asEmbeddedWallet } from '../testing/asEmbeddedWallet';
import { signedIn } from '../testing/backendClient';
import { chainControls } from '../testing/chainControls';
import { acorn, addressNamed, base, ethereum, findAsset, tokenWithoutDecimals, usdc } from './assets';
import bytecode from './chains/bytecode.json';
import { exchange, failingContract, permit2 } from './chains/contracts';

// The app's storage needs a device.
jest.mock('@/state/walletFlags', () => ({}));
jest.mock('@/wallet/pendingTransactions', () => ({}));

let backend: Awaited<ReturnType<typeof startBackend>>;
let chains: ReturnType<typeof chainControls>;
beforeAll(async () => {
  // One backend with its nodes serves the whole file, so what a test sends stays on the chains for
  // the next one. Tests that return to a person compare with a count or balance taken at their
  // start.
  backend = await startBackend({ blockTakes: 10 });
  chains = chainControls(backend.url);
});
afterAll(() => backend.close());

const tokenSale = { sellToken: usdc.address, sellAmount: '10000000' };
const coinSale = { sellToken: zeroAddress, sellAmount: String(parseEther('0.01')) };
const bridging = { ...tokenSale, buyChainId: ethereum, buyToken: zeroAddress };

const fees = { maxFeePerGas: parseGwei('5'), maxPriorityFeePerGas: parseGwei('1') };

const decimalsOf = (chainId: number, address: string) => findAsset(chainId, address)?.decimals ?? 18;

/** Each test takes a person of its own, so that they can share the nodes. */
const as = async (username: string) => {
  const { call } = await signedIn(backend.url, keyOf(username));
  const wallet = await chains.walletOf(username);
  const { address } = wallet.account;

  /** What the last quote was asked for. */
  let intent: SwapIntent;

  const quote = async (trade: Partial<SwapParameters> & typeof tokenSale) => {
    const parameters = {
      taker: address,
      sellChainId: base,
      buyChainId: base,
      buyToken: acorn.address,
      ...trade,
    };
    // start hands this to executeSwap beside the quote. There is a single slot, so a quote has to
    // be started before the next one is asked for; otherwise it would be held against the terms of
    // another trade.
    intent = {
      ...parameters,
      sellDecimals: decimalsOf(parameters.sellChainId, parameters.sellToken),
      buyDecimals: decimalsOf(parameters.buyChainId, parameters.buyToken),
      fees,
    };
    const { result } = await call('getSwapQuote', parameters);
    if (!result.quote.success) throw new Error(result.quote.message);
    return result.quote;
  };

  // Starts the swap without waiting for it. The tools fill in seen while the swap runs, so a test
  // can watch it for a hash, act on the chain and then await finished, which yields the same
  // object.
  const start = (firm: SuccessfulSwapQuote, overrides: Partial<SwapTools> = {}) => {
    const seen = {
      ...({ swapState: 'pending' } as SwapProgress),
      pending: [] as string[],
      events: [] as string[],
      errors: [] as string[],
      refusals: [] as string[],
      isInvalidated: false,
    };
    // The reporter is global and belongs to the latest start, so the swaps of these tests run one
    // after another. Errors given to trackError below land in the same list.
    setErrorReporter(({ message }) => seen.errors.push(message));
    const tools: SwapTools = {
      createWalletClient: async (_chain, onSigned) => asEmbeddedWallet(wallet, onSigned),
      // Every trade here sells on Base, so one client signs, sends and reads for the whole swap,
      // whichever chain is asked for.
      getPublicClient: async () => wallet as unknown as ReadClient,
      addPendingTransaction: async added => {
        seen.pending.push(added.txHash);
        return () => seen.pending.pop();
      },
      removePendingTransaction: async hash => {
        seen.pending = seen.pending.filter(other => other !== hash);
        return hash;
      },
      onProgress: change => Object.assign(seen, change),
      onRefused: reason => seen.refusals.push(reason),
      wasCancelled: () => false,
      invalidateHoldings: () => Object.assign(seen, { isInvalidated: true }),
      trackEvent: name => seen.events.push(name.replace('swap wallet ', '')),
      trackError: error => seen.errors.push((error as Error).message),
      ...overrides,
    };
    return { seen, finished: executeSwap(firm, intent, tools).then(() => seen) };
  };

  // Sends a token call outside the swap and returns once its receipt exists. Without that wait the
  // next quote or swap could still read the old allowance.
  const callToken = async (
    token: string,
    functionName: 'approve' | 'transfer',
    ...args: [other: Address, amount: bigint]
  ) => {
    const hash = await wallet.writeContract({ address: token as Address, abi: erc20Abi, functionName, args });
    await eventually(() => wallet.getTransactionReceipt({ hash }));
  };

  return {
    address,
    wallet,
    callToken,
    quote,
    start,
    run: (firm: SuccessfulSwapQuote, overrides?: Partial<SwapTools>) => start(firm, overrides).finished,
    // Counting up to the pending block gives the next free nonce. A replacement shares the nonce
    // of what it replaces and adds nothing, whereas a reverted transaction does count.
    sentCount: () => wallet.getTransactionCount({ address, blockTag: 'pending' }),
    acorns: () => chains.balanceOf(address, { token: acorn.address }),
  };
};

/** Runs a node's own switches, which change the chain without a transaction. */
const override = (method: string, ...params: unknown[]) =>
  chains.reader().request({ method, params } as never);

const fail = () => Promise.reject(new Error('Offline'));

test('a token is approved once and then swapped by permit; another chain needs its own approval', async () => {
  const { address, quote, run, sentCount, acorns } = await as('fenna');
  const first = await quote(tokenSale);
  expect(await run(first)).toEqual({
    swapState: 'succeeded',
    approvalTxHash: expect.any(String),
    swapTxHash: expect.any(String),
    pending: [],
    events: ['transaction', 'transaction succeeded'],
    errors: [],
    refusals: [],
    isInvalidated: true,
  });
  // The allowance left by the first run covers this sale too, so the second run needs one
  // transaction: two and then one make the three counted below.
  expect(await run(await quote(tokenSale))).not.toHaveProperty('approvalTxHash');
  expect(await sentCount()).toBe(3);
  expect(await acorns()).toBe(2n * BigInt(first.price.buy.amount));

  const relayed = await quote(bridging);
  expect(await run(relayed)).toMatchObject({ swapState: 'succeeded', approvalTxHash: expect.any(String) });
  // Three sales of 10 USDC have been taken from 250.
  expect(await chains.balanceOf(address, { token: usdc.address })).toBe(220_000_000n);
  // The other chain pays out separately from the sale on Base, so this has to be waited for. No
  // gas was spent on Ethereum, which keeps the sum exact.
  await eventually(async () =>
    expect(await chains.balanceOf(address, { chainId: ethereum })).toBe(
      parseEther('0.5') + BigInt(relayed.price.buy.amount),
    ),
  );
});

test('a reverted approval ends the swap unsent, and a reverted swap is not a success', async () => {
  const { quote, run, sentCount, acorns } = await as('dot');
  for (const trade of [tokenSale, bridging]) {
    const firm = await quote(trade);
    await chains.revertNext();
    expect(await run(firm)).toMatchObject({
      swapState: 'approval-reverted',
      events: ['transaction'],
      isInvalidated: false,
    });
  }
  // One for each trade: both approvals used their nonce and neither swap followed.
  expect(await sentCount()).toBe(2);

  // A coin needs no approval, so this time the revert falls on the swap itself.
  const firm = await quote(coinSale);
  await chains.revertNext();
  expect(await run(firm)).toMatchObject({
    swapState: 'swap-reverted',
    pending: [],
    events: ['transaction', 'transaction reverted'],
  });
  expect(await acorns()).toBe(0n);
});

// originalsWin tells which of two transactions with one nonce gets mined. A cancelled swap ends as
// swap-reverted even though nothing reverted, and a cancellation that loses leaves a success.
test.each([
  ['cancelled', 'pilar', false, 'swap-reverted'],
  ['cancelled too late', 'otto', true, 'succeeded'],
  ['sped up', 'tove', false, 'succeeded'],
])('a swap that is %s ends as the chain has it', async (change, username, originalsWin, swapState) => {
  const { wallet, address, quote, start, acorns } = await as(username);
  const [firm, before] = [await quote(coinSale), await acorns()];
  await chains.hold();
  const { seen, finished } = start(firm, { wasCancelled: () => change !== 'sped up' });
  // The swap cannot finish while the chain is held, so the hash in seen is the sign that it has
  // been sent and can be replaced.
  await eventually(() => expect(seen.swapTxHash).toBeDefined());
  const original = await wallet.getTransaction({ hash: seen.swapTxHash! });
  const { hash, nonce, to, value, input, gas } = original;
  // The same nonce makes the two compete for one place. Speeding up repeats the call with its
  // value and gas; cancelling sends nothing to the person's own address. Both bid double, as a
  // node takes a replacement only at a higher price.
  const replacement = await wallet.sendTransaction({
    ...(change === 'sped up' ? { to, value, data: input, gas } : { to: address }),
    nonce,
    // The node suggests the fees of recent blocks, such as those of an earlier replacement.
    maxFeePerGas: original.maxFeePerGas! * 2n,
    maxPriorityFeePerGas: original.maxPriorityFeePerGas! * 2n,
  });
  await chains.release({ originalsWin });

  expect(await finished).toMatchObject({
    swapState,
    swapTxHash: originalsWin ? hash : replacement,
    pending: [],
  });
  expect((await acorns()) - before).toBe(swapState === 'succeeded' ? BigInt(firm.price.buy.amount) : 0n);
});

// The order of the rows matters, as both use the same person. The first approval is cancelled and
// leaves no allowance, so the second row has to approve again. The other way round, the mined
// approval would spare the next run its own.
test.each([
  ['in time', false],
  ['too late', true],
])('an approval is listed while it waits, and cancelling it %s ends the swap', async (_, originalsWin) => {
  const { wallet, address, quote, start, sentCount } = await as('wend');
  const [firm, before] = [await quote(tokenSale), await sentCount()];
  await chains.hold();
  const { seen, finished } = start(firm, { wasCancelled: () => true });
  await eventually(() => expect(seen.approvalTxHash).toBeDefined());
  expect(seen.pending).toEqual([seen.approvalTxHash]);
  const { nonce, ...fees } = await wallet.getTransaction({ hash: seen.approvalTxHash! });
  await wallet.sendTransaction({
    to: address,
    nonce,
    maxFeePerGas: fees.maxFeePerGas! * 2n,
    maxPriorityFeePerGas: fees.maxPriorityFeePerGas! * 2n,
  });
  await chains.release({ originalsWin });
  // Both rows end alike: once the person has cancelled, even a mined approval is not followed by
  // the swap, which the single used nonce confirms.
  expect(await finished).toMatchObject({ swapState: 'approval-reverted', pending: [] });
  expect(await sentCount()).toBe(before + 1);
});

test('once there is a hash, no later failure hides that the swap was sent', async () => {
  const { wallet, quote, run } = await as('moss');
  expect(await run(await quote(coinSale), { addPendingTransaction: fail })).toMatchObject({
    swapState: 'succeeded',
    errors: ['Offline'],
  });

  // Runs a swap whose first receipt requests fail, as many as answers says. With 10, missing
  // reaches 0 on the tenth call and -1 on the eleventh, which is the first one passed on. Infinity
  // minus one is still Infinity, so then no receipt ever arrives.
  const runWithout = async (answers: number) => {
    let missing = answers;
    const getTransactionReceipt: typeof wallet.getTransactionReceipt = async request => {
      missing -= 1;
      return missing < 0 ? wallet.getTransactionReceipt(request) : fail();
    };
    const reader = { ...wallet, getTransactionReceipt } as unknown as ReadClient;
    return run(await quote(coinSale), { getPublicClient: async () => reader });
  };
  expect(await runWithout(10)).toMatchObject({ swapState: 'succeeded', pending: [] });
  // Without a receipt the outcome is unknown: the state is an error, yet the hash is kept and
  // stays in the pending list.
  const seen = await runWithout(Infinity);
  expect(seen).toMatchObject({ swapState: 'error', pending: [seen.swapTxHash], isInvalidated: false });
});

test('nothing is sent for a quote that cannot be executed to its end', async () => {
  const { quote, run, sentCount } = await as('reynard');
  const firm = await quote(tokenSale);
  const [permit, swap] = [firm.steps![0]!, firm.steps![1]!];
  const faults: [Partial<SuccessfulSwapQuote>, string][] = [
    [{ route: '0x-gasless' }, 'Unknown swap route'],
    [{ steps: undefined }, 'Unknown swap type'],
    [{ steps: [permit, swap, swap] }, 'Unknown swap type'],
    [{ route: 'relay', steps: [swap, swap] }, 'Unknown swap type'],
    [{ steps: [{ ...permit, items: swap.items }, swap] }, 'Unknown item type'],
    [{ steps: [permit, { ...swap, items: [] }] }, 'Unknown item type'],
  ];
  for (const [fault, message] of faults)
    expect(await run({ ...firm, ...fault })).toMatchObject({
      swapState: 'error',
      events: ['transaction', 'transaction error'],
      errors: [`error executing swap: ${message}`],
    });
  expect(await sentCount()).toBe(0);
});

test.each([
  ['permit', { buyChainId: base }, permit2],
  ['exact approval', { buyChainId: ethereum, buyToken: zeroAddress }, exchange],
] as const)('an older allowance is used or replaced: %s', async (_, purchase, spender) => {
  const { address, callToken, quote, run, sentCount } = await as('nim');
  const { address: strict } = tokenWithoutDecimals;
  await override('anvil_setCode', strict, bytecode.StrictToken);
  await chains.give(address, parseEther('100'), { token: strict });
  const sendsFor = async (sellToken: Address, sellAmount: string, allowance: bigint) => {
    // Back to zero first, since the strict token takes a new allowance only from zero. It also
    // frees each case from what the previous one left.
    await callToken(sellToken, 'approve', spender, 0n);
    await callToken(sellToken, 'approve', spender, allowance);
    const before = await sentCount();
    const firm = await quote({ sellToken, sellAmount, ...purchase });
    expect(await run(firm)).toMatchObject({ swapState: 'succeeded' });
    return (await sentCount()) - before;
  };
  // Enough, even if exactly enough, costs the swap alone. Too little costs USDC one approval more,
  // and the strict token two sends more: a reset to zero and then the new allowance.
  expect(await sendsFor(usdc.address, '10000000', 10_000_000n)).toBe(1);
  expect(await sendsFor(usdc.address, '10000000', 1n)).toBe(2);
  expect(await sendsFor(strict, String(parseEther('10')), parseEther('10'))).toBe(1);
  expect(await sendsFor(strict, String(parseEther('10')), 1n)).toBe(3);
  expect(await sendsFor(usdc.address, '10000000', maxUint256)).toBe(1);
  expect(await sendsFor(strict, String(parseEther('10')), maxUint256)).toBe(1);
});

test('a quote may ask to approve any spender and any amount, but nothing else', async () => {
  const { address, callToken, quote, run, sentCount } = await as('okon');
  // With this allowance in place the backend's quote consists of the deposit alone, so the step
  // put before it below is the one approval in the quote.
  await callToken(usdc.address, 'approve', exchange, maxUint256);
  const firm = await quote(bridging);
  const puller = addressNamed('A contract that the exchange uses');
  const runAfter = (functionName: 'approve' | 'transfer') => {
    // approve and transfer take the same arguments, so the two runs differ in nothing but the
    // function called. The 25 USDC exceed the 10 that are sold, and go to an address that the
    // quote does not otherwise name.
    const data = encodeFunctionData({ abi: erc20Abi, functionName, args: [puller, 25_000_000n] });
    const item = { type: 'transaction' as const, data: { to: usdc.address, data, value: '0' } };
    const approval = { type: 'transaction' as const, name: 'approve', items: [item] };
    return run({ ...firm, steps: [approval, ...firm.steps!] });
  };
  expect(await runAfter('approve')).toMatchObject({ swapState: 'succeeded' });
  const allowance = { abi: erc20Abi, functionName: 'allowance', args: [address, puller] } as const;
  expect(await chains.reader().readContract({ address: usdc.address, ...allowance })).toBe(25_000_000n);
  const before = await sentCount();
  expect(await runAfter('transfer')).toMatchObject({ swapState: 'error' });
  expect(await sentCount()).toBe(before);
});

test('a quote without a gas limit is carried out although a node lags behind the approval', async () => {
  const { quote, run, wallet } = await as('yara');
  const firm = await quote(bridging);
  const steps = JSON.parse(JSON.stringify(firm.steps, (key, value) => (key === 'gas' ? undefined : value)));
  // Fails for calls to the exchange alone, as an estimate does on a node that does not know the
  // approval yet. The approval itself goes to the token and can still be estimated.
  const estimateGas: typeof wallet.estimateGas = async request =>
    request.to === exchange ? fail() : wallet.estimateGas(request);
  const reader = { ...wallet, estimateGas } as unknown as ReadClient;
  expect(await run({ ...firm, steps }, { getPublicClient: async () => reader })).toMatchObject({
    swapState: 'succeeded',
  });
});

test('the limits of a swap and of its approval are in what is signed', async () => {
  const { quote, run, wallet } = await as('juniper');
  // The order counts: the first token sale approves, the second finds the allowance and sends the
  // swap alone. The 160,000 is the limit in the backend's quote; the backend names none for an
  // approval, so the 150,000 comes from the app.
  for (const [trade, limits] of [
    [coinSale, [160_000n]],
    [tokenSale, [150_000n, 160_000n]],
    [tokenSale, [160_000n]],
    [bridging, [150_000n, 160_000n]],
  ] as const) {
    const { approvalTxHash, swapTxHash } = await run(await quote(trade));
    const hashes = [approvalTxHash, swapTxHash].filter(hash => hash !== undefined);
    const sent = await Promise.all(hashes.map(hash => wallet.getTransaction({ hash })));
    // The bridging quote proposes 2.2 gwei, but what is signed carries the 5 gwei of the intent.
    expect(sent).toMatchObject(limits.map(gas => ({ gas, ...fees })));
  }
});

test.each([
  ['would fail', failingContract],
  ['needs more gas than it gets', '0x6107700000000000000000000000000000000001'],
] as const)('a swap that %s is refused unsent', async (_, to) => {
  const { quote, run, sentCount } = await as('juniper');
  const before = await sentCount();
  // Its every call needs two million.
  if (to !== failingContract) await override('anvil_setCode', to, '0x5a621e848011600a57005b5f5ffd');
  const firm = await quote(coinSale);
  const data = { to, data: '0x12345678', value: coinSale.sellAmount };
  const steps = [
    { type: 'transaction' as const, name: 'swap', items: [{ type: 'transaction' as const, data }] },
  ];
  expect((await run({ ...firm, steps })).refusals).toEqual([expect.stringContaining("can't go through")]);
  expect(await sentCount()).toBe(before);
});

test.each([
  ['the swap is confirmed', 'tove', 0],
  ['its approval is mined', 'ilse', 1],
])('no more is sent once the price of gas has risen too far, before %s', async (_, username, sendCount) => {
  const { quote, run, wallet, sentCount } = await as(username);
  const before = await sentCount();
  // The tip of 1 gwei fits under the ceiling of 5 while the base fee is 4, and no longer at 4.1.
  // The base fee rises once sendCount transactions are out: at once for 0, and after the approval
  // for 1.
  const getBlock = async () => ({
    baseFeePerGas: parseGwei((await sentCount()) - before < sendCount ? '4' : '4.1'),
  });
  const reader = { ...wallet, getBlock } as unknown as ReadClient;
  const seen = await run(await quote(tokenSale), { getPublicClient: async () => reader });
  expect(seen.refusals).toEqual([expect.stringContaining('fees have gone up')]);
  expect(await sentCount()).toBe(before + sendCount);
});
