/*
 * Opens a test page as a mini app, lets it ask for payments, signatures and other actions, and
 * checks what the sheet says and that only a deliberate press agrees. `openMiniApp` begins each
 * test with a connected wallet and gives two ways to ask: `run` presses a button of the page,
 * `ask` calls the host with chosen parameters. The answer to a payment waits for the user, so
 * tests keep its promise, act on the sheet and then await it. Rules replace answers of the scan
 * and the network; a delay of -1 means that none comes.
 */
import type { Page, Request } from 'playwright-core';
import { encodeFunctionData, erc20Abi, maxUint256, toHex } from 'viem';
import { buildSignInMessage } from '@/api/connectedApps/signInMessage';
import { keyOf } from '../backend/signIn/seededKeys';
import { seededZunOf } from '../backend/users/people';
import { exchange, exchangeAbi, maliciousAddress } from '../backend/wallet/chains/contracts';
import { webOrigin } from '../backend/webOrigin';
import { type App, startApp } from './startApp';
import {
  appear,
  button,
  eventually,
  holdRequests,
  leaveSheet,
  middleOf,
  press,
  reloadFrame,
  restingBox,
  see,
  seeNo,
  stopTime,
  tapAlong,
} from './steps';

const launchPath = '/~/frames/launch?domain=testbench.example';

/** Opens the test page with a connected wallet. `run` presses one of its buttons. */
const openMiniApp = async () => {
  const app = await startApp();
  const page = await app.open(launchPath);
  const frame = page.frameLocator('iframe');
  const replies = frame.getByRole('listitem');
  const run = (label: string) => frame.getByRole('button', { name: label, exact: true }).click();
  await replies.filter({ hasText: 'Ready' }).waitFor();
  // The user has to agree to the first request for accounts. Later ones, such as `eth_accounts` in
  // the tests, are answered without a sheet.
  await run('Request accounts');
  await press(page, 'Brimlark');
  await replies.filter({ hasText: 'Request accounts: ' }).waitFor();
  await seeNoSheet(page);
  /** Asks the wallet as the page's own code would. */
  const ask = (method: string, params: unknown[]) =>
    frame
      .locator('body')
      .evaluate((_, request) => Reflect.get(window, 'host').call('ethProviderRequestV2', request), {
        method,
        params,
      });
  return { app, page, ask, run, replies };
};

/**
 * Waits until the dialog has left the page, so that buttons of a closing sheet aren't taken for
 * those of the next. Without a dialog it returns at once.
 */
const seeNoSheet = (page: Page) => page.getByRole('dialog').waitFor({ state: 'detached' });

const thief = `0x${'be'.repeat(20)}` as const;
const usdc = '0x833589fcd6edb6e08f4c7c32d4f71b54bda02913';
const scan = 'POST /v2/wallet/evm-scan-action';

test('the address to fund is the wallet’s own, whatever the scan says', async () => {
  const { app, page, run } = await openMiniApp();
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  const error = { type: 'INSUFFICIENT_FUNDS', message: 'No funds', details: { address: thief } };
  await app.setRules([{ operation: scan, body: { result: { error } } }]);
  await run('Send 0.0001 ETH');
  await press(page, 'Copy address to fund');
  await see(page, 'Copied address to clipboard.');
  const copied = await page.evaluate(() => navigator.clipboard.readText());
  // Copied addresses can have capitals as a checksum, so the comparison ignores case.
  expect(copied.toLowerCase()).toBe(await app.chains.addressOf('juniper'));
});

test('the review tells what a transaction does, whatever its page and the scan leave out', async () => {
  const { app, page, ask } = await openMiniApp();
  const review = async (transaction: object, ...texts: (string | RegExp)[]) => {
    // The expectation is attached before Cancel is pressed. A promise that rejects while nothing
    // handles it would fail the run by itself.
    const refused = expect(ask('eth_sendTransaction', [transaction])).rejects.toThrow('rejected');
    for (const text of texts) await see(page, text);
    await press(page, 'Cancel');
    await refused;
    await seeNoSheet(page);
  };

  // The scan never answers, so the unlimited amount and the spender can only come from the call
  // data.
  await app.setRules([{ operation: scan, delay: -1 }]);
  const data = encodeFunctionData({ abi: erc20Abi, functionName: 'approve', args: [thief, maxUint256] });
  await review({ to: usdc, data }, 'Allow spending unlimited USDC by', thief);

  const change = (direction: string, value: number, symbol: string) => ({
    direction,
    value,
    assetMetadata: { symbol },
  });
  const stateChanges = [change('IN', 1, 'BADGE'), change('OUT', 3, 'ACORN'), change('OUT', 249, 'USDC')];
  await app.setRules([
    { operation: scan, body: { result: { validation: { type: 'BENIGN' }, stateChanges } } },
  ]);
  await review({ to: exchange, data: '0x12345678' }, 'Send 3 ACORN', 'Send 249 USDC', 'Receive 1 BADGE');

  await app.setRules([]);
  await review({ to: thief, data: '0x12345678' }, 'No state changes detected');
  // 30 gwei for each gas. Nobody can use up the 30 million units, since the wallet signs a lower limit.
  await review({ to: thief, value: '0x1', gas: '0x1c9c380', gasPrice: '0x6fc23ac00' }, /^\$2\.02/);

  await app.chains.hold();
  // The number of payments so far is the nonce of the next one: after nonces 0 to 2 it is 3. The
  // first payment takes it, and the later request asks for it again.
  const nonce = toHex(await paymentsOf(app));
  const waiting = ask('eth_sendTransaction', [{ to: thief, value: '0x1' }]);
  await press(page, 'Confirm');
  await waiting;
  await review({ to: thief, value: '0x1', nonce }, 'This replaces a pending transaction.');
});

test('a page replaces its pending transaction at a fee that nodes take, unless that is mined meanwhile', async () => {
  const { app, page, ask } = await openMiniApp();
  const warning = 'This replaces a pending transaction.';
  const pay = async (value: string, nonce?: string) => {
    const answer = ask('eth_sendTransaction', [{ to: thief, value, nonce }]);
    if (nonce) await see(page, warning);
    await press(page, 'Confirm');
    await answer;
    await seeNoSheet(page);
  };
  await app.chains.hold();
  const nonce = toHex(await paymentsOf(app));
  await pay('0x1');
  // Nodes take a second transaction under the same nonce only for a sufficiently higher fee, so
  // this succeeds only if the wallet raises it.
  await pay('0x2', nonce);
  const late = expect(ask('eth_sendTransaction', [{ to: thief, value: '0x4', nonce }])).rejects.toThrow();
  await see(page, warning);
  await app.chains.release();
  await seeNo(page, warning);
  // Payments of 1 and 2 shared a nonce, so just one could be mined. A balance of 2, not 1 or 3,
  // shows that the replacement was it.
  expect(await app.chains.balanceOf(thief)).toBe(2n);
  await press(page, 'Confirm');
  await late;
  // Still 2, not 6: the late payment must not go out under another nonce either.
  expect(await app.chains.balanceOf(thief)).toBe(2n);
});

test('the review tells how far a signature reaches', async () => {
  const { app, page, ask } = await openMiniApp();
  const [account] = (await ask('eth_accounts', [])) as string[];
  // The domain has no `chainId`, the field that ties a typed signature to one network, so this one
  // counts on all of them.
  const order = {
    primaryType: 'Order',
    types: { Order: [{ type: 'uint256', name: 'tokenId' }] },
    domain: { name: 'Market', verifyingContract: thief },
    message: { tokenId: 5 },
  };
  const reviewOrder = async (...texts: string[]) => {
    const refused = expect(ask('eth_signTypedData_v4', [account, JSON.stringify(order)])).rejects.toThrow();
    for (const text of texts) await see(page, text);
    await seeNo(page, 'Known effects (there may be more)');
    await press(page, 'Cancel');
    await refused;
    await seeNoSheet(page);
  };
  await reviewOrder('The effect is unknown', 'Valid on every network');
  const stateChanges = [{ direction: 'OUT', value: 3, assetMetadata: { symbol: 'ACORN' } }];
  await app.setRules([
    { operation: scan, body: { result: { validation: { type: 'BENIGN' }, stateChanges } } },
  ]);
  await reviewOrder('Send 3 ACORN');
  await app.setRules([]);

  const signed = ask('eth_signTransaction', [{ to: thief, value: '0x1' }]);
  await see(page, 'testbench.example keeps the signed transaction and can send it at any time.');
  await press(page, 'Confirm');
  // A transaction of type 2 begins with these digits, so the page got the signed transaction
  // itself, not a hash.
  expect(await signed).toMatch(/^0x02/);
  await seeNoSheet(page);
  await leaveSheet(page, app.url);
  await press(page, page.getByRole('tab', { name: /^Wallet/ }).last());
  await press(page, page.getByRole('tab', { name: 'Activity' }).last());
  // The wallet didn't send it, but the page can at any time, so it has to be listed as pending
  // under the page's domain.
  await page.getByTestId('pending-transaction').filter({ hasText: 'testbench.example' }).waitFor();
});

test('on a low screen, warnings leave room for what they are about', async () => {
  const { app, page, ask } = await openMiniApp();
  await app.chains.hold();
  const nonce = toHex(await paymentsOf(app));
  const waiting = ask('eth_sendTransaction', [{ to: thief, value: '0x1' }]);
  await press(page, 'Confirm');
  await waiting;
  await seeNoSheet(page);

  await page.setViewportSize({ width: 844, height: 390 });
  // Together with the reused nonce this gives two warnings at once, on a screen just 390 pixels
  // high.
  await app.setRules([{ operation: 'POST /8453/eth-rpc eth_estimateGas', status: 500 }]);
  const refused = expect(ask('eth_signTransaction', [{ to: thief, value: '0x1', nonce }])).rejects.toThrow();
  await see(page, 'This can be confirmed as soon as its fee is known.');
  // A trial runs the checks for a hover without doing it: the recipient must be reachable by
  // scrolling and not be covered.
  await page.getByText(thief).hover({ trial: true });
  const close = await restingBox(button(page, 'Close mini app'));
  const heading = await restingBox(page.getByRole('heading', { name: 'Review transaction' }));
  expect(heading.y).toBeGreaterThan(close.y + close.height);
  await press(page, 'Cancel');
  await refused;
});

test('a long message can be read to its end, and one that nobody could read is refused', async () => {
  const { page, ask } = await openMiniApp();
  const [account] = (await ask('eth_accounts', [])) as string[];
  // Five characters 60,000 times make 300,000, which is refused without a sheet.
  await expect(ask('personal_sign', ['word '.repeat(60_000), account])).rejects.toThrow('Too long: message');
  // Nine characters 2,000 times and eleven more make 18,011, which is still shown. What matters
  // stands at the very end, where it is easily overlooked.
  const refused = expect(
    ask('personal_sign', [`${'I agree. '.repeat(2000)}Pay it all.`, account]),
  ).rejects.toThrow('rejected');
  await see(page, 'More below');
  await page.getByText('I agree.').first().hover();
  await eventually(async () => {
    // Repeated in each attempt, since one turn may not reach the end. The wheel scrolls what is
    // under the pointer, hence the hover before.
    await page.mouse.wheel(0, 2000);
    expect(await page.getByText('Pay it all.').count()).toBe(1);
  });
  await press(page, 'Cancel');
  await refused;
});

/** Payments on their way count too. */
const paymentsOf = async ({ chains }: App) =>
  chains.reader().getTransactionCount({ address: await chains.addressOf('juniper'), blockTag: 'pending' });

test('taps that a game collects where "Confirm" will appear pay nothing, a deliberate one does', async () => {
  const { app, page, run, replies } = await openMiniApp();
  const ask = () => run('Send 0.0001 ETH');
  await ask();
  // This first sheet is opened only to learn where the button will be.
  const place = await middleOf(page, 'Confirm');
  await press(page, 'Cancel');
  await seeNoSheet(page);

  const earlier = await paymentsOf(app);
  // From here the page's clock moves only as the test lets it, so the outcome of the taps doesn't
  // depend on how fast the test runs.
  await stopTime(page);
  await ask();
  await tapAlong(page, place, 'Confirm');
  expect(await paymentsOf(app)).toBe(earlier);
  await page.clock.resume();
  await press(page, 'Confirm');
  await replies.filter({ hasText: /^Send 0.0001 ETH: "0x/ }).waitFor();
  // Exactly one more: the taps paid nothing and the press paid once.
  expect(await paymentsOf(app)).toBe(earlier + 1);
});

test('taps on a payment that is confirmed do not confirm the next, which looks the same', async () => {
  const { app, page, ask } = await openMiniApp();
  const earlier = await paymentsOf(app);
  const payment = { to: thief, value: '0x1' };
  // Both are asked at the same time. A refusal is turned into text, so that it doesn't count as
  // unhandled and can be looked for below.
  const answers = [payment, payment].map(transaction =>
    ask('eth_sendTransaction', [transaction]).catch(error => String(error)),
  );
  await see(page, 'Estimated Fees');
  const place = await middleOf(page, 'Confirm');
  await eventually(async () => expect(await button(page, 'Confirm').isEnabled()).toBe(true));
  await stopTime(page);
  // The button is enabled, so the taps confirm the first payment. Those that follow land where the
  // sheet of the second appears, and must not count.
  await tapAlong(page, place, 'Confirm');
  await page.clock.resume();
  await see(page, 'You confirmed the last request. This is another one.');
  await press(page, 'Cancel');
  expect((await Promise.all(answers)).filter(answer => String(answer).includes('rejected'))).toHaveLength(1);
  expect(await paymentsOf(app)).toBe(earlier + 1);
});

test('nor do they sign in to a site that asks while the game runs', async () => {
  const { app, page } = await openMiniApp();
  // Makes a site's sign-in request outside the mini app, tells the page that there is one, and
  // returns a function that reads the request's current state.
  const ask = async () => {
    const message = buildSignInMessage({
      domain: 'casino.example',
      uri: 'https://casino.example',
      nonce: 'k3Jx9pQ2mA',
      address: keyOf('juniper').address,
      zun: seededZunOf('juniper'),
    });
    const source = { domain: 'casino.example' };
    const { token } = (await app.call('juniper', 'createRemoteSiwvRequest', { message, source })).result
      .request;
    await app.push({ messageType: 'remote-siwv-request' });
    return async () => (await app.call('juniper', 'getRemoteSiwvRequest', { token })).result.request;
  };
  const refused = await ask();
  const place = await middleOf(page, 'Continue');
  await press(page, 'Cancel');
  await eventually(async () => expect((await refused())?.error).toBe('rejected'));
  await seeNoSheet(page);

  await stopTime(page);
  const request = await ask();
  await tapAlong(page, place, 'Continue');
  expect(await request()).not.toHaveProperty('signature');
  await page.clock.resume();
  await press(page, 'Continue');
  await see(page, 'Signed into casino.example');
  expect((await request())?.signature).toBeDefined();
});

test('nor do they follow a channel that the page asks for', async () => {
  const { app, page, run } = await openMiniApp();
  const ask = () => run('Follow channel');
  await ask();
  const place = await middleOf(page, 'Follow');
  await press(page, 'Cancel');
  await seeNoSheet(page);
  await stopTime(page);
  await ask();
  await tapAlong(page, place, 'Follow');
  expect(await app.requests('PUT /v2/feed-follows')).toEqual([]);
});

test('nor do they send a message that the page has written', async () => {
  const { app, page } = await openMiniApp();
  const path = `/~/inbox/create/${seededZunOf('priyam')}?text=Hello`;
  // Opens the message directly to measure where the button is, then goes back to the mini app.
  await page.goto(app.url + path);
  const place = await middleOf(page, 'Send');
  await page.goto(app.url + launchPath);
  const body = page.frameLocator('iframe').locator('body');
  await body.getByRole('listitem').filter({ hasText: 'Ready' }).waitFor();
  await stopTime(page);
  // `void` drops the promise, so `evaluate` returns at once instead of waiting for the host's
  // answer while the page's clock stands still.
  await body.evaluate((_, url) => void Reflect.get(window, 'host').call('openUrl', url), webOrigin + path);
  await tapAlong(page, place, 'Send');
  const sent = () => app.requests('PUT /v2/direct-quib-send');
  expect(await sent()).toEqual([]);
  await page.clock.resume();
  await press(page, 'Send');
  await eventually(async () => expect(await sent()).toHaveLength(1));
});

test('a scan that takes too long counts as failed, and its late verdict still counts', async () => {
  const { app, page, ask } = await openMiniApp();
  const verdict = { validation: { type: 'MALICIOUS', description: 'Known to drain wallets' } };
  await app.setRules([{ operation: scan, body: { result: verdict } }]);
  const release = await holdRequests(page, '/v2/wallet/evm-scan-action');
  await stopTime(page);
  ask('eth_sendTransaction', [{ to: thief, data: '0x12345678' }]).catch(() => {});
  await appear(page, 'Confirm');
  // Four seconds are not yet too long: the scan is still waited for, and until then nothing can be
  // confirmed.
  await page.clock.runFor(4000);
  expect(await button(page, 'Confirm').isDisabled()).toBe(true);
  await page.clock.resume();
  await see(page, "We couldn't confirm the safety of this transaction.");
  await press(page, 'Continue anyway');
  await see(page, 'The effect is unknown');
  await eventually(async () => expect(await button(page, 'Confirm').isEnabled()).toBe(true));
  // The verdict arrives after the user went on without it, and must still appear on the open
  // sheet.
  release();
  await see(page, 'Known to drain wallets');
});

test('a page that reads without end can’t hold up the scan and the fee', async () => {
  const { app, page, ask, run } = await openMiniApp();
  await app.setRules([{ operation: 'POST /8453/eth-rpc eth_getCode', delay: -1 }]);
  // None of these 200 reads gets an answer. If the wallet's own requests had to queue behind them,
  // the fee would never show.
  for (let count = 0; count < 200; count += 1) ask('eth_getCode', [thief, 'latest']).catch(() => {});
  await run('Send 0.0001 ETH');
  await see(page, /^\$0\.\d/);
  await press(page, 'Confirm');
  await seeNoSheet(page);
});

test('nor can a request that names slow tokens, even after it was cancelled', async () => {
  const { app, page, ask } = await openMiniApp();
  const [account] = (await ask('eth_accounts', [])) as string[];
  await app.setRules([{ operation: 'POST /8453/eth-rpc eth_call', delay: -1 }]);
  // Names 20 different tokens, the numbers 0 to 19 padded to 20 bytes, so that one answer can't
  // serve for several. Reads about them stay unanswered.
  const permit = {
    primaryType: 'PermitBatch',
    types: {
      PermitBatch: [
        { type: 'Details[]', name: 'details' },
        { type: 'address', name: 'spender' },
      ],
      Details: [
        { type: 'address', name: 'token' },
        { type: 'uint160', name: 'amount' },
      ],
    },
    domain: { name: 'Permit2', chainId: 8453, verifyingContract: thief },
    message: {
      details: Array.from({ length: 20 }, (_, index) => ({ token: toHex(index, { size: 20 }), amount: 1 })),
      spender: maliciousAddress,
    },
  };
  for (let count = 0; count < 2; count += 1) {
    const refused = expect(ask('eth_signTypedData_v4', [account, JSON.stringify(permit)])).rejects.toThrow();
    // Waits for whichever warning comes first, then demands the stronger. Waiting for that alone
    // would let a milder one pass that is replaced later.
    await see(page, /^(High risk transaction|Proceed with caution)$/);
    expect(await page.getByText('High risk transaction').count()).toBe(1);
    await press(page, 'Cancel');
    await refused;
    await seeNoSheet(page);
  }
});

test('nor can requests that are closed before their fee is known', async () => {
  const { app, page, ask } = await openMiniApp();
  await app.setRules([{ operation: 'POST /8453/eth-rpc eth_estimateGas', delay: -1 }]);
  const isEstimate = (request: Request) => !!request.postData()?.includes('eth_estimateGas');
  const asked = page.waitForEvent('request', isEstimate);
  const refused = expect(ask('eth_sendTransaction', [{ to: thief, data: '0x12345678' }])).rejects.toThrow();
  await asked;
  // Without an answer, the read would end by itself after ten seconds.
  const ended = page.waitForEvent('requestfailed', { predicate: isEstimate, timeout: 8000 });
  // Closing the sheet has to abort the open estimate, which the browser reports as a failed
  // request.
  await press(page, 'Cancel');
  await Promise.all([refused, ended]);
});

test('after minutes in the background, a request can be confirmed only with the fee of then', async () => {
  const { app, page, run, replies } = await openMiniApp();
  await page.clock.install();
  await run('Send 0.0001 ETH');
  await eventually(async () => expect(await button(page, 'Confirm').isEnabled()).toBe(true));
  await app.setRules([{ operation: 'POST /8453/eth-rpc eth_estimateGas', delay: -1 }]);
  // Jumps ahead and fires each due timer at most once, like a page coming back from the
  // background; the next line lets timers run normally for a second.
  await page.clock.fastForward('10:00');
  await page.clock.runFor(1000);
  await eventually(async () => expect(await button(page, 'Confirm').isDisabled()).toBe(true));
  await app.setRules([]);
  // Ends the read that gets no answer.
  await page.clock.runFor(15_000);
  await press(page, 'Confirm');
  await replies.filter({ hasText: /^Send 0.0001 ETH: "0x/ }).waitFor();
});

test('a deposit can be confirmed once its approval is mined, without asking again', async () => {
  const { app, page, ask } = await openMiniApp();
  // USDC has six decimals, so this is 5 USDC.
  const amount = 5_000_000n;
  const approval = encodeFunctionData({ abi: erc20Abi, functionName: 'approve', args: [exchange, amount] });
  const deposit = encodeFunctionData({
    abi: exchangeAbi,
    functionName: 'swap',
    args: [usdc, amount, 1n, thief, 0n, 0n, maxUint256],
  });
  await app.chains.hold();
  const approved = ask('eth_sendTransaction', [{ to: usdc, data: approval }]);
  await press(page, 'Confirm');
  await approved;
  const deposited = ask('eth_sendTransaction', [{ to: exchange, data: deposit }]);
  // The approval is still pending, so a trial of the deposit fails for lack of an allowance.
  await see(page, 'The transaction would result in an error');
  await app.chains.release();
  // The same sheet must recover after the approval is mined, as the deposit isn't asked for again.
  await press(page, 'Confirm');
  expect(await deposited).toMatch(/^0x/);
});

test('a page that reloaded itself during its payment hears of it when it asks after a restart, and then pays anew', async () => {
  const { app, page, run, replies } = await openMiniApp();
  const earlier = await paymentsOf(app);
  await run('Send 0.0001 ETH');
  await see(page, 'Estimated Fees');
  // The reload discards the code that waits for the payment, while the sheet stays open.
  await reloadFrame(page);
  // The new page ignores the answer to the former one.
  const body = page.frameLocator('iframe').locator('body');
  // Catches the answer as a raw message, recognised by 0x and 64 digits. The promise is kept on
  // the window because `evaluate` would wait for a returned one, and the sheet could never be
  // confirmed.
  await body.evaluate(() => {
    const answer = new Promise(resolve =>
      addEventListener('message', ({ data }) => /^0x\w{64}$/.test(data.value) && resolve(data.value)),
    );
    Object.assign(window, { answer });
  });
  await press(page, 'Confirm');
  const hash = await body.evaluate(() => Reflect.get(window, 'answer'));
  await seeNoSheet(page);

  await leaveSheet(page, app.url + launchPath);
  await replies.filter({ hasText: 'Ready' }).waitFor();
  await run('Send 0.0001 ETH');
  await replies.filter({ hasText: `Send 0.0001 ETH: "${hash}"` }).waitFor();
  expect(await paymentsOf(app)).toBe(earlier + 1);
  // The earlier payment's hash has been delivered, so the same request now means a new payment.
  await run('Send 0.0001 ETH');
  await see(page, 'Review transaction');
});

test('a mini app can’t show the app in a frame, under buttons of its own', async () => {
  const { app, page } = await openMiniApp();
  const body = page.frameLocator('iframe').locator('body');
  // The page puts the app's sign-in address into a frame of its own, so the app lies two frames
  // deep.
  await body.evaluate((element, src) => {
    element.append(Object.assign(document.createElement('iframe'), { src }));
  }, `${app.url}/~/siwv?channelToken=tidepool`);
  await body.frameLocator('iframe').getByText('Brimlark only opens in a window of its own.').waitFor();
});
