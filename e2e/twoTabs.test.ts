/*
 * Checks that browser tabs which share one storage agree on who is signed in, and that none brings
 * back an account another has signed out of. Tabs are pages of one browser context: a test acts in
 * one, then looks at the screens and at the stored data. Awkward moments are reached by stubbing
 * the browser within a page, with broadcasts that aren't heard, locks that are never granted or
 * are refused, and requests that fail. A stub for start-up has to be registered before the page
 * navigates; the others change the running page.
 */
import type { Page } from 'playwright-core';
import { toHex } from 'viem';
import { mnemonicStorageKey } from '@/storage/keys';
import { keyOf, phraseOf } from '../backend/signIn/seededKeys';
import { startApp } from './startApp';
import { eventually, fill, openPhraseField, press, see, seeHome, seeNo } from './steps';
import { readSecureItems, readStoredText, waitUntilStored } from './storage';

/** From the open menu. Resolves in the middle of the sign-out, when the key and the cached data are still stored. */
const logOut = async (page: Page) => {
  await press(page, 'Settings');
  await press(page, 'Log out');
  // Listens before the click, as a request sent before the wait begins would be missed. It
  // resolves when the request goes out, not when it is answered.
  const tokenDeletion = page.waitForRequest(
    request => request.method() === 'DELETE' && request.url().endsWith('/v2/auth'),
  );
  // The settings screen has a "Log out" of its own, so the button is looked up within the alert.
  await press(page, page.getByRole('alertdialog').getByRole('button', { name: 'Log out' }));
  await tokenDeletion;
};

const enterPhraseOf = async (page: Page, username: string) => {
  await (await openPhraseField(page)).fill(phraseOf(username));
  await press(page, 'Continue');
};

const signInAs = async (page: Page, username: string) => {
  await enterPhraseOf(page, username);
  await seeHome(page);
};

const openMenuOf = async (page: Page, username: string) => {
  await press(page, 'Open menu');
  await see(page, `@${username}`);
};

/** Like a tab that was asleep, it isn't told of changes in others. */
const makeDeaf = (page: Page) =>
  page.addInitScript(() => {
    // Runs before the page's own scripts at each navigation, so subscriptions come to nothing,
    // while posting to other tabs still works.
    BroadcastChannel.prototype.addEventListener = () => {};
  });

/**
 * Only the event is dispatched; the tab's real visibility doesn't change. A navigation in progress
 * makes evaluate throw, hence the retry.
 */
const bringToForeground = (page: Page) =>
  eventually(() => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange'))));

test("what one tab signs out of, no other tab brings back, and the next account's key stays", async () => {
  const app = await startApp();
  const page = await app.open();
  const other = await page.context().newPage();
  await makeDeaf(other);
  await other.goto(app.url);
  // Only this tab has loaded the inbox.
  await press(other, other.getByRole('tab', { name: /^DirectQuibs/ }));
  await see(other, 'Launch party');
  // Without a stored copy to begin with, finding no trace of it later would prove nothing.
  await waitUntilStored(other, 'Launch party');

  const { address, getHdKey } = keyOf('juniper');
  const traces = ['Launch party', address, phraseOf('juniper'), toHex(getHdKey().privateKey!)];
  // Reports the traces it finds, so a failure names them. Letter case is ignored, because an
  // address can be written in mixed or in lower case.
  const expectNoTrace = async (...further: string[]) => {
    const pages = [page, other].map(tab => tab.content());
    const secrets = JSON.stringify(await readSecureItems(page));
    const text = [...(await Promise.all(pages)), await readStoredText(page), secrets].join().toLowerCase();
    expect([...traces, ...further].filter(trace => text.includes(trace.toLowerCase()))).toEqual([]);
  };
  // Again if the app was just reloading the page itself.
  const reloadBoth = () => Promise.all([page, other].map(tab => eventually(() => tab.reload())));

  // The other tab hears of neither the sign-out nor the next sign-in, and can't find out before it is asked.
  await other.evaluate(() => {
    // An own property hides the method of the prototype, so deleting it further down brings the
    // real locks back. Until then whatever awaits a lock in this tab hangs.
    navigator.locks.request = () => new Promise(() => {});
  });
  await openMenuOf(page, 'juniper');
  await logOut(page);
  // The sign-out is cut off here and has to be completed by the page that starts next.
  await page.reload();
  await signInAs(page, 'dot');
  await other.evaluate(() => Reflect.deleteProperty(navigator.locks, 'request'));
  await bringToForeground(other);
  await seeNo(other, 'Launch party');
  await page.reload();
  await Promise.all([openMenuOf(page, 'dot'), openMenuOf(other, 'dot')]);
  await expectNoTrace();
  expect((await readSecureItems(page))[mnemonicStorageKey]).toBe(JSON.stringify(phraseOf('dot')));

  // A tab that hears of it follows, even if both are reloaded in the middle of it.
  await logOut(other);
  await reloadBoth();
  await reloadBoth();
  await see(page, 'Create account');
  await see(other, 'Create account');
  // The first account's name and the second account's traces are searched for only now. Clearing
  // may end after the start screen shows, hence the retry.
  await eventually(() => expectNoTrace('juniper', keyOf('dot').address, phraseOf('dot')));
});

test("a new account's key isn't replaced in another tab before its phrase was offered", async () => {
  const app = await startApp({ confirmEmails: true, registrationTakes: 500 });
  const page = await app.open('/', { as: null });
  const other = await page.context().newPage();
  await other.goto(app.url);
  await other.getByRole('button', { name: 'Create account' }).waitFor();
  // Both tabs share the storage, so this also reads what the first one has stored. The value is
  // JSON, quotes included.
  const storedPhrase = async () => (await readSecureItems(other))[mnemonicStorageKey];

  await press(page, 'Create account');
  await see(page, 'Enter email address');
  await fill(page, 'new@mail.example');
  await press(page, 'Continue');
  await see(page, 'Verify phone');
  // It has followed, maybe before the email address was entered.
  await see(other, /^(Enter email address|Verify phone)$/);
  await other.reload();
  await see(other, 'Verify phone');
  const phrase = await storedPhrase();
  await press(page, 'Skip phone verification →');
  await press(page, 'Continue');
  await see(page, 'Pick a username');
  // The other tab abandons the registration and enters a different phrase. The stored one has to
  // stay as it is until the prompt to save it has been answered.
  await press(other, 'Close');
  await press(other, 'Leave');
  await enterPhraseOf(other, 'dot');
  await see(other, 'Save your previous account recovery phrase');
  expect(await storedPhrase()).toBe(phrase);
  await press(other, 'Go on without copying');
  await seeHome(other);
  expect(await storedPhrase()).toBe(JSON.stringify(phraseOf('dot')));
});

test('a tab that is closed in the instant of its sign-out signs the others out', async () => {
  const app = await startApp();
  const page = await app.open();
  const other = await page.context().newPage();
  await other.goto(app.url);
  await seeHome(other);
  await openMenuOf(page, 'juniper');
  await press(page, 'Settings');
  await press(page, 'Log out');
  const confirm = page.getByRole('alertdialog').getByRole('button', { name: 'Log out' });
  await confirm.waitFor();
  // The sign-out gets no further than its first synchronous steps.
  await page.evaluate(() => {
    navigator.locks.request = (name: string) => {
      document.documentElement.setAttribute('data-waits-for', name);
      return new Promise(() => {});
    };
  });
  await confirm.click();
  // It begins once the alert has left the browser's history.
  await page.locator('[data-waits-for=brimlark-account]').waitFor({ state: 'attached' });
  // The lock is never granted, so whatever tells the other tab has to happen without it.
  await page.close();
  await see(other, 'Create account');
});

// The first script leaves navigator.locks undefined, the second leaves it in place but refuses
// each request.
test.each([
  'delete Navigator.prototype.locks',
  "LockManager.prototype.request = () => Promise.reject(new DOMException('', 'SecurityError'))",
])('texts are kept and sent in a browser that can’t lock out other tabs: %s', async script => {
  const app = await startApp();
  const { zun } = (await app.call('juniper', 'getUserByUsername', { username: 'dot' })).result.user;
  const page = await app.open();
  await page.addInitScript(script);
  await page.goto(app.url);
  await press(page, 'New quib');
  await fill(page, 'No keys');
  await waitUntilStored(page, 'No keys');
  await page.goto(app.url);
  await press(page, 'New quib');
  await eventually(async () => expect(await page.getByRole('textbox').last().inputValue()).toBe('No keys'));
  await press(page, 'Quib');
  await press(page, 'Quib now');
  await see(page, 'Quib created successfully.');

  const isSend = (url: URL) => url.pathname === '/v2/direct-quib-send';
  await page.route(isSend, route => route.abort('internetdisconnected'));
  await page.goto(`${app.url}/~/inbox/create/${zun}`);
  await fill(page, 'No doors');
  await press(page, 'Send');
  await waitUntilStored(page, 'sendDirectQuibParams', 'No doors');
  await page.goto(app.url);
  // The block is lifted only after the reload, so the message has to come from storage.
  await page.unroute(isSend);
  await waitUntilStored(page, 'pendingDirectQuibs\\":[]');
  // An aborted request never leaves the browser, so this counts deliveries: the message went out
  // once.
  expect(await app.requests('PUT /v2/direct-quib-send')).toHaveLength(1);
});
