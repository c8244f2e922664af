/*
 * Plays through frames embedded in quibs, in a real browser page on an app started by the test
 * itself. A test posts a quib with the frame as an embed, opens it, presses the frame's buttons,
 * and then reads what the backend received. Rules that make `POST /v2/frame-action` fail stand
 * between a payment and the frame hearing of it, so that the tests can follow the transaction's
 * hash until it arrives. Payments are counted by the balance of `seedLibraryAddress` on the test
 * chain, which starts over with a new app.
 */
import type { Page } from 'playwright-core';
import { parseEther } from 'viem';
import { seedLibraryAddress } from '../backend/miniApps/olderFrames/servers';
import { accessibilityViolations } from './accessibility';
import { type App, startApp } from './startApp';
import { button, eventually, press, see, seeNo } from './steps';

const seedLibrary = 'https://seedlibrary.example/borrow';

/**
 * With the frame as the sole embed its buttons can be pressed on the quib itself. A second embed
 * makes it a slim card, and the tests then have to press "View" to get the frame in a sheet.
 */
const openQuib = async (app: App, ...embeds: string[]) => {
  const { hash } = await app.post('pilar', 'Have a look.', { embeds });
  return app.open(`/pilar/${hash.slice(0, 10)}`);
};

const field = (page: Page) => page.getByRole('textbox', { name: 'What would you like to grow?' });

/**
 * This reads the newest request, so wait until the page shows the frame's answer before calling
 * it. Called too early, it returns the message of an earlier press, or throws when there was none.
 */
const lastMessage = async (app: App) =>
  ((await app.requests('POST /v2/frame-action')).at(-1)!.body as { messageParams: object }).messageParams;

/** Both the preview and the wallet's review above it have a "Confirm". */
const confirmTwice = async (page: Page) => {
  await press(page, 'Confirm');
  // Without this wait, the second press could land on the preview's button again.
  await see(page, 'Review transaction');
  await press(page, 'Confirm');
};

test('a frame takes text, redirects, sends a transaction, mints and links into the app', async () => {
  const app = await startApp();
  const page = await openQuib(app, seedLibrary);
  // The route is set on the context because "My shelf" opens a new tab, whose first request a
  // route on the page would not catch.
  await page.context().route('https://seedlibrary.example/**', route => route.fulfill({ body: 'A shelf' }));

  await press(page, 'Reserve');
  await see(page, 'Name a plant first');
  await field(page).fill('Runner beans');
  // These are 129 characters but 258 bytes in UTF-8. The message checked below still carries
  // "Runner beans", so text of this length must not replace what the field held.
  await field(page).fill('é'.repeat(129));
  await press(page, 'Reserve');
  await button(page, 'Put it back').waitFor();
  expect(await lastMessage(app)).toMatchObject({ frameUrl: seedLibrary, inputText: 'Runner beans' });

  await press(page, 'Put it back');
  await press(page, 'Start over');
  // The text belongs to one pass through the frame, and coming back to the start must not bring it
  // along.
  expect(await field(page).inputValue()).toBe('');
  expect(await accessibilityViolations(page)).toEqual([]);

  // The wait starts before the press, since a tab that opened before anyone listened would be
  // missed.
  const opened = page.context().waitForEvent('page');
  await press(page, 'My shelf');
  const shelf = await opened;
  await shelf.waitForURL(/seedlibrary\.example\/shelves/);
  await shelf.close();

  // The frame isn't told of the payment at first. Its button does that then, and asks for no other payment.
  await app.setRules([{ operation: 'POST /v2/frame-action', status: 500, times: 1 }]);
  // The one failure set above is meant for the message after the payment, so choosing the wallet
  // and confirming run undisturbed.
  await press(page, 'Donate');
  await press(page, 'Brimlark');
  await see(page, 'Suggest onchain actions');
  await press(page, 'Continue');
  await see(page, 'Send 0.001 ETH');
  await confirmTwice(page);
  await see(page, 'Transaction Sent');
  await seeNo(page, 'Review transaction');
  await press(page, 'Continue');
  await press(page, 'Dismiss');
  await press(page, 'Donate');
  // "Donate" has been pressed twice by now. The amount is compared exactly, so a second payment,
  // which would make it 0.002 ETH, does not match.
  await eventually(async () =>
    expect(await app.chains.balanceOf(seedLibraryAddress)).toBe(parseEther('0.001')),
  );
  await button(page, 'Start over').waitFor();
  // A transaction hash is 32 bytes, hence 0x and 64 hex digits.
  expect(await lastMessage(app)).toMatchObject({ transactionId: expect.stringMatching(/^0x\w{64}$/) });

  await press(page, 'Start over');
  await press(page, 'Growers');
  await press(page, page.getByRole('link', { name: 'Borrow seeds' }));
  // The link opens its frame in a sheet. Looking for the field inside the dialog keeps the text
  // out of any field on the page behind.
  await page.getByRole('dialog').getByRole('textbox').fill('Leeks');
  await press(page, 'Reserve');
  await press(page, 'Mint the poster');
  await see(page, 'Ridge at Dawn');
  await seeNo(page, 'Put it back');
  // The frame doesn't name the button that pays.
  await button(page, 'Mint').waitFor();
});

test('a slim card opens a sheet, in which a dangerous transaction is warned of and refused', async () => {
  const app = await startApp();
  // With the risks acknowledged beforehand, the "Suggest onchain actions" notice that the first
  // test steps through does not come up.
  await app.call('juniper', 'setUserPreferences', { preferences: { ackFrameTransactionRisks: true } });
  const page = await openQuib(app, 'https://framebench.example/start', 'https://elsewhere.example');
  await press(page, 'View');

  // The status says success but the result holds no frame, so the app has to judge the body and
  // not just the status. The rule has no `times` and holds until the empty list below replaces it.
  await app.setRules([{ operation: 'POST /v2/frame-action', status: 200, body: { result: {} } }]);
  await press(page, 'Scans');
  await see(page, 'Invalid data was returned from the frame server');
  await app.setRules([]);
  await press(page, 'Dismiss');
  await press(page, 'Scans');

  await press(page, 'Too dear');
  await press(page, 'Brimlark');
  await see(page, 'You do not have enough funds.');
  await press(page, 'Dismiss');
  await seeNo(page, 'You do not have enough funds.');

  await press(page, 'Malicious');
  await see(page, 'Do not proceed');
  await press(page, 'Continue anyway');
  await press(page, 'Confirm');
  // There are two warnings in a row: "Continue anyway" gets past the one before the preview, and
  // the wallet's review then gives its own.
  await see(page, 'High risk transaction');
  await press(page, 'Cancel');
  await see(page, 'Canceled in your wallet.');
  // An array given to `toMatchObject` must also match in length, so this asks for exactly one
  // report. It is polled because the page shows nothing that tells when the report has gone out.
  await eventually(async () =>
    expect(await app.requests('PUT /v2/report-frame-transaction')).toMatchObject([
      { body: { report: 'rejected' } },
    ]),
  );
  await press(page, 'Continue');
  await seeNo(page, 'Canceled in your wallet.');
  // A refused transaction must leave the frame usable, with the same button ready for another try.
  expect(await button(page, 'Malicious').isEnabled()).toBe(true);
});

test('a frame hears of a payment by the next press, also after its sheet or the app was closed', async () => {
  const app = await startApp();
  await app.call('juniper', 'setUserPreferences', { preferences: { ackFrameTransactionRisks: true } });
  const page = await openQuib(app, seedLibrary, 'https://elsewhere.example');
  await press(page, 'View');
  // The first failure meets the message right after the payment, the second meets the press of
  // "Donate" in the reopened sheet. The press after the reload is the first to get through.
  await app.setRules([{ operation: 'POST /v2/frame-action', status: 500, times: 2 }]);
  await press(page, 'Donate');
  await press(page, 'Brimlark');
  await see(page, 'Send 0.001 ETH');
  await confirmTwice(page);
  await see(page, 'Transaction Sent');
  await press(page, 'Continue');
  await press(page, 'Dismiss');
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  await press(page, 'View');
  // This press only tries to tell the frame again. It needs no wallet, and its failure is what
  // "Dismiss" closes.
  await press(page, 'Donate');
  await press(page, 'Dismiss');
  // The payment has left the wallet's list by then.
  const listed = () => page.evaluate(() => localStorage.getItem('mmkv.default\\pending-transactions'));
  // The reload then clears all that the page held in memory, so the hash in the last message has
  // to come from what was stored.
  await eventually(async () => expect(await listed()).toContain('settledAt'));
  await page.reload();
  await press(page, 'View');
  await press(page, 'Donate');
  await button(page, 'Start over').waitFor();
  expect(await lastMessage(app)).toMatchObject({ transactionId: expect.stringMatching(/^0x\w{64}$/) });
});

test('an order is paid once although the node is slow and the sheet, the card or the app are closed meanwhile', async () => {
  const app = await startApp();
  await app.call('juniper', 'setUserPreferences', { preferences: { ackFrameTransactionRisks: true } });
  const page = await openQuib(app, seedLibrary, 'https://elsewhere.example');
  // The node takes the payment, but the app gets no answer, also when it asks for it.
  await page.route('**/eth-rpc', async route => {
    // A request without a body gives null here, which the empty text replaces so that `includes`
    // can be called.
    const request = route.request().postData() ?? '';
    // `route.fetch` passes the payment on to the node, but its answer is never given to the page,
    // whose request stays open. A lookup by hash matches neither branch and hangs as well, while
    // other calls go through as usual.
    if (request.includes('eth_sendRawTransaction')) await route.fetch();
    else if (!request.includes('eth_getTransactionByHash')) await route.fallback();
  });
  await press(page, 'View');
  await press(page, 'Donate');
  await press(page, 'Brimlark');
  await see(page, 'Send 0.001 ETH');
  await confirmTwice(page);
  await see(page, 'Waiting for your wallet');
  await button(page, 'Cancel').waitFor({ state: 'detached' });
  // This is a function so that each poll reads the balance anew.
  const paid = () => app.chains.balanceOf(seedLibraryAddress);
  await eventually(async () => expect(await paid()).toBe(parseEther('0.001')));

  await page.keyboard.press('Escape');
  await press(page, 'Donate');
  // The order's payment is still unanswered, and the disabled button is what keeps it from being
  // paid a second time.
  await page.getByRole('button', { name: 'Donate', disabled: true }).waitFor();
  // The route outlives the reload, so the app still can't look the payment up by its hash and must
  // learn of it from other calls.
  await page.reload();
  await press(page, 'View');
  await press(page, 'Donate');
  await button(page, 'Start over').waitFor();
  expect(await lastMessage(app)).toMatchObject({ transactionId: expect.stringMatching(/^0x\w{64}$/) });

  await press(page, 'Start over');
  await press(page, 'Donate');
  // Starting over makes a new order. It must ask for a payment of its own and not reuse the hash
  // of the last one.
  await see(page, 'Send 0.001 ETH');
});

test('a frame opens from a quote, a quib action and a message, and is inert in the composer', async () => {
  const app = await startApp();
  // Gus gets the action because the page is opened as him further down.
  await app.call('gus', 'addQuibAction', { actionUrl: 'https://seedlibrary.example/action' });
  const quoted = await app.post('pilar', 'Have a look.', { embeds: [seedLibrary] });
  const { hash } = await app.post('dot', 'Worth it.', {
    embeds: [`https://vellomire.com/pilar/${quoted.hash.slice(0, 10)}`],
  });
  const page = await app.open(`/dot/${hash.slice(0, 10)}`, { as: 'gus' });
  // It closes the sheet and waits until it is gone, so the next way of opening the frame can't
  // find the old sheet's field or buttons.
  const reserveInSheet = async () => {
    await field(page).fill('Leeks');
    await press(page, 'Reserve');
    await button(page, 'Put it back').waitFor();
    await page.keyboard.press('Escape');
    await page.getByRole('dialog').waitFor({ state: 'detached' });
  };

  await press(page, 'View');
  await reserveInSheet();
  // The frame sits in Pilar's quib, so the message names that one, although the page shows the
  // quib of Dot that quotes it.
  expect(await lastMessage(app)).toMatchObject({ quibHash: quoted.hash, frameUrl: seedLibrary });

  await press(page, 'Actions');
  await press(page, page.getByRole('dialog').getByText('Borrow the seeds'));
  await reserveInSheet();
  // An action is run on the quib it was opened from, so now the hash is that of Dot's quib.
  expect(await lastMessage(app)).toMatchObject({ quibHash: hash });

  await page.goto(`${app.url}/~/inbox/create/${quoted.author.zun}`);
  await page.getByRole('textbox', { name: 'Write a message' }).fill(seedLibrary);
  await press(page, 'Send');
  await press(page, 'Open the frame from seedlibrary.example');
  await reserveInSheet();
  expect(await lastMessage(app)).toMatchObject({ frameUrl: seedLibrary });

  await page.goto(`${app.url}/~/compose?${new URLSearchParams({ text: seedLibrary })}`);
  // The composer draws the frame from the link in the text, but with its buttons disabled.
  await page.getByRole('button', { name: 'Reserve', disabled: true }).waitFor();
});
