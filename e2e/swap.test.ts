/*
 * Swaps tokens through the form on a token's page, and checks what the screen says against what
 * the wallet sent and holds on the test chains. A test opens the form, may change the tokens,
 * types an amount and calls review, which yields the button that sends. Holding the chains keeps
 * transactions pending so that a test can act in between, and releasing them lets the swap go on.
 * Backend rules spoil prices, quotes or fees, and stay until they are replaced. Dot's starting
 * balances are the base of the expected numbers.
 */
import type { Page } from 'playwright-core';
import { parseEther, parseGwei, zeroAddress } from 'viem';
import type { SuccessfulSwapQuote } from '@/api/records/SwapQuote';
import { acorn, base, ethereum, usdc } from '../backend/wallet/assets';
import { accessibilityViolations } from './accessibility';
import { startApp } from './startApp';
import { button, eventually, holdRequests, press, see, seeNo, waitForDebounce } from './steps';

/** Dot has 1 ETH and 250 USDC on Base, and 0.5 ETH on Ethereum. */
const openTokenPage = async () => {
  const app = await startApp();
  const page = await app.open(`/~/ca/${acorn.address}`, { as: 'dot' });
  const address = await app.chains.addressOf('dot');
  // The pending tag counts transactions that are sent but not yet mined, so the number rises even
  // while the chains are held.
  const sentCount = () => app.chains.reader().getTransactionCount({ address, blockTag: 'pending' });
  return {
    app,
    page,
    address,
    sentCount,
    acorns: () => app.chains.balanceOf(address, { token: acorn.address }),
  };
};

/** The first of the tokens with this ticker is the one on Base. */
const swapButton = (page: Page) => page.getByRole('button', { name: 'Swap ACORN', exact: true }).first();

const openSwap = async (page: Page) => {
  await press(page, swapButton(page));
  await button(page, 'You Receive: ACORN').waitFor();
};

/**
 * Waits until the form is gone, because openSwap would otherwise find the button of the old form
 * and go on too early.
 */
const close = async (page: Page) => {
  await press(page, 'Close');
  await button(page, 'Close').waitFor({ state: 'detached' });
};

/**
 * Presses one key of the form's keypad per character, and adds to what is already entered: "3" and
 * later "2" make 32, and ".8" after that makes 32.8.
 */
const type = async (page: Page, amount: string) => {
  for (const key of amount) await button(page, key === '.' ? 'Decimal point' : key).click();
};

const payWithDollars = async (page: Page) => {
  await button(page, 'You Pay: ETH').click();
  await page.getByRole('button', { name: /USD Coin/ }).click();
};

/**
 * Leaving waits for the debounce first, so that a press just before isn't taken together with this
 * step.
 */
const goBack = async (page: Page) => {
  await waitForDebounce(page);
  await page.goBack();
};

/** Waits for the firm quote, and returns the button that executes it. */
const review = async (page: Page) => {
  await press(page, 'Review');
  await see(page, 'Slippage');
  await seeNo(page, 'Confirming price');
  return button(page, 'Swap');
};

test('a token is swapped with an approval and a permit, once per press, and again with a new quote', async () => {
  const { app, page, address, sentCount, acorns } = await openTokenPage();
  await openSwap(page);
  await payWithDollars(page);
  // 420 is more than the 250 USDC that Dot has. One Delete then leaves 42, which is the amount
  // that gets swapped.
  await type(page, '420');
  await see(page, 'Not enough USDC');
  await button(page, 'Insufficient Balance').waitFor();
  await button(page, 'Delete').click();
  await see(page, '991.5');
  expect(await accessibilityViolations(page)).toEqual([]);

  const swap = await review(page);
  // Anybody can call a token "ACORN", and choose the ends of its address.
  await page
    .getByRole('button', { name: new RegExp(`^You Pay.*ACORN.*Contract ${acorn.address}$`) })
    .waitFor();
  await see(page, '1.00%');
  expect(await accessibilityViolations(page)).toEqual([]);
  // A trial click waits until the button can be pressed, but doesn't press it. The clicks below go
  // straight to the element and would skip that wait.
  await swap.click({ trial: true });
  await waitForDebounce(page);
  // Both clicks happen in one turn of the page's event loop, before it can draw the button as
  // disabled. Two separate clicks by Playwright would leave time for that.
  await swap.evaluate((element: HTMLElement) => {
    element.click();
    element.click();
  });
  await see(page, "It's done!");
  // One approval and one swap make 2. The permit is a signature and adds nothing, and a second
  // click that got through would show here or in the balance below.
  expect(await sentCount()).toBe(2);
  expect(await acorns()).toBe(parseEther('991.5'));

  await close(page);
  await openSwap(page);
  await payWithDollars(page);
  await see(page, '208 USDC');
  await type(page, '42');
  await see(page, '$41.64');
  await press(page, await review(page));
  await see(page, "It's done!");
  // The approval from the first swap still holds, so the second one adds a single transaction.
  expect(await sentCount()).toBe(3);
  // USDC has six decimals: 250 less twice 42 is 166, or 166_000_000 in its smallest unit.
  expect(await app.chains.balanceOf(address, { token: usdc.address })).toBe(166_000_000n);
});

test('an app that was asleep during the approval does not swap at an old price', async () => {
  const { app, page, sentCount, acorns } = await openTokenPage();
  await openSwap(page);
  await payWithDollars(page);
  await type(page, '42');
  const swap = await review(page);
  // The approval can't be mined while the chains are held, so the app is still waiting for it when
  // the clock jumps.
  await app.chains.hold();
  await press(page, swap);
  await eventually(async () => expect(await sentCount()).toBe(1));
  // Moves the page's clock ahead by an hour, as if the device had slept. Timers keep their pace,
  // so the app can notice the gap only by comparing times.
  await page.evaluate(() => {
    const { now } = Date;
    Date.now = () => now() + 3_600_000;
  });
  await app.chains.release();
  await see(page, "The app was asleep after you confirmed this, so it wasn't sent.");
  // Still 1, the approval alone: the swap that should have followed it was held back.
  expect(await sentCount()).toBe(1);
  await press(page, swap);
  await see(page, "It's done!");
  expect(await acorns()).toBe(parseEther('991.5'));
});

test('a swap that is under way, or may have been made, is told of before it is made again', async () => {
  const { app, page, sentCount, acorns } = await openTokenPage();
  const start = page.url();
  const reviewSale = async () => {
    await openSwap(page);
    await payWithDollars(page);
    await type(page, '42');
    return review(page);
  };
  const isSentWith = (count: number) => eventually(async () => expect(await sentCount()).toBe(count));
  const isUnderWay = 'The same swap is still under way.';
  // From here the count tells the steps apart: 1 and 2 are approvals, as the first is still
  // unmined when the second is sent, 3 is the swap that follows after the release, and 4 is the
  // next swap, which needs no approval.
  await app.chains.hold();
  await press(page, await reviewSale());
  await isSentWith(1);
  // No swap follows an approval once the app has ended.
  await page.goto(start);
  const swap = await reviewSale();
  // An approval that was sent before the restart is not a swap, so it must not bring up the
  // warning.
  expect(await page.getByText('The same swap').count()).toBe(0);

  await press(page, swap);
  await isSentWith(2);
  await close(page);
  await reviewSale();
  await see(page, isUnderWay);
  // The wait for the message starts together with the release, so that a message that soon goes
  // away isn't missed.
  await Promise.all([see(page, 'Your swap was sent.'), app.chains.release()]);
  await seeNo(page, isUnderWay);
  expect(await acorns()).toBe(parseEther('991.5'));

  await app.chains.hold();
  await press(page, 'Swap');
  await isSentWith(4);
  // Ends the app while the swap is pending. It can't have seen the outcome, hence the more careful
  // wording after the restart.
  await page.goto(start);
  await reviewSale();
  await see(page, 'The same swap may already have been made.');

  // The history takes a while to name it.
  await app.setRules([{ operation: 'GET /v2/wallet/activity', body: { result: { activity: [] } } }]);
  // The wallet's history answers with an empty list, so the row for the swap can't come from
  // there.
  await page.goto(app.url);
  for (const name of [/^Wallet/, 'Activity']) await press(page, page.getByRole('tab', { name }).last());
  await page.getByRole('button', { name: /^Swapping/ }).waitFor();
  await Promise.all([see(page, 'Your swap was sent.'), app.chains.release()]);
});

test('the native coin is swapped, and a swap that is cancelled is not done', async () => {
  const { app, page, address, sentCount, acorns } = await openTokenPage();
  await openSwap(page);
  await button(page, 'Max').click();
  await see(page, 'This swap would move the price too much.');
  // One Delete after Max has to empty the field: .021 typed next is worth $66.63, the same as in a
  // fresh form further down.
  await button(page, 'Delete').click();
  await type(page, '.021');
  await see(page, '$66.63');
  // From either step, Back leads to the form, which keeps what was entered.
  await press(page, 'You Pay: ETH');
  await see(page, 'My Tokens');
  await goBack(page);
  await review(page);
  await goBack(page);
  await press(page, await review(page));
  await see(page, 'ACORN has been deposited into your wallet.');
  expect(await acorns()).toBe(parseEther('1586.4'));

  await close(page);
  await openSwap(page);
  await type(page, '.021');
  await see(page, '$66.63');
  await app.chains.hold();
  await press(page, await review(page));
  await see(page, 'Swapping tokens...');
  await see(page, 'View transaction');
  // The app asks for the receipt only once it has read the swap's nonce.
  await page.waitForRequest(request =>
    /eth_getTransactionReceipt|eth_blockNumber/.test(request.postData() ?? ''),
  );
  // Cancels the swap as a wallet would, with a transaction to oneself that has the same nonce and
  // a higher fee. The nonce is 1 because the first swap, paid in ETH without an approval, took 0.
  const wallet = await app.chains.walletOf('dot');
  await wallet.sendTransaction({
    to: address,
    nonce: 1,
    maxFeePerGas: parseGwei('20'),
    maxPriorityFeePerGas: parseGwei('10'),
  });
  await app.chains.release();
  await see(page, "ETH couldn't be swapped to ACORN");
  // The replacement shares its nonce with the swap it pushed out, so the two count once: 2 in all,
  // and no more ACORN than before.
  expect(await sentCount()).toBe(2);
  expect(await acorns()).toBe(parseEther('1586.4'));
});

test('a swap opened before the wallet is ready crosses two chains, after a failed price and quotes that are refused', async () => {
  const { app, page, address, sentCount } = await openTokenPage();
  const connect = await holdRequests(page, '/v2/wallet/resource');
  await page.reload();
  await press(page, swapButton(page));
  await see(page, 'Loading your wallet...');
  // The rule has to be in place before connect() lets the held request go, or the wallet would
  // load at once.
  await app.setRules([{ operation: 'POST /v2/wallet/resource', status: 400 }]);
  connect();
  await see(page, 'Unable to load your wallet');
  await app.setRules([]);
  // The app's own attempt after the start may come between, and take the button away.
  await eventually(async () => {
    // Clicks within the page and does nothing if the button is gone, where a normal click would
    // wait for it and hold up the next attempt.
    await button(page, 'Retry').evaluateAll((found: HTMLElement[]) => found[0]?.click());
    expect(await button(page, 'You Receive: ACORN').isVisible()).toBe(true);
  });
  await payWithDollars(page);
  await button(page, 'You Receive: ACORN').click();
  await page.getByRole('radio', { name: 'Ethereum' }).click();
  await page.getByRole('button', { name: /Ethereum Ether ETH/ }).click();

  await app.setRules([{ operation: 'GET /v2/swaps/get-price', status: 400 }]);
  await type(page, '3');
  await see(page, 'No route found');
  // This refusal comes with status 200 and is told by the body alone, unlike the price above,
  // which fails by its status.
  const quote = { success: false, error: 'NO_ROUTE', message: '' };
  await app.setRules([{ operation: 'GET /v2/swaps/get-quote', status: 200, body: { result: { quote } } }]);
  await type(page, '2');
  await see(page, '0.009915');
  await review(page);
  await see(page, 'Quote not found');

  await app.setRules([]);
  const trade = { taker: address, sellChainId: base, sellToken: usdc.address, buyChainId: ethereum };
  // Asks for a genuine quote that sells 250 USDC, all that Dot has. The form will hold 32.8, so
  // the app has to notice that the quote sells more than was chosen.
  const parameters = { ...trade, buyToken: zeroAddress, sellAmount: '250000000' };
  const { result } = await app.call('dot', 'getSwapQuote', parameters);
  const greedy = result.quote as SuccessfulSwapQuote;
  greedy.price.sell.token.symbol = 'PEBBLE';
  // The altered quote is served once, so the second press of Swap gets an ordinary one. The
  // failing block request keeps the fee unknown, and with it the Swap button away.
  await app.setRules([
    { operation: 'GET /v2/swaps/get-quote', status: 200, body: { result: { quote: greedy } }, times: 1 },
    { operation: `POST /${base}/eth-rpc eth_getBlockByNumber`, status: 503 },
  ]);
  await press(page, 'Back');
  await type(page, '.8');
  await see(page, '0.0101628');
  await press(page, 'Review');
  await see(page, 'This can be confirmed as soon as its fee is known.');
  await app.setRules([]);
  await button(page, 'Swap').waitFor();
  // The quote has another name for what is sold than its contract.
  expect(await page.getByText('PEBBLE').count()).toBe(0);
  await press(page, 'Swap');
  await see(page, "The quote doesn't match what you chose. Nothing was sent.");
  expect(await sentCount()).toBe(0);
  await press(page, 'Swap');
  await see(page, 'ETH is on its way to your wallet on Ethereum.');
  // 250 less 32.8 is 217.2 USDC.
  expect(await app.chains.balanceOf(address, { token: usdc.address })).toBe(217_200_000n);
  // The other chain pays out later than the first one takes the USDC, so this is tried repeatedly.
  // The 0.5 ETH held before and the 0.010162875 received make the sum, of which the form showed
  // 0.0101628.
  await eventually(async () =>
    expect(await app.chains.balanceOf(address, { chainId: ethereum })).toBe(parseEther('0.510162875')),
  );
});
