import type { Page } from 'playwright-core';
import { phraseOf } from '../backend/signIn/seededKeys';
import { accessibilityViolations } from './accessibility';
import { startApp } from './startApp';
import {
  button,
  eventually,
  fill,
  holdRequests,
  loseNextResponse,
  openPhraseField,
  press,
  restingBox,
  scrollTo,
  see,
  seeHome,
  seeNo,
  signIn,
} from './steps';
import { waitUntilStored } from './storage';

const swipe = async (page: Page, name: RegExp) => {
  const control = page.getByRole('button', { name, disabled: false }).last();
  await control.waitFor();
  const { x, y, width, height } = await restingBox(control);
  await page.mouse.move(x + 28, y + height / 2);
  await page.mouse.down();
  await page.mouse.move(x + width - 10, y + height / 2, { steps: 12 });
  await page.mouse.up();
};

const readClipboard = async (page: Page) => {
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  return page.evaluate(() => navigator.clipboard.readText());
};

test('the ledger pages to its end, and "Buy zints" promises only an email that was sent', async () => {
  const app = await startApp();
  const page = await app.open('/~/zints');
  await see(page, '12,000 zints');
  expect(await accessibilityViolations(page)).toEqual([]);
  await scrollTo(page, 'for being an early Vellomire user!');

  await app.setRules([{ operation: 'POST /v2/send-buy-zints-info-email', status: 500, times: 1 }]);
  await press(page, 'Buy zints');
  await see(page, 'Failed, please try again');
  await seeNo(page, 'Check your email for next steps');
  await press(page, 'Buy zints');
  await see(page, 'Check your email for next steps');
});

test('a gift whose response is lost can be sent again, and arrives once', async () => {
  const app = await startApp();
  const page = await app.open('/gus');
  const openPrompt = async () => {
    await press(page, 'More profile actions');
    await press(page, 'Gift Zints');
  };
  await openPrompt();
  await press(page, 'Thank you! 🔥');
  await see(page, '13/100');
  await loseNextResponse(page, '/v2/gift-zints');
  await swipe(page, /^Gift.*100 zints/);
  await see(page, 'Failed, please try again');
  await swipe(page, /^Gift.*100 zints/);
  await see(page, '@gus will get them immediately.');
  await press(page, 'Return to profile');
  await seeNo(page, 'Gifted! 🎉');
  await openPrompt();
  await see(page, 'Already gifted!');

  const recipient = await app.open('/~/zints', { as: 'gus' });
  await see(recipient, '600 zints');
  await see(recipient, 'Thank you! 🔥');
});

test('a bought invite is paid once, is shown even after leaving, and pays for a sign-up', async () => {
  const app = await startApp({ confirmEmails: true, registrationTakes: 500, inviteCode: 'LARK' });
  const page = await app.open('/');
  await press(page, 'Invite');
  await press(page, 'Purchase invite');
  await loseNextResponse(page, '/v2/invite');
  await swipe(page, /to invite/);
  await see(page, 'Failed, please try again');
  const release = await holdRequests(page, '/v2/invite');
  await swipe(page, /to invite/);
  await press(page, 'Close');
  await seeNo(page, 'Gift a Vellomire account');
  release();
  await see(page, 'This is a single use code');
  await page.goto(app.url);
  await press(page, 'Invite');
  await press(page, 'Purchase invite');
  await readClipboard(page);
  await press(page, 'Copy link');
  const link = await eventually(async () => new URL(await readClipboard(page)).href);
  expect((await app.call('juniper', 'getZintTransactions', {})).result.balance).toBe(11_700);

  await page.goto(link);
  await fill(page, 'friend@mail.example');
  await page.getByRole('button', { name: 'Accept invite' }).click();
  await see(page, 'Your sign-up is paid for');

  const friend = await app.open('/', { as: null });
  await press(friend, 'Create account');
  await see(friend, 'Enter email address');
  await fill(friend, 'friend@mail.example');
  await press(friend, 'Continue');
  await press(friend, friend.getByText(/^Skip/));
  await see(friend, '@juniper invited you to join Brimlark');
  await press(friend, 'Continue');
  await see(friend, 'Pick a username');
  expect((await fetch(link)).status).toBe(404);
});

test('an invite whose response was lost waits for its buyer, across a reload and another account', async () => {
  const app = await startApp();
  const page = await app.open('/', { as: 'gus' });
  const buy = async () => {
    await press(page, 'Invite');
    await press(page, 'Purchase invite');
  };
  const signOut = async () => {
    await page.goto(app.url);
    for (const name of ['Open menu', 'Settings', 'Log out']) await press(page, name);
    await press(page, page.getByRole('alertdialog').getByRole('button', { name: 'Log out' }));
  };
  const balanceOf = async (username: string) =>
    (await app.call(username, 'getZintTransactions', {})).result.balance;
  await buy();
  await loseNextResponse(page, '/v2/invite');
  await swipe(page, /to invite/);
  await see(page, 'Failed, please try again');

  await page.goto(app.url);
  await buy();
  await see(page, 'You have 200 zints. Buy zints');

  await signOut();
  await signIn(page);
  await buy();
  await swipe(page, /to invite/);
  await see(page, 'This is a single use code');
  expect(await balanceOf('juniper')).toBe(11_700);

  await signOut();
  await (await openPhraseField(page)).fill(phraseOf('gus'));
  await press(page, 'Continue');
  await seeHome(page);
  await buy();
  await swipe(page, /to invite/);
  await see(page, 'This is a single use code');
  expect(await balanceOf('gus')).toBe(200);
});

test('free invites created at once all show, whichever response comes last, and can be copied', async () => {
  const app = await startApp();
  const page = await app.open('/');
  await press(page, 'Invite');
  await see(page, 'You have 3 free invites');

  // The first response, which lacks the second code, arrives last.
  const copyButtons = page.getByRole('button', { name: /^Copy \w+$/ });
  const listCodes = async () => (await app.call('juniper', 'getBrimlarkSponsoredInvites')).result.invites;
  const delivered = new Promise<void>(resolve =>
    page.route(
      '**/v2/brimlark-sponsored-invites',
      async route => {
        const response = await route.fetch();
        await copyButtons.nth(1).waitFor();
        await route.fulfill({ response });
        resolve();
      },
      { times: 1 },
    ),
  );
  await press(page, 'Get link');
  await eventually(async () => expect(await listCodes()).toHaveLength(1));
  const countReads = async () => (await app.requests('GET /v2/brimlark-sponsored-invites')).length;
  const reads = await countReads();
  await press(page, page.getByRole('button', { name: 'Get link' }).first());
  await delivered;
  await eventually(async () => expect(await countReads()).toBeGreaterThan(reads));

  const code = (await listCodes())[1]?.code.toUpperCase();
  await readClipboard(page);
  await press(page, `Copy ${code}`);
  await eventually(async () => expect(await readClipboard(page)).toBe(code));
});

test('a mint from a link is paid once, across a lost response and a reload, and goes to the chosen wallet', async () => {
  const app = await startApp({ registrationTakes: 0 });
  const link = (name: string) => `/~/mint?url=https://gallery.example/${name}`;
  const page = await app.open(link('nothing'));
  await see(page, 'Mint with zints is not available.');
  await page.goto(app.url + link('grey-sea'));
  await see(page, 'This mint has ended.');

  await page.goto(app.url + link('ridge-at-dawn'));
  await press(page, page.getByRole('button', { name: /^Wallet 0x/ }));
  const wallet = page.getByRole('radio', { name: /Brimlark$/ });
  // The row's lower edge must not belong to the row below.
  await wallet.hover({ trial: true, position: { x: 100, y: 54 } });
  await press(page, wallet);
  await seeNo(page, 'Choose Wallet');
  await loseNextResponse(page, '/v2/mint');
  const minting = page.waitForRequest(
    request => request.method() === 'PUT' && request.url().endsWith('/v2/mint'),
  );
  await press(page, 'Mint');
  const { wallets } = (await app.call('juniper', 'getAvailableWalletsToMintTo')).result;
  expect((await minting).postDataJSON().mintTo).toBe(
    wallets.find(wallet => wallet.vellomireCustodyWallet)?.address,
  );
  await see(page, 'Failed, please try again');

  await page.goto(app.url + link('ridge-at-dawn'));
  await press(page, 'Mint');
  await see(page, 'Completed');
  await press(page, 'Continue');
  await seeNo(page, 'Completed');
  expect((await app.call('juniper', 'getZintTransactions', {})).result.balance).toBe(11_880);
});

test('a mint whose sheet was closed shows its end at the next opening, and isn’t paid for again', async () => {
  const app = await startApp({ registrationTakes: 0 });
  const path = '/~/mint?url=https://gallery.example/ridge-at-dawn';
  const page = await app.open(path);
  const readBalance = async () => (await app.call('juniper', 'getZintTransactions', {})).result.balance;
  await app.setRules([{ operation: 'GET /v2/mint-status', body: { result: { state: 'in-progress' } } }]);
  await press(page, 'Mint');
  await see(page, 'Broadcasting');
  await app.setRules([]);

  await page.goto(app.url + path);
  await see(page, 'Completed');
  expect(await readBalance()).toBe(11_880);
  await press(page, 'Continue');
  await eventually(async () =>
    expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('started-mint'),
  );

  // The closing sheet goes back in its own tab's history, which would end a reload.
  const nextPage = await page.context().newPage();
  await nextPage.goto(app.url + path);
  await press(nextPage, 'Mint');
  await see(nextPage, 'Completed');
  expect(await readBalance()).toBe(11_760);
});

test('a mint goes to no address that has been removed since the last one', async () => {
  const app = await startApp({ registrationTakes: 0 });
  const path = '/~/mint?url=https://gallery.example/ridge-at-dawn';
  const page = await app.open(path);
  const { wallets } = (await app.call('juniper', 'getAvailableWalletsToMintTo')).result;
  const verified = wallets.find(wallet => !wallet.vellomireCustodyWallet)?.address ?? '';
  const shown = page.getByRole('button', { name: `Wallet ${verified.slice(0, 6)}` });
  await shown.waitFor();
  await waitUntilStored(page, verified);
  await app.call('juniper', 'deleteVerification', { signerAddress: verified, protocol: 'ethereum' });
  // What the app has read within the last second isn't read again.
  await page.waitForTimeout(1000);
  await page.goto(app.url + path);
  await press(page, 'Mint');
  await see(page, 'Completed');
});

test('a mint that sells out while its sheet is open says so', async () => {
  const app = await startApp();
  const page = await app.open('/~/mint?url=https://gallery.example/ridge-at-dawn');
  await button(page, 'Mint').click({ trial: true });
  const ended = { status: 'ended', message: 'This mint has ended.' };
  await app.setRules([
    { operation: 'PUT /v2/mint', status: 400 },
    { operation: 'GET /v2/mint-with-zints-offering', body: { result: ended } },
  ]);
  await press(page, 'Mint');
  await see(page, 'This mint has ended.');
});

test('a mint under way shows its progress instead of a second offer, even when its status is unreadable', async () => {
  const app = await startApp({ registrationTakes: 3_600_000 });
  const path = '/~/mint?url=https://gallery.example/ridge-at-dawn';
  const page = await app.open(path);
  await app.setRules([{ operation: 'GET /v2/mint-status', status: 400 }]);
  await press(page, 'Mint');
  await eventually(async () => expect(await app.requests('GET /v2/mint-status')).not.toEqual([]));
  await see(page, 'Broadcasting');
  await page.goto(app.url + path);
  await see(page, 'Minting to');
});
