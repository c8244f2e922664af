/*
 * Makes payments through the wallet's screens against a test chain, and checks that each arrives
 * once, or not at all if it was cancelled, refused or given up. Holding the chain's blocks keeps a
 * payment pending while it is replaced or the app restarts; releasing them decides which
 * transaction is mined. Connection failures are made by intercepting the node's requests and
 * singling out those that carry a raw transaction. The receiver's final balance then tells which
 * payments went through. Further tests cover activity, collectibles, a newcomer's wallet and one
 * that is only looked at.
 */
import type { Page } from 'playwright-core';
import { getAddress, parseEther } from 'viem';
import { seededAdminUsername, seededUsername } from '../backend/users/people';
import { addressNamed, usdc } from '../backend/wallet/assets';
import { failingContract } from '../backend/wallet/chains/contracts';
import { accessibilityViolations } from './accessibility';
import { startApp } from './startApp';
import {
  button,
  eventually,
  fill,
  holdRequests,
  leaveSheet,
  middleOf,
  press,
  scrollTo,
  see,
  seeNo,
  sheetsGone,
  stopTime,
  tapAlong,
  waitForDebounce,
} from './steps';

type App = Awaited<ReturnType<typeof startApp>>;

/**
 * Passed to balanceOf to count USDC instead of ETH. USDC has six decimals, so 1 USDC reads as
 * 1,000,000.
 */
const dollars = { token: usdc.address };
/**
 * getAddress returns the checksummed spelling, which the address check below relies on when it
 * changes the case of one letter.
 */
const shop = getAddress(addressNamed('A bakery'));

/**
 * Matches the beginning of the name, so a tab may carry further text. The last match is taken,
 * since a locator that fits several elements throws on a press.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name: new RegExp(`^${name}`) }).last();
const row = (page: Page, name: RegExp) => page.getByRole('button', { name }).last();
const pendingRows = (page: Page) => page.getByTestId('pending-transaction');

const openWallet = async (page: Page) => {
  await press(page, tab(page, 'Wallet'));
  return page;
};

/**
 * Taps the keypad one key after another: "8.2" becomes 8, "Decimal point", 2.
 */
const type = async (page: Page, amount: string) => {
  for (const key of amount) await button(page, key === '.' ? 'Decimal point' : key).tap();
};

const waitingTransactions = async (app: App) => {
  // The pending block lists what the node has accepted but not mined, by hash, as no full
  // transactions are asked for.
  const block = await app.chains.reader().getBlock({ blockTag: 'pending' });
  return block.transactions;
};

/** Opens the review of a payment of USDC to the shop. */
const reviewPayment = async (page: Page, amount: string) => {
  await press(page, 'Send');
  await page.getByRole('textbox').fill(shop);
  await press(page, `${shop.slice(0, 6)}...${shop.slice(-4)}`);
  await press(page, row(page, /USD Coin/));
  await type(page, amount);
  await press(page, 'Review');
  await see(page, shop);
};

const pay = async (page: Page, amount: string) => {
  await reviewPayment(page, amount);
  await press(page, 'Send');
};

/** Leaves a payment of USDC to the shop under way; blocks must be held. */
const startPayment = async (page: Page, amount: string) => {
  await pay(page, amount);
  await see(page, `${amount} USDC to`);
  await press(page, 'Close');
  await pendingRows(page).waitFor();
};

/** Returns once the node has taken the replacement. */
const replace = async (app: App, page: Page, action: string, confirmation: string) => {
  // Expects a single held payment. It is read before the press, since afterwards the replacement
  // may already have taken its place.
  const [original] = await waitingTransactions(app);
  await press(page, action);
  await page.getByRole('dialog').getByText(/\$\d/).waitFor();
  await press(page, confirmation);
  // A replacement has the nonce of the original and pushes it out, so the pending block again has
  // one hash, but a different one.
  await eventually(async () =>
    expect(await waitingTransactions(app)).toEqual([expect.not.stringMatching(original ?? '')]),
  );
  await sheetsGone(page);
};

test('ETH goes to a user and USDC to an address, once each, though a response is lost; bad input gets a message', async () => {
  const app = await startApp();
  const pilar = await app.chains.addressOf('pilar');
  const page = await openWallet(await app.open());

  await press(page, 'Send');
  await page.getByRole('textbox').fill('pilar');
  await press(page, row(page, /pilar 0x/));
  // The token comes without decimals, so no amount could be worked out for it. Choosing it gives a
  // message, and another token can be chosen right away.
  await press(page, row(page, /Tidepool/));
  await see(page, 'Missing decimals');
  await press(page, row(page, /^Base Ether/));
  // The whole balance leaves nothing for the fee, so the review asks for more ETH.
  await press(page, 'Max');
  await press(page, 'Review');
  await see(page, /You need [\d.]+ more ETH/);
  await press(page, 'Back');
  await press(page, row(page, /enter in ETH$/));
  await type(page, '9');
  expect(await button(page, 'Insufficient balance').isDisabled()).toBe(true);
  await press(page, 'Delete');
  await type(page, '.25');
  expect(await accessibilityViolations(page)).toEqual([]);
  await press(page, 'Review');
  await see(page, 'Fees');
  await button(page, 'Send').click({ trial: true });
  await waitForDebounce(page);
  // Both clicks fall into one task with no rendering in between, so a button that is disabled by
  // the next render would be too late to stop the second.
  await button(page, 'Send').evaluate((send: HTMLElement) => {
    send.click();
    send.click();
  });
  await see(page, '0.25 ETH was sent to pilar');
  await press(page, 'Close');

  await press(page, 'Send');
  await row(page, /pilar 0x/).waitFor();
  await fill(page, failingContract);
  await press(page, '0xfa11...0003');
  await press(page, row(page, /^Base Ether/));
  await type(page, '1');
  await press(page, 'Review');
  await see(page, "This payment would fail, so it can't be sent.");
  expect(await button(page, 'Send').isDisabled()).toBe(true);
  await press(page, 'Back');
  await press(page, 'Back');
  await press(page, 'Send');
  await row(page, /pilar 0x/).waitFor();
  // Only the first letter from A to F is changed, which spoils the checksum of the mixed-case
  // spelling. The correct address with spaces around it is accepted next.
  await fill(
    page,
    shop.replace(/[A-F]/, letter => letter.toLowerCase()),
  );
  await see(page, "This isn't a valid address");
  await fill(page, ` ${shop} `);
  await press(page, `${shop.slice(0, 6)}...${shop.slice(-4)}`);
  await press(page, row(page, /USD Coin/));
  // The node takes the payment, but the app never hears so.
  await page.route('**/eth-rpc', async route => {
    if (!route.request().postData()?.includes('eth_sendRawTransaction')) return route.fallback();
    await route.fetch();
    await route.abort();
  });
  // The same amount can be reviewed twice; a third decimal is ignored.
  await type(page, '8.209');
  // Makes the estimate of the fee fail, which keeps "Send" disabled. Once the rules are emptied,
  // the trial click waits for the app to try again by itself.
  await app.setRules([{ operation: 'POST /8453/eth-rpc eth_estimateGas', status: 400 }]);
  await press(page, 'Review');
  await see(page, 'This can be confirmed as soon as its fee is known.');
  expect(await button(page, 'Send').isDisabled()).toBe(true);
  await app.setRules([]);
  await button(page, 'Send').click({ trial: true });
  await press(page, 'Back');
  await type(page, '8.209');
  await press(page, 'Review');
  await press(page, 'Send');
  await see(page, 'Sent!');
  await press(page, 'Close');

  await press(page, tab(page, 'Activity'));
  await see(page, '-8.2 USDC');
  await see(page, '-0.25 ETH');
  // One payment of 0.25 on top of 1 ETH. Had both clicks counted, it would be 1.5.
  expect(await app.chains.balanceOf(pilar)).toBe(parseEther('1.25'));
  // 8.209 is cut to 8.20, which is 8,200,000 units at six decimals. A repeat after the lost answer
  // would have made it 16,400,000.
  expect(await app.chains.balanceOf(shop, dollars)).toBe(8_200_000n);
});

test("a payment waits for its receiver's address, goes to the new one if it has changed, and names its fee at last", async () => {
  const app = await startApp();
  const former = await app.chains.addressOf('pilar');
  // With these decimals, "3" would be three thousand dollars.
  const address = await app.chains.addressOf(seededUsername);
  const { result } = await app.call(seededUsername, 'getWalletPositions', { address });
  // Only the listing is wrong, not the token: 3 at nine decimals is 3,000,000,000 units, and at
  // the token's own six that is 3,000 dollars.
  const positions = result.positions.map(position => ({ ...position, decimals: 9 }));
  await app.setRules([
    { operation: 'GET /v2/wallet/positions', status: 200, body: { result: { positions } } },
  ]);
  const page = await openWallet(await app.open());
  await press(page, 'Send');
  await page.getByRole('textbox').fill('pilar');
  await press(page, row(page, /pilar 0x/));
  await press(page, row(page, /USD Coin/));
  await see(page, '$351.50 available');
  await type(page, '3');
  const operation = 'GET /v2/get-primary-address';
  await app.setRules([{ operation, status: 400 }]);
  await press(page, 'Review');
  await see(page, 'Unstable connection');
  // The lookup now names another address than the one the payment was begun with. The first fee
  // estimate fails, so a fee shows only if it is tried again.
  await app.setRules([
    { operation, status: 200, body: { result: { address: shop } } },
    { operation: 'POST /8453/eth-rpc eth_estimateGas', status: 400, times: 1 },
  ]);
  // Holds the address back until the fee is on screen and the clock has stopped, so that the
  // change comes last.
  const release = await holdRequests(page, '/v2/get-primary-address');
  await press(page, 'Retry');
  await see(page, /^\$0\.\d/);
  await stopTime(page);
  await page.clock.runFor(1000);
  release();
  // Time moves in steps of 20 ms until the message is there, so the next check falls right after
  // its appearance, before "Send" is enabled again.
  await eventually(async () => {
    await page.clock.runFor(20);
    expect(await page.getByText("pilar's address has changed.").count()).toBe(1);
  });
  // A tap at this moment was meant for the address before.
  expect(await button(page, 'Send').isDisabled()).toBe(true);
  await page.clock.resume();
  expect(await accessibilityViolations(page)).toEqual([]);
  await press(page, 'Send');
  await see(page, '3 USDC was sent to pilar');
  expect(await app.chains.balanceOf(shop, dollars)).toBe(3_000_000n);
  expect(await app.chains.balanceOf(former, dollars)).toBe(250_000_000n);
});

test('a pending payment is cancelled, sped up, or wins against its cancellation, also across a restart', async () => {
  const app = await startApp();
  const page = await openWallet(await app.open('/', { as: 'pilar' }));
  await press(page, tab(page, 'Activity'));

  // The amounts can be told apart in the sum: 1 is cancelled, 2 arrives sped up and 4 arrives
  // despite its cancellation, which makes 6.
  for (const { amount, action, confirmation, originalsWin, toast } of [
    { amount: '1', action: 'Cancel', confirmation: 'Cancel transaction', toast: 'Transaction cancelled' },
    { amount: '2', action: 'Speed Up', confirmation: 'Confirm', toast: 'Transaction speed up confirmed' },
    {
      amount: '4',
      action: 'Cancel',
      confirmation: 'Cancel transaction',
      originalsWin: true,
      toast: 'Cancellation aborted',
    },
  ]) {
    await app.chains.hold();
    await startPayment(page, amount);
    await replace(app, page, action, confirmation);
    // Starts looking before the blocks are released, since a toast that comes and goes quickly
    // could be missed otherwise.
    await Promise.all([see(page, toast), app.chains.release({ originalsWin })]);
    await pendingRows(page).waitFor({ state: 'detached' });
    // The transaction that lost its place mustn't be reported as a payment that failed.
    expect(await page.getByText("wasn't sent").count()).toBe(0);
  }
  expect(await app.chains.balanceOf(shop, dollars)).toBe(6_000_000n);

  // The history never lists the hash of a payment that was sped up.
  await app.chains.hold();
  await startPayment(page, '8');
  await replace(app, page, 'Speed Up', 'Confirm');
  // Restarts while the replacement is pending, so its outcome has to be followed up from stored
  // data.
  await leaveSheet(page, app.url);
  await press(await openWallet(page), tab(page, 'Activity'));
  await pendingRows(page).waitFor();
  await Promise.all([see(page, 'Your payment was sent.'), app.chains.release()]);
  await pendingRows(page).waitFor({ state: 'detached' });
  await see(page, '-8 USDC');
  expect(await app.chains.balanceOf(shop, dollars)).toBe(14_000_000n);
});

test('a payment that nobody has seen arrive is told of before it is made again', async () => {
  const app = await startApp();
  const page = await openWallet(await app.open('/', { as: 'pilar' }));
  const isRepeated = 'The same payment may already have been made.';
  await press(page, tab(page, 'Activity'));
  await app.chains.hold();
  await startPayment(page, '2');
  // A requested cancellation settles nothing yet: the original may still be mined, so making the
  // same payment again deserves a warning.
  await replace(app, page, 'Cancel', 'Cancel transaction');
  await reviewPayment(page, '2');
  await see(page, isRepeated);

  await page.goto(app.url);
  await app.chains.release({ originalsWin: true });
  await press(await openWallet(page), tab(page, 'Activity'));
  await see(page, '-2 USDC');
  await pendingRows(page).waitFor({ state: 'detached' });
  // The warning is gone once the payment is in the history and off the pending list.
  await reviewPayment(page, '2');
  await seeNo(page, isRepeated);
});

test("a payment is listed although the app was closed before the node's answer, and is paid once", async () => {
  const app = await startApp();
  const page = await openWallet(await app.open('/', { as: 'pilar' }));
  await app.chains.hold();
  await page.route('**/eth-rpc', async route => {
    // The node takes the payment, but the app gets no answer.
    if (route.request().postData()?.includes('eth_sendRawTransaction')) await route.fetch();
    else await route.fallback();
  });
  await pay(page, '2');
  await eventually(async () => expect(await waitingTransactions(app)).toHaveLength(1));

  await page.goto(app.url);
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await press(await openWallet(page), tab(page, 'Activity'));
  await pendingRows(page).waitFor();
  await replace(app, page, 'Speed Up', 'Confirm');
  await Promise.all([see(page, 'Transaction speed up confirmed'), app.chains.release()]);
  await pendingRows(page).waitFor({ state: 'detached' });
  // Original and replacement share a nonce, so the chain can take only one of them: 2 USDC, not 4.
  expect(await app.chains.balanceOf(shop, dollars)).toBe(2_000_000n);
});

test('a payment that no node had is sent after a restart, unless that is so late that it is given up', async () => {
  const app = await startApp();
  const page = await openWallet(await app.open('/', { as: 'pilar' }));
  // The handler neither forwards nor answers the raw transaction, so no node ever has it. Returns
  // when the app has asked, hence the wait that starts before the payment.
  const payInVain = async (amount: string) => {
    await page.route('**/eth-rpc', async route => {
      if (!route.request().postData()?.includes('eth_sendRawTransaction')) await route.fallback();
    });
    const asked = page.waitForRequest(request => !!request.postData()?.includes('eth_sendRawTransaction'));
    await pay(page, amount);
    await asked;
  };
  const restart = async () => {
    // Leaves the page before lifting the block, so that the old page can't send the payment after
    // all.
    await page.goto(app.url);
    await page.unrouteAll({ behavior: 'ignoreErrors' });
    await press(await openWallet(page), tab(page, 'Activity'));
  };

  await payInVain('2');
  await restart();
  await see(page, '-2 USDC');
  await pendingRows(page).waitFor({ state: 'detached' });

  await payInVain('4');
  // Rewrites the stored list so that it holds just the newest payment, made two hours (7,200,000
  // ms) earlier than it was.
  await page.evaluate(() => {
    const key = 'mmkv.default\\pending-transactions';
    const payment = JSON.parse(localStorage.getItem(key) ?? '').at(-1);
    const timestamp = payment.timestamp - 2 * 3_600_000;
    localStorage.setItem(key, JSON.stringify([{ ...payment, timestamp }]));
  });
  await restart();
  await see(page, "Your payment wasn't sent.");
  await pendingRows(page).waitFor({ state: 'detached' });
  await pay(page, '1');
  await see(page, 'Sent!');
  // 2 was sent after the restart and 1 as a fresh payment. The 4 that was given up is missing.
  expect(await app.chains.balanceOf(shop, dollars)).toBe(3_000_000n);
});

test('a payment that was cut off goes out as soon as there is a connection, unless it is a swap or cancelled', async () => {
  const app = await startApp();
  const page = await openWallet(await app.open('/', { as: 'pilar' }));
  let attempts = 0;
  await page.route('**/eth-rpc', async route => {
    if (!route.request().postData()?.includes('eth_sendRawTransaction')) return route.fallback();
    attempts += 1;
    return route.abort();
  });
  await pay(page, '2');
  // The wallet sends it three times, and the client library repeats each request three times.
  await eventually(async () => expect(attempts).toBe(12));
  await see(page, 'It may still arrive.');
  // The block is lifted while the browser is offline, so the payment can go out only after the
  // connection returns.
  await page.context().setOffline(true);
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await page.context().setOffline(false);
  await press(page, 'Close');
  await press(page, tab(page, 'Activity'));
  await see(page, '-2 USDC');
  expect(await app.chains.balanceOf(shop, dollars)).toBe(2_000_000n);

  await page.evaluate(() => {
    const key = 'mmkv.default\\pending-transactions';
    const payment = JSON.parse(localStorage.getItem(key) ?? '').at(-1);
    // Derived from the payment that arrived, but ten minutes older, not settled, and with the
    // nonce after it. The undefined settledAt drops out when the list is turned into JSON.
    const lost = {
      ...payment,
      settledAt: undefined,
      timestamp: payment.timestamp - 600_000,
      nonce: payment.nonce + 1,
      serialized: '0x02',
    };
    const swap = { ...lost, txHash: `0x${'5'.repeat(64)}`, metadata: { type: 'swap' } };
    const cancelled = { ...lost, nonce: lost.nonce + 1, txHash: `0x${'6'.repeat(64)}`, isCancelled: true };
    localStorage.setItem(key, JSON.stringify([swap, cancelled]));
  });
  await page.goto(app.url);
  await press(await openWallet(page), tab(page, 'Activity'));
  await see(page, "Your swap wasn't sent.");
  await eventually(async () => expect(await pendingRows(page).count()).toBe(0));
  expect(await app.chains.balanceOf(shop, dollars)).toBe(2_000_000n);
});

test('what has become of a payment is told also after its screen has closed', async () => {
  const app = await startApp();
  const page = await openWallet(await app.open('/', { as: 'pilar' }));
  await page.route('**/eth-rpc', async route => {
    if (!route.request().postData()?.includes('eth_sendRawTransaction')) return route.fallback();
    return route.abort();
  });
  await pay(page, '2');
  await see(page, 'It may still arrive.');
  await press(page, 'Close');
  // The second payment can't go out while the first hasn't arrived. Its screen is closed before
  // that is known, so the message has to appear elsewhere.
  await pay(page, '1');
  await see(page, '1 USDC to');
  await press(page, 'Close');
  await see(page, "Unable to send transaction. An earlier transaction hasn't arrived yet.");

  await press(page, tab(page, 'Activity'));
  await pendingRows(page).waitFor();
  const otherDevice = await app.chains.walletOf('pilar');
  // Any transaction of the same account will do. The node never got the first payment, so this one
  // takes its nonce.
  await otherDevice.sendTransaction({ to: shop, value: 1n });
  await see(page, "A pending transaction wasn't sent, because another one took its place.");
  await pendingRows(page).waitFor({ state: 'detached' });

  // Nor does one that was made leave the list without a word: the history may not name it yet.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await app.chains.hold();
  await startPayment(page, '1');
  await Promise.all([see(page, 'Your payment was sent.'), app.chains.release()]);
});

test('a payment does not go out hours later because the app was asleep', async () => {
  const app = await startApp();
  const page = await openWallet(await app.open());
  await reviewPayment(page, '2');
  // The review has to be ready before the node's requests are held, or "Send" would stay disabled.
  await button(page, 'Send').click({ trial: true });
  const release = await holdRequests(page, '/8453/eth-rpc');
  await press(page, 'Send');
  await see(page, '2 USDC to');
  await page.evaluate(() => {
    // Keeps the real clock and puts it an hour (3,600,000 ms) ahead, as if the device had slept
    // between the confirmation and the sending.
    const { now } = Date;
    Date.now = () => now() + 3_600_000;
  });
  release();
  await see(page, "The app was asleep after you confirmed this, so it wasn't sent.");
  expect(await waitingTransactions(app)).toEqual([]);
  await press(page, 'Close');
  // The clock is still an hour ahead, but evenly so: what counts is the jump after a confirmation,
  // not the offset.
  await pay(page, '3');
  await see(page, 'Sent!');
});

test('activity loads on "Retry", and collectibles open down to their details', async () => {
  const app = await startApp();
  const page = await openWallet(await app.open());
  // Only the press may end the failure, not the tab's own refetch.
  await page.evaluate(
    "addEventListener('click', ({ target }) => { window.clicked = target.closest('button')?.textContent }, true)",
  );
  await page.route('**/v2/wallet/activity*', async route =>
    (await page.evaluate('window.clicked')) === 'Retry' ? route.continue() : route.fulfill({ status: 400 }),
  );
  await press(page, tab(page, 'Activity'));
  await see(page, 'longer than usual to load your activity');
  await press(page, 'Retry');
  await see(page, 'Ether -> Tree House Acorn');
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  expect(await accessibilityViolations(page)).toEqual([]);

  // The wallet is left before the money comes in and opened again after it was mined, and then has
  // to list it.
  await press(page, tab(page, 'Home'));
  const payer = await app.chains.walletOf('dot');
  const to = await app.chains.addressOf(seededUsername);
  const hash = await payer.sendTransaction({ to, value: parseEther('0.0123') });
  await payer.waitForTransactionReceipt({ hash });
  await openWallet(page);
  await see(page, '+0.0123 ETH');

  await press(page, tab(page, 'Collectibles'));
  await press(page, 'Hundred Tiles');
  await press(page, await scrollTo(page, /#40$/));
  await see(page, '$0.80');
  // One listing serves the collections, the scrolling to #40 and the details.
  expect(await app.requests('GET /v2/wallet/nfts')).toHaveLength(1);
});

test('a newcomer is welcomed, and gets a wallet that is verified', async () => {
  const app = await startApp();
  const page = await openWallet(await app.open('/', { as: 'gus' }));
  await press(page, 'Go to your Wallet');
  await see(page, 'Wallet funded!');
  await eventually(async () => expect(await app.requests('PUT /v2/verifications')).toHaveLength(1));
});

test('nothing can be spent from the wallet of somebody else that an admin looks at', async () => {
  const app = await startApp();
  const page = await app.open('/', { as: seededAdminUsername });
  const other = await app.chains.addressOf('dot');
  // The address is passed as an argument, because the function runs in the browser and sees no
  // variables of the test. The reload lets the app start with the stored value.
  await page.evaluate(
    address => localStorage.setItem('mmkv.default\\wallet-address-overwrite', address),
    other,
  );
  await page.reload();
  await openWallet(page);
  await see(page, 'Wallet funded!');
  for (const name of ['Send', 'Swap', 'Swap Now']) expect(await button(page, name).isDisabled()).toBe(true);
});

test('a slow double tap on "Review" sends nothing', async () => {
  const app = await startApp();
  const page = await openWallet(await app.open());
  await press(page, 'Send');
  await page.getByRole('textbox').fill(shop);
  await press(page, `${shop.slice(0, 6)}...${shop.slice(-4)}`);
  await press(page, row(page, /USD Coin/));
  await type(page, '1');
  // Measured while "Review" is on screen, as the taps go by position, not by name.
  const place = await middleOf(page, 'Review');
  await stopTime(page);
  await tapAlong(page, place, 'Send');
  await page.clock.resume();
  // "Send" is still there to be pressed, so the double tap hasn't paid.
  await press(page, 'Send');
  await see(page, '1 USDC was sent to');
});
