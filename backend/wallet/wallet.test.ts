/*
 * Runs a backend and checks wallet behaviour through its API and its chain nodes: registration,
 * payments, scans, swaps, suggestions and notifications. One backend is shared by the tests,
 * except the first, which starts and stops its own. `as` signs a person in and bundles their API
 * client, wallet and address; `trader` builds on it for the swap tests, adding quotes and a way to
 * carry out their steps. `chains` steers the nodes from the side, holding, releasing or reverting
 * transactions. Expected balances and nonces assume a person whom no earlier test has used to
 * spend.
 */
import {
  type Address,
  concat,
  encodeFunctionData,
  erc20Abi,
  type Hex,
  maxUint256,
  parseEther,
  parseGwei,
  size,
  toHex,
  zeroAddress,
} from 'viem';
import { publicActionsL2 } from 'viem/op-stack';
import type { SwapParameters, SwapStep } from '@/api/records/SwapQuote';
import { eventually } from '@/testing/eventually';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { backendClient, signedIn } from '../testing/backendClient';
import { chainControls } from '../testing/chainControls';
import { seededZunOf } from '../users/people';
import { acorn, addressNamed, base, unpricedToken, usdc } from './assets';
import {
  failingContract,
  gasPriceOracle,
  lower,
  maliciousAddress,
  permit2,
  suspiciousAddress,
} from './chains/contracts';

let backend: Awaited<ReturnType<typeof startBackend>>;
let chains: ReturnType<typeof chainControls>;
const log: string[] = [];
beforeAll(async () => {
  backend = await startBackend({ blockTakes: 10, rewardTakes: 0, log: line => log.push(line) });
  chains = chainControls(backend.url);
});
// Nothing empties the log, so a line logged during one test also fails the tests that follow it.
afterEach(() => expect(log).toEqual([]));
afterAll(() => backend.close());

const dollars = { token: usdc.address };
/**
 * Takes amounts in gwei as text, so that fractions such as 10.9 convert exactly to wei.
 */
const fees = (cap: string, tip: string) => ({
  maxFeePerGas: parseGwei(cap),
  maxPriorityFeePerGas: parseGwei(tip),
});
/**
 * The called address is the token contract, while the payee sits inside the calldata. USDC has six
 * decimals, so 2_500_000n units are 2.5 USDC.
 */
const transfer = (to: Address, units: bigint) => ({
  to: usdc.address,
  data: encodeFunctionData({ abi: erc20Abi, functionName: 'transfer', args: [to, units] }),
});

/** Each test takes a person of its own, so that they can share the nodes. */
const as = async (username: string) => {
  const { call } = await signedIn(backend.url, keyOf(username));
  const wallet = await chains.walletOf(username);
  // The backend answers with lower-case addresses, and registration signs over the lower-case
  // form, so the checksummed one from viem would not match.
  const address = lower(wallet.account.address);
  return {
    call,
    wallet,
    address,
    // Waits for the receipt and returns its status, so a mined transaction that reverted gives
    // 'reverted' instead of throwing. Without `gas`, viem estimates first, and a call that already
    // fails in the estimate rejects here before anything is sent.
    mine: async (request: { to: Address; data?: Hex; value?: bigint; gas?: bigint }) =>
      (await wallet.waitForTransactionReceipt({ hash: await wallet.sendTransaction(request) })).status,
    // Flattens each entry to one line, such as 'swap, confirmed, OUT 32 USDC, IN 0.009915 ETH',
    // with at most two state changes. The order is left as the backend gives it, and the
    // expectations below rely on newest first.
    activity: async () =>
      (await call('getWalletActivity', { address })).result.activity.map(({ type, status, stateChanges }) =>
        [
          type,
          status,
          ...stateChanges
            .slice(0, 2)
            .map(
              ({ direction, value, assetMetadata: asset }) =>
                `${direction} ${value} ${asset.symbol ?? asset.name}`,
            ),
        ].join(', '),
      ),
  };
};

test('a node starts only when its chain is read, and ends on reset and on close', async () => {
  const own = await startBackend();
  const controls = chainControls(own.url);
  const startNode = async () => {
    const wallet = await controls.walletOf('tove', 1);
    expect(await wallet.getChainId()).toBe(1);
    // Asking for the chain id must not have started a node; the balance read that follows is what
    // starts it.
    expect(await controls.running()).toEqual([]);
    expect(await wallet.getBalance(wallet.account)).toBe(parseEther('0.5'));
    const [node] = await controls.running();
    // Signal 0 delivers nothing and merely tests whether the process exists. The closure keeps the
    // pid of this start, so it can still be probed after the node is gone, when it throws ESRCH.
    const probe = () => process.kill(node!.pid, 0);
    expect(probe).not.toThrow();
    return probe;
  };
  try {
    const first = await startNode();
    await backendClient(own.url).send('POST', '/__test/reset');
    expect(first).toThrow('ESRCH');
    // Passing again requires that the reset left no node running, since `startNode` expects an
    // empty list before its first read.
    const second = await startNode();
    await own.close();
    expect(second).toThrow('ESRCH');
  } finally {
    // Stops the node if an expectation failed halfway. On success this is the second close, so
    // closing twice has to work.
    await own.close();
  }
});

test('the proxy needs a token, hides the node’s switches, and refuses what a public node would', async () => {
  const { wallet } = await as('fenna');
  const anonymous = await backendClient(backend.url).send('POST', '/8453/eth-rpc', {
    method: 'eth_blockNumber',
  });
  expect(anonymous.status).toBe(401);
  // The JSON-RPC code -32601 means that the method does not exist. Since eth_sendTransaction is
  // refused too, the wallets here sign locally and send raw transactions.
  for (const method of ['anvil_setBalance', 'eth_sendTransaction'])
    await expect(wallet.request({ method } as never)).rejects.toMatchObject({ code: -32601 });

  const fromEmpty = { account: addressNamed('empty'), to: zeroAddress, value: 5n };
  await expect(wallet.estimateGas(fromEmpty)).rejects.toThrow(/funds/);
  // The override lends the empty account one ether for this estimate alone, so the same 5 wei
  // payment now costs the 21,000 gas of a plain transfer.
  const stateOverride = [{ address: fromEmpty.account, balance: parseEther('1') }];
  expect(await wallet.estimateGas({ ...fromEmpty, stateOverride })).toBe(21_000n);
  const l1Fee = wallet
    .extend(publicActionsL2())
    .estimateL1Fee({ to: zeroAddress, gasPriceOracleAddress: gasPriceOracle });
  expect(await l1Fee).toBeGreaterThan(0n);
});

test('an address is registered with its own signature, becomes the primary one and is funded once', async () => {
  const { call, wallet, address } = await as('gus');
  const { zun } = (await call('getUserByUsername', { username: 'gus' })).result.user;
  const register = async (message: string) =>
    (await call('putBrimlarkWalletAddress', { address, signature: await wallet.signMessage({ message }) }))
      .status;
  // The signature is genuine but covers another person's number, so it does not verify for the
  // message the backend rebuilds.
  expect(await register(`${zun + 1}-${address}`)).toBe(400);
  expect((await call('getPrimaryAddress', { zun })).result).toEqual({});

  // Registering again succeeds because the address already belongs to this person. The balance
  // below proves that funding happened once: 250 USDC, not 500.
  for (const _ of [1, 2]) expect(await register(`${zun}-${address}`)).toBe(200);
  expect((await call('getPrimaryAddress', { zun })).result).toEqual({ address });
  expect(await chains.balanceOf(address, dollars)).toBe(250_000_000n);
  // 1 ETH on Base and 0.5 on Ethereum at 3200 dollars make 4800, and 250 USDC bring the total to
  // 5050.
  expect((await call('getWalletPortfolio', { address })).result.totalBalance).toBe(1.5 * 3200 + 250);
  // Polls, because the profile may change only after the registration has been answered.
  await eventually(async () => {
    const { user } = (await call('getUserByUsername', { username: 'gus' })).result;
    expect(user.profile?.earlyWalletAdopter).toBe(true);
  });
});

test('mined and reverted payments show in positions and in the activity of both sides', async () => {
  const [payer, payee] = [await as('pilar'), await as('kaveh')];
  await payer.mine({ to: payee.address, value: parseEther('0.1') });
  await payer.mine(transfer(payee.address, 2_500_000n));
  // Arms the failure for the next transaction, so it has to come directly before the payment meant
  // to fail.
  await chains.revertNext();
  expect(await payer.mine(transfer(payee.address, 1_000_000n))).toBe('reverted');

  const { positions } = (await payee.call('getWalletPositions', { address: payee.address })).result;
  // Starting funds of 1 ETH and 250 USDC on Base grow by 0.1 and 2.5. The reverted 1 USDC adds
  // nothing, and below it appears as failed for the payer but not at all for the payee.
  expect(positions.map(({ chain, symbol, quantity }) => `${quantity.float} ${symbol} ${chain}`)).toEqual([
    '1.1 ETH base',
    '0.5 ETH ethereum',
    '252.5 USDC base',
  ]);
  expect(await payee.activity()).toEqual([
    'receive, confirmed, IN 2.5 USDC',
    'receive, confirmed, IN 0.1 ETH',
  ]);
  expect(await payer.activity()).toEqual([
    'send, failed, OUT 1 USDC',
    'send, confirmed, OUT 2.5 USDC',
    'send, confirmed, OUT 0.1 ETH',
  ]);
});

// Each case needs a fresh person, because the cancellation names nonce 1 and the transaction
// counts start from 0.
test.each([
  ['amaru', false],
  ['sunniva', true],
])('%s cancels the second of two held payments; the original wins: %s', async (username, originalsWin) => {
  const { wallet, address } = await as(username);
  const to = addressNamed(username);
  await chains.hold();
  await wallet.sendTransaction({ to, value: 1n });
  await wallet.sendTransaction({ to, value: 10n, ...fees('10', '1') });
  // Cancelling means paying oneself nothing under the nonce of the second payment, so that at most
  // one of the two can be mined.
  const cancel = (price: object) => wallet.sendTransaction({ to: address, nonce: 1, ...price });
  // A replacement must raise both the cap and the tip by at least 10 percent. The tip of 1.1 meets
  // that over 1, but a cap of 10.9 falls short of the 11 required over 10.
  await expect(cancel(fees('10.9', '1.1'))).rejects.toThrow('underpriced');
  await cancel(fees('11', '1.1'));
  // Held transactions are not mined, so the count is still 0.
  expect(await wallet.getTransactionCount({ address })).toBe(0);

  await chains.release({ originalsWin });
  expect(await wallet.getTransactionCount({ address })).toBe(2);
  // Both payments arriving give 1 + 10 = 11 wei. If the cancellation wins, the first payment alone
  // leaves 1 wei, though both nonces are used either way.
  expect(await chains.balanceOf(to)).toBe(originalsWin ? 11n : 1n);
});

test('scans give every verdict, and say what would move', async () => {
  const { call, address } = await as('okon');
  const scan = async ({ to, data = '', value = 0n }: { to: string; data?: string; value?: bigint }) => {
    const params = { from: address, to, data, value: toHex(value), chainId: String(base) };
    const action = { method: 'eth_sendTransaction', params } as const;
    return (
      await call('walletEvmScanAction', { account: address, chainId: base, action, domain: 'a.example' })
    ).result;
  };
  const friend = addressNamed('friend');
  // The target is the USDC contract, not the friend, hence `targetIsAccount: false` and the
  // contract's name.
  expect(await scan(transfer(friend, 1_500_000n))).toMatchObject({
    validation: { type: 'BENIGN' },
    stateChanges: [{ direction: 'OUT', value: '1.5', usdPrice: 1.5, assetMetadata: { symbol: 'USDC' } }],
    details: { networkName: 'Base', targetIsAccount: false, contractName: 'USD Coin' },
  });
  expect(await scan({ to: suspiciousAddress, value: 1n })).toMatchObject({
    validation: { type: 'WARNING' },
    details: { targetIsAccount: true },
  });
  // The called contract is USDC again, so this verdict has to come from the recipient inside the
  // calldata.
  expect((await scan(transfer(maliciousAddress, 1n))).validation?.type).toBe('MALICIOUS');
  expect((await scan({ to: failingContract })).error?.message).toMatch(/revert/);
  // The value equals the whole balance of 1 ETH, which leaves nothing to pay for gas.
  expect((await scan({ to: friend, value: parseEther('1') })).error).toMatchObject({
    type: 'INSUFFICIENT_FUNDS',
    details: { address, currentBalance: '1' },
  });
  // The scans only simulated the transfer, so the friend has received nothing.
  expect(await chains.balanceOf(friend, dollars)).toBe(0n);
});

describe('swaps', () => {
  const trader = async (username: string) => {
    const person = await as(username);
    // Returns the answer as it comes, refusals included. The defaults sell 32 USDC on Base for the
    // chain's own coin, which the zero address stands for.
    const ask = async (swap: Partial<SwapParameters>) => {
      const defaults = {
        sellChainId: base,
        sellToken: usdc.address,
        sellAmount: '32000000',
        buyChainId: base,
        buyToken: zeroAddress,
      };
      return (await person.call('getSwapQuote', { ...defaults, taker: person.address, ...swap })).result
        .quote;
    };
    // Throws on a refusal, so callers can use the steps and proceeds without checking for success.
    const quote = async (swap: Partial<SwapParameters> = {}) => {
      const answer = await ask(swap);
      if (!answer.success) throw new Error(answer.message);
      return { route: answer.route, steps: answer.steps ?? [], proceeds: BigInt(answer.price.buy.amount) };
    };
    /** Returns the status of the last transaction. */
    const perform = async (steps: SwapStep[]) => {
      let suffix: Hex = '0x';
      let status: string | undefined;
      for (const item of steps.flatMap(({ items }) => items)) {
        if (item.type === 'signature') {
          const signature = await person.wallet.signTypedData(item.data as never);
          // The signature follows the calldata of later transactions, preceded by its length as a
          // 32-byte word. A 65-byte signature thus adds 97 bytes. Without a signature step the
          // suffix stays empty and the calldata is unchanged.
          suffix = concat([toHex(size(signature), { size: 32 }), signature]);
        } else {
          // A gas limit from the quote lets viem skip its estimate. Estimating a swap bound to
          // revert would throw, and the tests could not see 'reverted'.
          const { to, data, value, gas } = item.data;
          status = await person.mine({
            to: to as Address,
            data: concat([data as Hex, suffix]),
            value: BigInt(value),
            gas: gas ? BigInt(gas) : undefined,
          });
        }
      }
      return status;
    };
    return { ...person, ask, quote, perform };
  };

  test('selling a token needs the allowance and the quote’s own permit, once', async () => {
    const { quote, perform, mine, activity, address } = await trader('dot');
    // Two quotes with the same terms are taken so that the permit of one can be tried with the
    // transaction of the other.
    const [{ steps, route }, other] = [await quote(), await quote()];
    expect(route).toBe('0x-permit2');
    // The permit alone is not enough: Permit2 has no allowance for the token yet, so the swap
    // reverts.
    expect(await perform(steps)).toBe('reverted');
    await mine({
      to: usdc.address,
      data: encodeFunctionData({ abi: erc20Abi, functionName: 'approve', args: [permit2, maxUint256] }),
    });
    expect(await perform([other.steps[0]!, steps[1]!])).toBe('reverted');
    // The reverted attempts did not use up the permit, so the same steps still work. Once they
    // have succeeded, performing them again reverts.
    expect(await perform(steps)).toBe('success');
    // At 3200 dollars, 32 USDC are worth 0.01 ETH; the quoted 0.009915 is 0.85 percent less. The
    // slice leaves out the older revert that came before the approval.
    expect((await activity()).slice(0, 3)).toEqual([
      'swap, confirmed, OUT 32 USDC, IN 0.009915 ETH',
      'swap, failed, OUT 32 USDC, IN 0.009915 ETH',
      'approve, confirmed, OUT 0 USDC',
    ]);
    expect(await perform(steps)).toBe('reverted');
    // One swap of 32 USDC out of 250 leaves 218, so the reverted ones took nothing.
    expect(await chains.balanceOf(address, dollars)).toBe(218_000_000n);
  });

  test('the coin is sold in one step, and a relayed swap pays out on the other chain', async () => {
    const { quote, perform, address, activity } = await trader('otto');
    const sale = await quote({
      sellToken: zeroAddress,
      sellAmount: String(parseEther('0.01')),
      buyToken: acorn.address,
    });
    // The coin needs neither an allowance nor a permit, which leaves a single transaction.
    expect(sale.steps).toHaveLength(1);
    await perform(sale.steps);
    expect(await chains.balanceOf(address, { token: acorn.address })).toBe(sale.proceeds);

    const { route, steps, proceeds } = await quote({ buyChainId: 10 });
    expect([route, ...steps.map(({ name }) => name)]).toEqual(['relay', 'approve', 'deposit']);
    await perform(steps);
    // The payout on chain 10 is a separate transaction that may come after the deposit is mined,
    // hence the polling. Wallets get no starting funds there, so the balance equals the proceeds.
    await eventually(async () => expect(await chains.balanceOf(address, { chainId: 10 })).toBe(proceeds));
    expect(await activity()).toContain('receive, confirmed, IN 0.009915 ETH');
  });

  test('refusals', async () => {
    const { ask } = await trader('inez');
    // The first amount is one unit above the 250 USDC held. The 0.9 ETH are within the 1 ETH held,
    // so that refusal is about price impact and not about funds.
    const cases: [Partial<SwapParameters>, string][] = [
      [{ sellAmount: '250000001' }, 'INSUFFICIENT_FUNDS'],
      [{ sellAmount: '1' }, 'AMOUNT_TOO_LOW'],
      [
        { sellToken: zeroAddress, sellAmount: String(parseEther('0.9')), buyToken: acorn.address },
        'SWAP_IMPACT_TOO_HIGH',
      ],
      [{ buyToken: unpricedToken.address }, 'NO_ROUTE'],
    ];
    for (const [swap, error] of cases) expect(await ask(swap)).toMatchObject({ success: false, error });
  });
});

test('the seeded wallet has a past and collectibles, and holders are read from the chain', async () => {
  const { call, address, activity } = await as('juniper');
  // Splitting with a limit of 2 keeps the type and status and drops the state changes.
  expect((await activity()).map(entry => entry.split(',', 2).join())).toEqual(
    ['send', 'swap', 'mint', 'receive', 'mint', 'receive'].map(type => `${type}, confirmed`),
  );
  const { collections } = (await call('getWalletNftCollections', { address })).result;
  const { result, next } = await call('getWalletNfts', {
    address,
    collectionId: collections[1]!.collectionId,
    limit: 100,
  });
  expect([result.nfts.length, next]).toEqual([100, { cursor: 'e30' }]);

  const { holders } = (await call('getTokenHolders', { chain: 'base', ca: acorn.address })).result;
  // Holders without a user are addresses that the backend ties to no person.
  expect(holders.slice(0, 4).map(({ user }) => user?.username)).toEqual([
    'tove',
    undefined,
    undefined,
    'marsh',
  ]);
});

test('a recorded payment heads the suggestions, if it came from the viewer’s wallet', async () => {
  const { call, address } = await as('marsh');
  const [target] = (await call('searchWalletSendTargets', { query: 'pilar' })).result.targets;
  expect(target?.address).toBe(await chains.addressOf('pilar'));
  // The check narrows the type, since a target of another kind carries no user.
  const zun = target?.type === 'user' ? target.user.zun : 0;
  const record = async (ethAddress: string) =>
    (
      await call('recordWalletTransaction', {
        ethAddress,
        ethChainId: base,
        ethTxHash: toHex(1, { size: 32 }),
        metadata: { type: 'send', target: { type: 'user', zun } },
      })
    ).status;
  // The array awaits its calls in order. The zero address is not the viewer's, hence 403;
  // recording the same hash twice is accepted, yet the suggestions below list the target once.
  expect([await record(zeroAddress), await record(address), await record(address)]).toEqual([403, 200, 200]);
  expect((await call('walletSendSuggestions')).result.suggestions.recents).toEqual([target]);
});

test('a payee is notified once the payment is mined, and only of the person who made it', async () => {
  const [payer, payee, impostor] = [await as('bram'), await as('yara'), await as('tove')];
  const { to, data } = transfer(payee.address, 4_030_000n);
  // Holding the chain gives a transaction hash to report while the payment is still unmined.
  await chains.hold();
  const transactionHash = await payer.wallet.sendTransaction({
    to,
    data: concat([data, toHex(seededZunOf('bram'), { size: 4 })]),
  });
  const payment = { transactionHash, targetZun: seededZunOf('yara') };
  const notified = async () =>
    (await payee.call('getNotificationsForTab', { tab: 'all', limit: 100 })).result.notifications.filter(
      ({ type }) => type === 'payment-received',
    );

  // The impostor reports the payment both before and after the payer, so neither the first nor the
  // last report may decide who is named.
  for (const { call } of [impostor, payer, impostor]) await call('completePeerToPeerPayment', payment);
  expect(await notified()).toEqual([]);
  await chains.release();
  // Matching against an array also checks its length, so the three reports led to exactly one
  // notification.
  expect(await notified()).toMatchObject([
    { previewItems: [{ actor: { username: 'bram' }, content: { payment: { amount: '4030000' } } }] },
  ]);
});
