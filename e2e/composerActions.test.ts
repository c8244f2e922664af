/*
 * Browser tests for web forms that run in an iframe and ask the surrounding app for a signature, a
 * payment or a new draft. Each test starts its own app, works the app's sheets through the shared
 * steps and the form through a frame locator. Form and app talk in JSON-RPC messages over
 * postMessage, and two tests post such messages by hand from inside the frame. Results are read
 * where they end up: in the text field, in the form's own text, in the balance on the chain or in
 * the backend's list of requests.
 */
import type { Page } from 'playwright-core';
import { parseEther } from 'viem';
import { addressNamed } from '../backend/wallet/assets';
import { startApp } from './startApp';
import { eventually, press, reloadFrame, restingBox, see, seeHome, seeNo, sheetsGone } from './steps';

/**
 * More than one text box may match, and Playwright refuses to act on an ambiguous locator, so the
 * last match is taken.
 */
const field = (page: Page) => page.getByRole('textbox', { name: /happening/ }).last();
/**
 * A frame locator looks the iframe up again for each action, so it keeps working after the form
 * has reloaded.
 */
const form = (page: Page) => page.frameLocator('iframe');
const formButton = (page: Page, name: string) => form(page).getByRole('button', { name });

test('an action from the catalogue pays through the review and hands its draft back', async () => {
  const app = await startApp();
  const page = await app.open('/~/compose?text=Hello');
  await press(page, 'Composer actions');
  await see(page, 'Featured');
  await page.getByRole('textbox', { name: 'Search for actions' }).fill('greetings');
  await seeNo(page, 'Word count');
  await press(page, page.getByRole('button', { name: /^Postcard/ }));

  // Playwright counts an element with zero opacity as visible, so a click could reach the form
  // before it is shown. This check includes opacity.
  await page.waitForFunction(() =>
    document.querySelector('iframe')?.checkVisibility({ opacityProperty: true }),
  );
  await formButton(page, 'Sign it').click();
  await press(page, 'Brimlark');
  await see(page, 'Suggest onchain actions');
  await press(page, 'Cancel');
  await form(page).getByText('User rejected the request').waitFor();
  await seeNo(page, 'Suggest onchain actions');

  await formButton(page, 'Buy a stamp').click();
  await press(page, 'Continue');
  await see(page, 'Send 0.0005 ETH');
  await press(page, 'Confirm');
  await see(page, /from postcards\.example/);
  await press(page, 'Confirm');
  await form(page).getByText('The stamp is paid for.').waitFor();
  // The balance is polled, because the form's text and the chain needn't change at the same
  // moment.
  await eventually(async () =>
    expect(await app.chains.balanceOf(addressNamed('postcard printer'))).toBe(parseEther('0.0005')),
  );

  await formButton(page, 'Add to my quib').click();
  // "Hello" came from the address, so the form's text has to be added to the draft, not replace
  // it. The comparison is exact, including the space at the end.
  await eventually(async () =>
    expect(await field(page).inputValue()).toBe(
      'Hello Greetings from the seaside! https://postcards.example/1 ',
    ),
  );
  await page.locator('iframe').waitFor({ state: 'detached' });
  await press(page, 'Composer actions');
  await see(page, 'Recent');
  // Opening the catalogue a second time must not run the action again.
  expect(await app.requests('POST /v2/composer-action')).toHaveLength(1);
});

test('a link runs an action in a sheet or on a screen, which shows its error', async () => {
  const app = await startApp();
  const page = await app.open('/~/composer-action?view=prompt&url=https://postcards.example/action');
  // Whose page it is, or it could ask for a recovery phrase as if it were the app.
  await see(page, 'postcards.example');
  // The form fills the sheet, rather than keeping an iframe's default height.
  expect((await restingBox(page.locator('iframe'))).height).toBeGreaterThan(500);
  // The wait begins before the message is posted, so a quick reply can't be missed.
  const reply = page.waitForEvent('console', message => message.text() === 'The form has its reply');
  await form(page)
    .locator('body')
    .evaluate(() => {
      // The iframe goes away soon after the reply. The console line reaches the test even then.
      addEventListener('message', ({ data }) => data.id === 7 && console.log('The form has its reply'));
      const params = { text: 'Greetings!', embeds: [] };
      parent.postMessage({ jsonrpc: '2.0', id: 7, method: 'vq_createQuib', params }, '*');
    });
  await reply;
  await eventually(async () => expect(await field(page).inputValue()).toBe('Greetings! '));
  await page.locator('iframe').waitFor({ state: 'detached' });

  await page.goto(`${app.url}/~/composer-action?url=https://tally.example/draft`);
  await see(page, 'Write something first');
  await press(page, 'Return to home');
  await seeNo(page, 'Write something first');
  await seeHome(page);
});

test('a form that reloaded itself during its payment hears of it when it asks again', async () => {
  const app = await startApp();
  // With the risks acknowledged beforehand, the payment has no "Continue" step, unlike in the
  // first test.
  await app.call('juniper', 'setUserPreferences', { preferences: { ackFrameTransactionRisks: true } });
  const page = await app.open('/~/composer-action?url=https://postcards.example/action');
  await formButton(page, 'Buy a stamp').click();
  await press(page, 'Brimlark');
  await see(page, 'Send 0.0005 ETH');
  // The reload wipes the form's memory of its request while the app's sheet stays open, so the
  // payment is confirmed for a page that no longer waits for it.
  await reloadFrame(page);
  await press(page, 'Confirm');
  await see(page, /from postcards\.example/);
  await press(page, 'Confirm');
  await sheetsGone(page);

  // No wallet step follows this press: the form is told of the payment already made. A second
  // payment would bring the balance to 0.001.
  await formButton(page, 'Buy a stamp').click();
  await form(page).getByText('The stamp is paid for.').waitFor();
  expect(await app.chains.balanceOf(addressNamed('postcard printer'))).toBe(parseEther('0.0005'));
});

test('a form that floods the app gets one reply to each wallet request, and nothing is sent', async () => {
  const app = await startApp();
  const page = await app.open('/~/composer-action?url=https://postcards.example/action');
  await formButton(page, 'Add to my quib').waitFor();
  const body = form(page).locator('body');
  await body.evaluate(() => {
    // The list is put on the window so that later evaluate calls can read it.
    const refused: number[] = [];
    Object.assign(window, { refused });
    addEventListener('message', ({ data }) => data.error?.code === -32000 && refused.push(data.id));
    const post = (id: number, method: string, params: unknown) =>
      parent.postMessage({ jsonrpc: '2.0', id, method, params }, '*');

    // Sixty doublings need just 61 arrays, since both halves are the same object and structured
    // cloning keeps that sharing. Code that walks the value as a tree would meet 2^60 leaves.
    let endless: unknown[] = [];
    for (let depth = 0; depth < 60; depth++) endless = [endless, endless];
    post(-1, 'vq_close', endless);
    const action = { method: 'eth_sendTransaction', chainId: 'eip155:8453', params: { to: '0xab' } };
    for (let id = 0; id < 200; id++) post(id, 'vq_requestWalletAction', { action });
  });
  const refused = () => body.evaluate(() => (window as unknown as { refused: number[] }).refused);

  // One of the 200 requests stays open behind the wallet choice, and the other 199 are refused
  // meanwhile.
  await eventually(async () => expect(await refused()).toHaveLength(199));
  await eventually(async () => expect(await page.getByText('Choose your wallet').count()).toBe(1));
  await press(page, 'Brimlark');
  await see(page, 'Suggest onchain actions');
  await press(page, page.getByRole('dialog').getByRole('button', { name: 'Cancel' }));
  // Cancelling answers the last one. 200 distinct ids in a list of 200 means that no request was
  // answered twice.
  await eventually(async () => expect(new Set(await refused()).size).toBe(200));
  expect(await refused()).toHaveLength(200);
  expect(await app.requests('POST /v2/mini-app-transaction')).toEqual([]);
});
