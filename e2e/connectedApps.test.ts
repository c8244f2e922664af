/*
 * Browser tests for connecting and disconnecting apps, paying for it with zints or through the
 * store, and approving sign-ins for other sites. Requests are created through the backend's API,
 * then opened or awaited in the page, where a swipe or a press answers them. Failures are staged
 * with backend rules, held requests and lost responses. The tests then check that a retry finishes
 * the job without a second charge, by counting started purchases and comparing balances. A rule
 * stays in force until the next setRules call replaces it, unless it has a limited number of
 * times, so the order of these calls matters.
 */
import type { Page } from 'playwright-core';
import { buildSignInMessage } from '@/api/connectedApps/signInMessage';
import { keyOf } from '../backend/signIn/seededKeys';
import { backendClient } from '../backend/testing/backendClient';
import { seededZunOf } from '../backend/users/people';
import { type App, startApp } from './startApp';
import {
  button,
  eventually,
  fill,
  holdRequests,
  loseNextResponse,
  press,
  restingBox,
  see,
  seeHome,
  seeNo,
  swipe,
} from './steps';
import { readStoredText } from './storage';

/**
 * Two tests override registrationTakes with a larger value, to have a registration still under way
 * when they look.
 */
const settings = { confirmEmails: true, registrationTakes: 300 };
/**
 * Counting this request in the backend's list shows how many purchases were started, whatever the
 * page displayed.
 */
const purchaseStart = 'POST /v2/start-in-app-purchase-with-custody';

/**
 * The trial click waits until the control can be pressed, without pressing it. The swipe then runs
 * at half height from 30 pixels inside the left edge to the right edge: a control at x 45 that is
 * 300 wide is swiped from 75 to 345.
 */
const slide = async (page: Page, title: string) => {
  const control = button(page, title);
  await control.click({ trial: true });
  const { x, y, width, height } = await restingBox(control);
  await swipe(page, { x: x + 30, y: y + height / 2 }, { x: x + width, y: y + height / 2 });
};

/**
 * The key is 32 bytes of hex, the same on each call. The result is a path, so callers that
 * navigate with goto must put app.url before it.
 */
const requestKey = async (app: App, username: string, isSponsored = false) => {
  const key = `0x${'ab'.repeat(32)}`;
  const { result } = await app.call(username, 'createSignedKeyRequest', { key, isSponsored });
  return `/signed-key-request?token=${result.signedKeyRequest.token}`;
};

/**
 * The names are pressed in sequence, so the page must be on a screen that has the menu button.
 */
const openConnectedApps = async (page: Page) => {
  for (const name of ['Open menu', 'Settings', 'Advanced', 'Manage connected apps']) await press(page, name);
};

/**
 * This asks the backend about Juniper's account, whoever is signed in on a page.
 */
const balanceOf = async (app: App) => (await app.call('juniper', 'getZintTransactions', {})).result.balance;

/** The fake store can't list its payments until the returned function is called. */
const breakStore = async (page: Page) => {
  // The store must have written its entry already, or there is nothing to find and this throws.
  // The original pair is kept for the repair.
  const kept = await page.evaluate(() => {
    const entry = Object.entries(localStorage).find(([key]) => key.endsWith('fake-store-unfinished'))!;
    localStorage.setItem(entry[0], 'unreadable');
    return entry;
  });
  // Writing back the saved text makes the earlier payments listable again. It also replaces
  // whatever was stored under that key in between.
  return () => page.evaluate(([key, value]) => localStorage.setItem(key, value), kept);
};

test('a sponsored app is connected with a swipe, and disconnected through the store', async () => {
  const app = await startApp(settings);
  const page = await app.open(await requestKey(app, 'quill', true));
  await see(page, 'Onchain fees sponsored by @quill');
  // Opening the link must not approve anything. That takes the swipe.
  expect(await app.requests('PUT /v2/approve-signed-key-requests')).toEqual([]);
  await slide(page, 'Connect');
  await see(page, 'Quill is now connected');
  await press(page, 'Return to feed');

  await openConnectedApps(page);
  await press(page, 'Disconnect Quill');
  await press(page, 'Use in-app purchase');
  // The backend fails to record the payment, then to remove the key. Neither is paid for again.
  await app.setRules([{ operation: 'POST /v2/finish-in-app-purchase-with-custody', status: 400 }]);
  await slide(page, 'Pay $0.99 to disconnect');
  await see(page, "Your payment isn't confirmed yet. Please try again later.");
  await app.setRules([{ operation: 'DELETE /v2/signers', status: 400 }]);
  await slide(page, 'Pay $0.99 to disconnect');
  await see(page, 'Failed to disconnect app');
  await app.setRules([]);
  // The label has lost its price because the payment is recorded by now. This swipe just repeats
  // the removal that failed.
  await slide(page, 'Disconnect');
  await see(page, 'Quill is now disconnected.');
  // Three swipes were needed, two of them with a price on the label, yet one purchase was started.
  expect(await app.requests(purchaseStart)).toHaveLength(1);
  await press(page, 'Return to feed');
  await see(page, 'Revoke access');
  await button(page, 'Disconnect Quill').waitFor({ state: 'detached' });
});

test('an app is connected and disconnected for zints, although a response is lost', async () => {
  const app = await startApp(settings);
  const before = await balanceOf(app);
  const page = await app.open(await requestKey(app, 'quill'));
  // The page has to recover from the lost response by itself: after this one swipe the test goes
  // straight on to "Return to feed".
  await loseNextResponse(page, '/v2/pay-zints-and-connect-app');
  await slide(page, 'Use 75 zints to connect');
  await press(page, 'Return to feed');
  await openConnectedApps(page);
  await press(page, 'Disconnect Quill');
  // The old price must be on the button before the rules change it, or the swipe with an outdated
  // price wouldn't be tested.
  await button(page, 'Use 50 zints to disconnect').waitFor();
  const action = { onchainTransactionType: 'remove-onchain-signers' } as const;
  // The real offering is fetched so that the replacement below differs from it in the amount
  // alone.
  const { offering } = (await app.call('juniper', 'getZintsOffering', action)).result;
  // The price changes, and with it the token.
  await app.setRules([
    { operation: 'PUT /v2/pay-zints-and-disconnect-app', status: 400, times: 1 },
    { operation: 'GET /v2/zints-offering', body: { result: { offering: { ...offering, amount: 60 } } } },
  ]);
  // The rule refuses this payment once. The page must then show the new price and wait for another
  // swipe, instead of paying more than the label promised.
  await slide(page, 'Use 50 zints to disconnect');
  await slide(page, 'Use 60 zints to disconnect');
  await see(page, 'Quill is now disconnected.');
  // Connecting cost 75 and disconnecting 50, together 125. The 60 exists just in the replaced
  // response, so the backend still charges its own price. A repeated charge after the lost
  // response would show here too.
  expect(await balanceOf(app)).toBe(before! - 125);
});

test('whoever leaves a removal under way returns to its progress, and isn’t asked to pay again', async () => {
  // The registration takes so long that the removal is still being broadcast at the end of the
  // test.
  const app = await startApp({ ...settings, registrationTakes: 3_600_000 });
  const page = await app.open('/');
  await openConnectedApps(page);
  await press(page, 'Disconnect Sprocket');
  await press(page, 'Use in-app purchase');
  // Holding the removal request keeps it unanswered while the user leaves the screen.
  const release = await holdRequests(page, '/v2/signers');
  // The wait for the request starts before the swipe that causes it, so the request can't slip
  // past.
  await Promise.all([
    page.waitForRequest(request => request.method() === 'DELETE'),
    slide(page, 'Pay $0.99 to disconnect'),
  ]);
  await page.goBack();
  await press(page, 'Disconnect Sprocket');
  // A label without a price means that the screen knows of the payment, although the removal has
  // no answer yet.
  await button(page, 'Disconnect').waitFor();
  // Here too, the wait is in place before the held request is let go.
  await Promise.all([page.waitForResponse(response => response.request().method() === 'DELETE'), release()]);
  await slide(page, 'Disconnect');
  await see(page, 'Broadcasting');
  // The phone ends the app.
  await page.goto(app.url);
  await openConnectedApps(page);
  await press(page, 'Disconnect Sprocket');
  await see(page, 'Broadcasting');
  // Neither leaving the screen nor restarting the app led to a second purchase.
  expect(await app.requests(purchaseStart)).toHaveLength(1);
});

test('a payment whose outcome is unknown is not made again in the other way', async () => {
  const app = await startApp({ ...settings, registrationTakes: 3000 });
  const before = await balanceOf(app);
  const link = await requestKey(app, 'quill');
  // Its store loads slowly.
  const page = await app.open('/favicon.ico');
  // The page was opened at the icon, where the app doesn't run, so this hold is in place before
  // the app first asks for the catalogue.
  await holdRequests(page, '/v2/product-catalog');
  await page.goto(app.url + link);
  await button(page, 'Use 75 zints to connect').waitFor();

  // A tab in the same context shares localStorage with the first, and so the record of the store's
  // payments.
  const otherTab = await page.context().newPage();
  await otherTab.goto(app.url + link);
  await press(otherTab, 'Use in-app purchase');
  // The purchase has been started when this step fails, so the app can't know whether the money
  // was taken.
  await app.setRules([{ operation: 'POST /v2/finish-in-app-purchase-with-custody', status: 500 }]);
  await slide(otherTab, 'Pay $0.99 to connect');
  await see(otherTab, "Your payment isn't confirmed yet. Please try again later.");
  await app.setRules([]);
  await otherTab.close();
  // With the list of payments unreadable, the first tab can't rule out an unfinished one. The
  // swipe for zints must therefore fail, not charge.
  const repairStore = await breakStore(page);
  await slide(page, 'Use 75 zints to connect');
  await see(page, 'We were unable to connect the app.');
  // Once the list can be read and the page is loaded again, the store payment is found and used
  // for the connection, although the swipe offered zints.
  await repairStore();
  await page.goto(app.url + link);
  await slide(page, 'Use 75 zints to connect');
  await see(page, 'Quill is now connected');
  // The balance is untouched: the 75 zints on the label were not taken.
  expect(await balanceOf(app)).toBe(before);

  await press(page, 'Return to feed');
  await openConnectedApps(page);
  await press(page, 'Disconnect Quill');
  await button(page, 'Use in-app purchase').waitFor();
  // Now it is the zint payment whose outcome is unknown. The store's button must disappear, which
  // leaves repeating the same payment as the way on.
  await loseNextResponse(page, '/v2/pay-zints-and-disconnect-app');
  await slide(page, 'Use 50 zints to disconnect');
  await see(page, 'Failed to disconnect app');
  await button(page, 'Use in-app purchase').waitFor({ state: 'detached' });
  await slide(page, 'Use 50 zints to disconnect');
  await see(page, /disconnected\.$/);
  // Two swipes for 50 zints cost 50, not 100.
  expect(await balanceOf(app)).toBe(before! - 50);
  expect(await app.requests(purchaseStart)).toHaveLength(1);
});

test('a store payment outlives a failed approval and a restart, and pays for one key', async () => {
  const app = await startApp(settings);
  const link = await requestKey(app, 'quill');
  // The approval fails after the store has been paid, which leaves a payment that no key has used.
  await app.setRules([{ operation: 'PUT /v2/approve-signed-key-requests', status: 400 }]);
  // Dot has too few zints, so the store is what the swipe uses without a choice being made first.
  const page = await app.open(link, { as: 'dot' });
  await see(page, 'You have insufficient zints');
  await slide(page, 'Pay $0.99 to connect');
  await see(page, 'We were unable to connect the app.');

  await app.setRules([]);
  const otherTab = await page.context().newPage();
  // This tab sees the unused payment and offers the connection without a price. It keeps that
  // label while the first tab spends the payment.
  await otherTab.goto(`${app.url}/signed-key-request?token=paid`);
  await button(otherTab, 'Connect').waitFor();

  await page.bringToFront();
  await page.goto(app.url + link);
  // The approval takes effect but its answer is lost, so the app has to find out that the key is
  // connected.
  await loseNextResponse(page, '/v2/approve-signed-key-requests');
  await slide(page, 'Connect');
  await see(page, 'Quill is now connected');
  // The payment's entry must be gone from storage before the other tab acts, or that tab could
  // still count on it.
  await eventually(async () => expect(await readStoredText(page)).not.toContain('create-onchain-signer:'));

  // This swipe still promises a free connection, so it must not start a purchase.
  await otherTab.bringToFront();
  await slide(otherTab, 'Connect');
  // The price appears, and the swipe that promised none has bought nothing.
  await button(otherTab, 'Pay $0.99 to connect').waitFor();
  expect(await app.requests(purchaseStart)).toHaveLength(1);
});

test('remote sign-ins are approved, refused, and never signed for another site', async () => {
  const app = await startApp();
  // The signed message and the stated source name the same domain unless a second one is passed,
  // which makes a forgery such as second.example asking with a message for bank.example.
  const ask = async (domain: string, signedDomain = domain) => {
    const account = { address: keyOf('juniper').address, zun: seededZunOf('juniper') };
    const message = buildSignInMessage({
      domain: signedDomain,
      uri: `https://${signedDomain}`,
      nonce: 'k3Jx9pQ2mA',
      ...account,
    });
    const { result } = await app.call('juniper', 'createRemoteSiwvRequest', { message, source: { domain } });
    const { token } = result.request;
    // The caller gets a function, not a value, so that it can read the request again after the
    // user has answered.
    return async () => (await app.call('juniper', 'getRemoteSiwvRequest', { token })).result.request;
  };

  // The first is found at start; the others arrive over the stream.
  const approved = await ask('first.example');
  const page = await app.open();
  await see(page, 'first.example wants you to');
  await press(page, 'Continue');
  await see(page, 'Signed into first.example');
  await seeNo(page, 'first.example wants you to');
  expect((await approved())?.signature).toBeDefined();

  // The push is repeated until it reports one, which shows that the page listens on the stream. A
  // request made earlier might not be announced to it.
  await eventually(async () => expect(await app.push({ messageType: 'remote-siwv-request' })).toBe(1));
  const forged = await ask('second.example', 'bank.example');
  await see(page, 'second.example wants you to');
  await press(page, 'Continue');
  // Agreeing to a message for another domain must fail without a signature. The request stays open
  // until it is cancelled.
  await see(page, 'Failed, please try again');
  await press(page, 'Cancel');
  await eventually(async () => expect((await forged())?.error).toBe('rejected'));

  // Only the message says where this one signs in.
  const dismissed = await ask('', 'third.example');
  await see(page, 'third.example wants you to');
  // Once the sheet is at rest, the request must still be unanswered. Showing it, or closing the
  // sheet before it, must not count as a refusal.
  await restingBox(button(page, 'Cancel'));
  expect((await dismissed())?.error).toBeUndefined();
  // Repeated, because the request may at first be showing in the sheet that is still closing.
  await eventually(async () => {
    await page.keyboard.press('Escape');
    expect((await dismissed())?.error).toBe('rejected');
  });
  // One approval and two refusals make three. The failed attempt to sign sent nothing, and
  // repeated presses of Escape sent no second refusal.
  expect(await app.requests('PUT /v1/remote-siwv')).toHaveLength(3);
});

test('a site’s sign-in link is signed on the relay', async () => {
  const app = await startApp();
  const ask = async (domain: string) => {
    const request = { domain, siweUri: `https://${domain}/login`, nonce: 'k3Jx9pQ2mA' };
    // This plays the site's part: it opens a channel on the relay, and the channel token in the
    // answer goes into the link.
    return (await backendClient(app.url).send('POST', '/_relay/channel', request)).body;
  };
  // A site that gives the service's own domain gets a warning on the screen, not the usual list of
  // details.
  const forged = await ask('vellomire.com');
  const page = await app.open(`/~/siwv?channelToken=${forged.channelToken}`);
  await see(page, 'The request claims to come from Vellomire itself.');

  await page.goto(`${app.url}/~/siwv?channelToken=unknown`);
  await see(page, 'Sign in with Vellomire is unavailable.');
  await see(page, "This request doesn't exist.");

  const body = await ask('maps.example');
  await page.goto(`${app.url}/~/siwv?channelToken=${body.channelToken}`);
  await see(page, 'maps.example will get the following details:');
  await press(page, 'Sign in');
  await see(page, 'You can now return to maps.example');
  // The site reads its channel with the channel token, which shows that the sign-in arrived there
  // and not just on the screen.
  const channel = await backendClient(app.url, body.channelToken).send('GET', '/_relay/channel');
  expect(channel.body.signIn.zun).toBe(seededZunOf('juniper'));
  await press(page, 'Return to Brimlark');
  await seeHome(page);
});

test('a sign-up without the app’s key creates one, and goes on', async () => {
  const app = await startApp(settings);
  // Passing null opens the app with nobody signed in.
  const page = await app.open('/', { as: null });
  await press(page, 'Create account');
  await see(page, 'Enter email address');
  await fill(page, 'elsewhere@mail.example');
  await press(page, 'Continue');
  await see(page, 'Brimlark needs an app key');
  // The rule is set once the key screen is showing, so the failure hits the creation of the key
  // and not an earlier step of the sign-up.
  await app.setRules([{ operation: 'PUT /v2/brimlark-signed-key-request', status: 400 }]);
  await press(page, 'Continue');
  await see(page, 'Error creating account');
  await app.setRules([]);
  await press(page, 'Try again');
  await slide(page, 'Connect');
  await press(page, 'Return to feed');
  // After the connection, the sign-up continues with the username instead of starting over.
  await see(page, 'Pick a username');
});
