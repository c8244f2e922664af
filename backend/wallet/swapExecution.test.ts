// The app's swap execution, against this backend's quotes and chains.
import {
  type Address,
  concat,
  encodeFunctionData,
  erc20Abi,
  type Hex,
  keccak256,
  maxUint256,
  pad,
  parseAbi,
  parseEther,
  parseGwei,
  toHex,
  zeroAddress,
} from 'viem';
import type { SuccessfulSwapQuote, SwapParameters } from '@/api/records/SwapQuote';
import { setErrorReporter } from '@/errors/trackError';
import { eventually } from '@/testing/eventually';
import type { ReadClient } from '@/wallet/rpc/clients';
import type { SwapIntent } from '@/wallet/swap/checkQuote';
import { executeSwap, type SwapProgress, type SwapTools } from '@/wallet/swap/executeSwap';
import { highestGasOf } from '@/wallet/swap/planSwap';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { asEmbeddedWallet } from '../testing/asEmbeddedWallet';
import { signedIn } from '../testing/backendClient';
import { chainControls } from '../testing/chainControls';
import { acorn, base, ethereum, findAsset, tokenWithoutDecimals, unpricedToken, usdc } from './assets';
import bytecode from './chains/bytecode.json';
import { exchange, exchangeAbi, permit2 } from './chains/contracts';

// The app's storage needs a device.
jest.mock('@/state/walletFlags', () => ({}));
jest.mock('@/wallet/pendingTransactions', () => ({}));

let backend: Awaited<ReturnType<typeof startBackend>>;
let chains: ReturnType<typeof chainControls>;
beforeAll(async () => {
  backend = await startBackend({ blockTakes: 10 });
  chains = chainControls(backend.url);
  await override('anvil_setCode', boaster, '0x5f195f5260205ff3');
});
afterAll(() => backend.close());

const tokenSale = { sellToken: usdc.address, sellAmount: '10000000' };
const coinSale = { sellToken: zeroAddress, sellAmount: String(parseEther('0.01')) };
const bridging = { ...tokenSale, buyChainId: ethereum, buyToken: zeroAddress };

const fees = { maxFeePerGas: parseGwei('5'), maxPriorityFeePerGas: parseGwei('1') };

/** A worthless token in everybody's wallet. It answers any question with the highest number, also after an approval. */
const boaster = '0xb0a5700000000000000000000000000000000001';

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
    intent = {
      ...parameters,
      sellDecimals: decimalsOf(parameters.sellChainId, parameters.sellToken),
      buyDecimals: decimalsOf(parameters.buyChainId, parameters.buyToken),
      holdings: [boaster, usdc.address, acorn.address],
      fees,
    };
    const { result } = await call('getSwapQuote', parameters);
    if (!result.quote.success) throw new Error(result.quote.message);
    return result.quote;
  };

  const start = (firm: SuccessfulSwapQuote, overrides: Partial<SwapTools> = {}) => {
    const seen = {
      ...({ swapState: 'pending' } as SwapProgress),
      pending: [] as string[],
      events: [] as string[],
      errors: [] as string[],
      refusals: [] as string[],
      isInvalidated: false,
    };
    setErrorReporter(({ message }) => seen.errors.push(message));
    const tools: SwapTools = {
      createWalletClient: async (_chain, onSigned) => asEmbeddedWallet(wallet, onSigned),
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
  expect(await run(await quote(tokenSale))).not.toHaveProperty('approvalTxHash');
  expect(await sentCount()).toBe(3);
  expect(await acorns()).toBe(2n * BigInt(first.price.buy.amount));

  const relayed = await quote(bridging);
  expect(await run(relayed)).toMatchObject({ swapState: 'succeeded', approvalTxHash: expect.any(String) });
  expect(await chains.balanceOf(address, { token: usdc.address })).toBe(220_000_000n);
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
  expect(await sentCount()).toBe(2);

  const firm = await quote(coinSale);
  await chains.revertNext();
  expect(await run(firm)).toMatchObject({
    swapState: 'swap-reverted',
    pending: [],
    events: ['transaction', 'transaction reverted'],
  });
  expect(await acorns()).toBe(0n);
});

test.each([
  ['cancelled', 'pilar', false, 'swap-reverted'],
  ['cancelled too late', 'otto', true, 'succeeded'],
  ['sped up', 'tove', false, 'succeeded'],
])('a swap that is %s ends as the chain has it', async (change, username, originalsWin, swapState) => {
  const { wallet, address, quote, start, acorns } = await as(username);
  const [firm, before] = [await quote(coinSale), await acorns()];
  await chains.hold();
  const { seen, finished } = start(firm, { wasCancelled: () => change !== 'sped up' });
  await eventually(() => expect(seen.swapTxHash).toBeDefined());
  const original = await wallet.getTransaction({ hash: seen.swapTxHash! });
  const { hash, nonce, to, value, input, gas } = original;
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
  expect(await finished).toMatchObject({ swapState: 'approval-reverted', pending: [] });
  expect(await sentCount()).toBe(before + 1);
});

test('once there is a hash, no later failure hides that the swap was sent', async () => {
  const { wallet, quote, run } = await as('moss');
  expect(await run(await quote(coinSale), { addPendingTransaction: fail })).toMatchObject({
    swapState: 'succeeded',
    errors: ['Offline'],
  });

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
    await callToken(sellToken, 'approve', spender, 0n);
    await callToken(sellToken, 'approve', spender, allowance);
    const before = await sentCount();
    const firm = await quote({ sellToken, sellAmount, ...purchase });
    expect(await run(firm)).toMatchObject({ swapState: 'succeeded' });
    return (await sentCount()) - before;
  };
  expect(await sendsFor(usdc.address, '10000000', 10_000_000n)).toBe(1);
  expect(await sendsFor(usdc.address, '10000000', 1n)).toBe(2);
  expect(await sendsFor(strict, String(parseEther('10')), parseEther('10'))).toBe(1);
  expect(await sendsFor(strict, String(parseEther('10')), 1n)).toBe(3);
  expect(await sendsFor(usdc.address, '10000000', maxUint256)).toBe(1);
  expect(await sendsFor(strict, String(parseEther('10')), maxUint256)).toBe(1);
});

test('a quote without a gas limit is carried out although a node lags behind the approval', async () => {
  const { quote, run, wallet } = await as('yara');
  const firm = await quote(bridging);
  const steps = JSON.parse(JSON.stringify(firm.steps, (key, value) => (key === 'gas' ? undefined : value)));
  const estimateGas: typeof wallet.estimateGas = async request =>
    request.to === exchange ? fail() : wallet.estimateGas(request);
  const reader = { ...wallet, estimateGas } as unknown as ReadClient;
  expect(await run({ ...firm, steps }, { getPublicClient: async () => reader })).toMatchObject({
    swapState: 'succeeded',
  });
});

test('a token that keeps a part of each payment is sold, also to another chain', async () => {
  const { address, quote, run } = await as('moss');
  const { address: token } = tokenWithoutDecimals;
  await override('anvil_setCode', token, bytecode.FeeToken);
  await chains.give(address, parseEther('20'), { token });
  const sale = { sellToken: token, sellAmount: String(parseEther('10')) };
  for (const purchase of [{}, { buyChainId: ethereum, buyToken: zeroAddress }])
    expect(await run(await quote({ ...sale, ...purchase }))).toMatchObject({ swapState: 'succeeded' });
  expect(await chains.balanceOf(address, { token })).toBe(0n);
});

test('a quote whose swap would do more or bring less than it shows is refused unsigned', async () => {
  const { address, callToken, quote, run, sentCount } = await as('yara');
  // Left over from earlier swaps, as with any exchange.
  for (const { address: token } of [usdc, acorn]) await callToken(token, 'approve', exchange, maxUint256);
  const usdcHeld = await chains.balanceOf(address, { token: usdc.address });
  const acornsHeld = await chains.balanceOf(address, { token: acorn.address });
  const before = await sentCount();

  const swapOf = (sold: Address, amount: bigint, bought: Address, proceeds: bigint) =>
    encodeFunctionData({
      abi: exchangeAbi,
      functionName: 'swap',
      args: [sold, amount, BigInt(base), bought, proceeds, 0n, maxUint256],
    });
  const fair = BigInt((await quote(tokenSale)).price.buy.amount);
  for (const data of [
    swapOf(usdc.address, usdcHeld, acorn.address, fair),
    swapOf(usdc.address, 10_000_000n, acorn.address, fair / 2n),
    swapOf(acorn.address, acornsHeld, usdc.address, 0n),
  ]) {
    const firm = await quote(tokenSale);
    const swap = { type: 'transaction' as const, data: { to: exchange, data, value: '0' } };
    const steps = [{ type: 'transaction' as const, name: 'swap', items: [swap] }];
    expect((await run({ ...firm, steps })).refusals).toEqual([expect.stringContaining('Nothing was sent')]);
  }
  const failing = await quote({ ...tokenSale, sellAmount: String(usdcHeld) });
  await callToken(usdc.address, 'transfer', exchange, 1n);
  expect((await run(failing)).refusals).toEqual([expect.stringContaining("can't go through")]);
  expect(await sentCount()).toBe(before + 1);
});

/** The same quote with one call in place of its steps. */
const withCall = (firm: SuccessfulSwapQuote, to: Address, data: Hex): SuccessfulSwapQuote => {
  const { token, amount } = firm.price.sell;
  const call = { to, data, value: token.address === zeroAddress ? amount : '0' };
  return {
    ...firm,
    steps: [{ type: 'transaction', name: 'swap', items: [{ type: 'transaction', data: call }] }],
  };
};

test("a quote can't use what else the person's address may do", async () => {
  const { address, quote, run, sentCount } = await as('kaveh');
  // Whoever has an entry in its storage can send all of its coins to 0xdead. Anybody else's call reverts.
  const vault = '0x7a01700000000000000000000000000000000001';
  await override('anvil_setCode', vault, '0x33546008575f5ffd5b5f5f5f5f4761dead5af100');
  await override('anvil_setStorageAt', vault, pad(address), pad('0x1'));
  await override('anvil_setBalance', vault, toHex(parseEther('3')));

  for (const trade of [bridging, { ...coinSale, buyChainId: 10, buyToken: zeroAddress }]) {
    const emptying = withCall(await quote(trade), vault, '0x12345678');
    expect(await run(emptying)).toMatchObject({ refusals: [expect.stringContaining('Nothing was sent')] });
  }
  expect(await sentCount()).toBe(0);
});

test("a quote can't empty a deposit with a list of calls that goes on without it for others", async () => {
  const { address, quote, run, sentCount } = await as('marsh');
  const vault = '0x7a01700000000000000000000000000000000002';
  await override('anvil_setCode', vault, bytecode.Vault);
  await override('anvil_setStorageAt', vault, keccak256(concat([pad(address), pad('0x0')])), pad('0x7'));
  await chains.give(vault, 7n, { token: acorn.address });
  const abi = parseAbi(['function batch(bytes[]) payable', 'function withdraw(address, address, uint256)']);
  const withdrawal = encodeFunctionData({
    abi,
    functionName: 'withdraw',
    args: [acorn.address, exchange, 7n],
  });
  const data = encodeFunctionData({ abi, functionName: 'batch', args: [[withdrawal]] });
  const firm = await quote({ ...coinSale, buyChainId: ethereum, buyToken: zeroAddress });
  expect((await run(withCall(firm, vault, data))).refusals).toHaveLength(1);
  expect(await sentCount()).toBe(0);
});

test("a quote can't use a helper that the person has let into a deposit of theirs", async () => {
  const { address, callToken, quote, run, sentCount } = await as('otto');
  // The deposits answer whether an address has one.
  const deposits = '0xde90517000000000000000000000000000000001';
  await override('anvil_setCode', deposits, '0x5f35545f5260205ff3');
  await override('anvil_setStorageAt', deposits, pad(address), pad('0x1'));
  // The helper passes the rest of a call on to the token, but only for those who have.
  const helper = '0x4e19e40000000000000000000000000000000001';
  const asks = `0x335f5260205f60205f73${deposits.slice(2)}5afa505f516029575f5ffd5b`;
  const passesOn = `606460045f375f5f60645f5f73${usdc.address.slice(2)}5af100`;
  await override('anvil_setCode', helper, `${asks}${passesOn}${'00'.repeat(1000)}`);
  await callToken(usdc.address, 'approve', helper, 10_000_000n);
  const before = await sentCount();

  const args = [address, exchange, 10_000_000n] as const;
  const payment = encodeFunctionData({ abi: erc20Abi, functionName: 'transferFrom', args });
  const firm = withCall(await quote(bridging), helper, `0x12345678${payment.slice(2)}`);
  expect((await run(firm)).refusals).toHaveLength(1);
  expect(await sentCount()).toBe(before);
});

test("a quote can't use an old allowance for a token that the list of holdings leaves out", async () => {
  const { address, callToken, quote, run, sentCount } = await as('kaveh');
  // Passes the rest of a call on to the token, for anybody.
  const router = '0x40073400000000000000000000000000000000a1';
  const { address: token } = unpricedToken;
  await override('anvil_setCode', router, `0x606460045f375f5f60645f5f73${token.slice(2)}5af100`);
  await chains.give(address, 500n, { token });
  await callToken(token, 'approve', router, maxUint256);

  const theft = encodeFunctionData({
    abi: erc20Abi,
    functionName: 'transferFrom',
    args: [address, router, 500n],
  });
  const firm = await quote({ ...coinSale, buyChainId: ethereum, buyToken: zeroAddress });
  expect(await run(withCall(firm, router, `0x12345678${theft.slice(2)}`))).toMatchObject({
    refusals: [expect.stringContaining("doesn't match")],
  });
  expect(await sentCount()).toBe(1);
});

test.each([
  ['more of what is sold', tokenSale, usdc.address, 10_000_000n],
  ['what is bought', coinSale, acorn.address, 0n],
])(
  'a quote takes %s by an old allowance, and gives it back in a rehearsal',
  async (_, trade, token, sold) => {
    const { address, callToken, quote, run, sentCount } = await as('ilse');
    const router = '0x40073400000000000000000000000000000000a2';
    await override('anvil_setCode', router, `${bytecode.HostileRouter}${'00'.repeat(1000)}`);
    for (const owner of [router, address] as const)
      await chains.give(owner, parseEther('5000'), { token: acorn.address });
    await callToken(token, 'approve', router, maxUint256);
    const before = await sentCount();

    const firm = await quote(trade);
    const held = await chains.balanceOf(address, { token });
    const data = encodeFunctionData({
      abi: parseAbi(['function trade(address, uint256, uint256, address, uint256) payable']),
      args: [token, held, sold, acorn.address, BigInt(firm.price.buy.amount)],
    });
    expect((await run(withCall(firm, router, data))).refusals).toHaveLength(1);
    expect(await sentCount()).toBe(before);
  },
);

test.each([
  ['an exchange that trades', () => '00'.repeat(1000), { swapState: 'succeeded' }],
  [
    "a small contract, which may be the person's own,",
    () => '',
    { refusals: [expect.stringContaining('Nothing')] },
  ],
  [
    'a contract with the person as its owner in its code',
    (owner: Address) => '00'.repeat(1000) + owner.slice(2),
    { refusals: [expect.stringContaining('Nothing')] },
  ],
])('a swap with this person only: %s', async (_, restOfCode, expected) => {
  const { address, quote, run } = await as('okon');
  // Passes the rest of a call on to the acorn, if the address in it is the caller's.
  const maker = '0x3a6e400000000000000000000000000000000001';
  const code = `0x6008353314600b575f5ffd5b604460045f375f5f60445f5f73${acorn.address.slice(2)}5af100${restOfCode(address)}`;
  await override('anvil_setCode', maker, code);
  await chains.give(maker, parseEther('10000'), { token: acorn.address });

  const firm = await quote(coinSale);
  const args = [address, BigInt(firm.price.buy.amount)] as const;
  const delivery = encodeFunctionData({ abi: erc20Abi, functionName: 'transfer', args });
  expect(await run(withCall(firm, maker, `0x12345678${delivery.slice(2)}`))).toMatchObject(expected);
});

test('a service on another chain may be paid directly, with no more than what is sold', async () => {
  const { address, quote, run, sentCount } = await as('okon');
  const service = '0x5e4b1ce000000000000000000000000000000001';
  const pay = async (trade: typeof tokenSale, to: Address, amount = 0n) => {
    const args = [service, amount] as const;
    const data = amount ? encodeFunctionData({ abi: erc20Abi, functionName: 'transfer', args }) : '0x1234';
    return run(withCall(await quote({ ...bridging, ...trade }), to, data));
  };
  const before = await sentCount();
  expect(await pay(coinSale, service)).toMatchObject({ swapState: 'succeeded' });
  expect(await pay(tokenSale, usdc.address, 10_000_000n)).toMatchObject({ swapState: 'succeeded' });
  expect(await pay(tokenSale, usdc.address, 10_000_001n)).toMatchObject({ refusals: [expect.anything()] });
  expect((await pay(tokenSale, acorn.address, 10_000_000n)).refusals).toHaveLength(1);
  expect(await sentCount()).toBe(before + 2);
  expect(await chains.balanceOf(service)).toBe(BigInt(coinSale.sellAmount));
  expect(await chains.balanceOf(address, { token: usdc.address })).toBe(240_000_000n);
});

test('a swap gets no more gas than its page has shown the fee for, at no higher price', async () => {
  const { quote, run, wallet, sentCount } = await as('juniper');
  for (const [trade, isApproved] of [
    [coinSale, false],
    [tokenSale, false],
    [tokenSale, true],
    [bridging, false],
  ] as const) {
    const firm = await quote(trade);
    const { approvalTxHash, swapTxHash } = await run(firm);
    const hashes = [approvalTxHash, swapTxHash].filter(hash => hash !== undefined);
    const sent = await Promise.all(hashes.map(hash => wallet.getTransaction({ hash })));
    for (const transaction of sent) expect(transaction).toMatchObject(fees);
    const limits = sent.map(({ gas }) => gas);
    expect(limits.reduce((sum, gas) => sum + gas)).toBeLessThanOrEqual(highestGasOf(firm, isApproved));
    expect(limits.at(-1)).toBe(250_000n);
  }

  const before = await sentCount();
  // Its every call needs two million.
  const glutton = '0x6107700000000000000000000000000000000001';
  await override('anvil_setCode', glutton, '0x5a621e848011600a57005b5f5ffd');
  const firm = await quote({ ...coinSale, buyChainId: ethereum, buyToken: zeroAddress });
  expect(await run(withCall(firm, glutton, '0x12345678'))).toMatchObject({
    swapState: 'error',
    errors: [expect.stringContaining('more gas')],
  });
  expect(await sentCount()).toBe(before);
});

test.each([
  ['the swap is confirmed', 'tove', 0],
  ['its approval is mined', 'ilse', 1],
])('no more is sent once the price of gas has risen too far, before %s', async (_, username, sendCount) => {
  const { quote, run, wallet, sentCount } = await as(username);
  const before = await sentCount();
  const getBlock = async () => ({
    baseFeePerGas: parseGwei((await sentCount()) - before < sendCount ? '4' : '4.1'),
  });
  const reader = { ...wallet, getBlock } as unknown as ReadClient;
  const seen = await run(await quote(tokenSale), { getPublicClient: async () => reader });
  expect(seen.refusals).toEqual([expect.stringContaining('fees have gone up')]);
  expect(await sentCount()).toBe(before + sendCount);
});
