/*
 * Drives mini apps inside the app's iframe and checks what the host lets them do: sign in, add
 * themselves, follow channels, open links and use the wallet. `testBench` waits until the embedded
 * page is ready and returns handles to it. `run` presses one of the page's buttons and `result`
 * later reads the logged reply, while `call` talks to the host directly and returns the reply
 * itself. Sheets shown by the host are answered through `page`, and `seeNoSheet` separates one
 * question from the next.
 */
import type { Page } from 'playwright-core';
import { verifyMessage } from 'viem';
import { keyOf } from '../backend/signIn/seededKeys';
import { webOrigin } from '../backend/webOrigin';
import { accessibilityViolations } from './accessibility';
import { type App, startApp } from './startApp';
import {
  button,
  eventually,
  holdRequests,
  press,
  restingBox,
  see,
  seeHome,
  seeNo,
  waitForDebounce,
  waitForFrames,
} from './steps';

const launchPath = (slug: string) => `/~/frames/launch?domain=${slug}.example`;

const miniApp = (page: Page) => page.frameLocator('iframe');

const seeNoSheet = (page: Page) => page.getByRole('dialog').waitFor({ state: 'detached' });

/** Drives the test page, which logs each reply and event, the latest first. */
const testBench = async (page: Page) => {
  // Frame locators are resolved anew at each use, so a bench made once goes on working after the
  // iframe has navigated or reloaded.
  const frame = miniApp(page);
  // The anchored label and its colon keep similar entries apart: "Sign message" doesn't match a
  // row that starts with "Sign message failed: ".
  const entry = (label: string) =>
    frame
      .getByRole('listitem')
      .filter({ hasText: new RegExp(`^${label}: `) })
      .first();
  await entry('Ready').waitFor();
  const run = (label: string) => frame.getByRole('button', { name: label, exact: true }).click();
  // Cuts off the label, the colon and the space before parsing. For "Add frame" that is 9 + 2 = 11
  // characters.
  const result = async (label: string) =>
    JSON.parse((await entry(label).innerText()).slice(label.length + 2));
  return {
    run,
    result,
    // The log has the latest event first, so reversing it gives the order in which the events
    // happened. The slice drops the seven characters of "Event: ".
    events: async () =>
      (await frame.getByText(/^Event: /).allInnerTexts())
        .map(text => JSON.parse(text.slice(7)).event)
        .reverse(),
    /** Calls the host as the page's own code would. */
    call: (member: string, argument?: unknown) =>
      frame
        .locator('body')
        .evaluate((_, call) => Reflect.get(window, 'host').call(...call), [member, argument]),
  };
};

const favoritesOf = async (app: App, username = 'juniper') =>
  (await app.call(username, 'getFavoriteFrames', {})).result.frames.map(({ name }) => name);

test('a mini app opened from a card signs in, adds itself, follows a channel and shows a profile', async () => {
  const app = await startApp();
  // Removes the follow first; otherwise the final check that dot follows /noise could pass without
  // the mini app having done anything.
  await app.call('dot', 'deleteFeedFollow', { feedKey: 'noise' });
  const url = 'https://testbench.example/from-a-card';
  const quib = await app.post('pilar', 'Try this', { embeds: [url] });
  const page = await app.open(`/~/conversations/${quib.hash}`, { as: 'dot' });
  // Has to be in place before the mini app opens, so that its record is still on the way when the
  // page asks to be added.
  const releaseRecord = await holdRequests(page, '/v1/frame');
  await press(page, 'Open');
  const bench = await testBench(page);

  expect(await bench.call('context')).toMatchObject({
    user: { username: 'dot' },
    location: { type: 'quib_embed', embed: url, quib: { hash: quib.hash } },
    client: { added: false },
  });
  // The signature is checked against dot's own key, and the message has to name the exact page
  // that was launched, path included.
  const { message, signature } = (await bench.call('signIn', { nonce: 'abcdefgh' })).result;
  expect(message).toContain(`URI: ${url}`);
  expect(await verifyMessage({ address: keyOf('dot').address, message, signature })).toBe(true);

  // The record is still loading when the page asks, and the sheet is closed while its write runs.
  await bench.run('Add frame');
  // `run` only clicks and doesn't wait for the host. A full round trip afterwards shows that the
  // earlier request has reached the host before the record is released.
  await bench.call('context');
  releaseRecord();
  await see(page, 'Add Test Bench to Brimlark');
  // Holding the write leaves time to close the sheet while it runs. The page must still get its
  // notification details, since the add itself succeeds.
  const releaseAdd = await holdRequests(page, '/v1/favorite-frames');
  await press(page, 'Add');
  await page.keyboard.press('Escape');
  await seeNoSheet(page);
  releaseAdd();
  expect(await bench.result('Add frame')).toEqual({
    result: { notificationDetails: { url: expect.any(String), token: expect.any(String) } },
  });
  expect(await favoritesOf(app, 'dot')).toEqual(['Test Bench']);

  // Not awaited, because the promise stays open as long as the question does. The second request
  // takes the place of the first, which then resolves as not followed instead of hanging.
  const replaced = bench.call('followChannel', { key: 'cats' });
  await see(page, /follow(ing)? \/cats/);
  const asked = bench.call('followChannel', { key: 'noise' });
  expect(await replaced).toEqual({ followed: false });
  await seeNo(page, /follow(ing)? \/cats/);
  await see(page, 'Do you want to follow /noise?');
  await press(page, 'Follow');
  expect(await asked).toEqual({ followed: true });
  // Asks the backend too, so the reply to the page isn't the only evidence of the follow.
  expect(
    (await app.call('dot', 'getChannel', { key: 'noise' })).result.channel.viewerContext?.following,
  ).toBe(true);
  await seeNoSheet(page);

  await bench.run('View profile');
  // Waits for the follow button with the profile's name, so that Escape closes a profile that has
  // really been shown.
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Follow(ing)? brimlark/ })
    .waitFor();
  await page.keyboard.press('Escape');
  await seeNoSheet(page);

  await bench.run('Show button');
  await press(page, 'Press me');
  await press(page, 'Mini app menu');
  await press(page, page.getByRole('switch', { name: 'Notifications' }));
  await see(page, 'Notifications disabled');
  await seeNo(page, 'Notifications disabled');
  await press(page, 'Remove frame');
  await press(page, 'Remove');
  // Compares the whole list, so an event that is missing, doubled or out of order fails the test.
  // It includes `frame_added`, although the sheet had been closed by then.
  await eventually(async () =>
    expect(await bench.events()).toEqual([
      'frame_added',
      'primary_button_clicked',
      'notifications_disabled',
      'frame_removed',
    ]),
  );

  // Only the mini app closes, however often it asks.
  await miniApp(page)
    .locator('body')
    .evaluate(() => {
      // All five messages go out in one synchronous loop, before the page can be removed. If each
      // of them closed a screen, the conversation underneath would disappear as well, which is why
      // its text is looked for afterwards.
      for (let id = 0; id < 5; id += 1) window.top?.postMessage({ id, member: 'close' }, '*');
    });
  await page.locator('iframe').waitFor({ state: 'detached' });
  await see(page, 'Try this');
});

test('only the launched page is served, and the next launch inherits nothing from it', async () => {
  const app = await startApp();
  const page = await app.open(launchPath('testbench'));
  const bench = await testBench(page);
  // Builds source text to evaluate inside a chosen frame. It posts straight to the top window, so
  // a frame needs no host object of its own to try it.
  const askForButton = (text: string) =>
    `top.postMessage({ id: 0, member: 'setPrimaryButton', args: [{ text: '${text}' }] }, '*')`;
  const frameAt = (host: string) =>
    eventually(async () => {
      // Takes the last frame whose address matches and waits for a button in it, so the script
      // doesn't run in a document that is still loading.
      const frame = page.frames().findLast(candidate => candidate.url().includes(host));
      await frame!.getByRole('button', { name: 'Close' }).waitFor({ state: 'attached' });
      return frame!;
    });
  // Remembers every button that was ever shown; messages arrive in order.
  await page.evaluate(() => {
    // Keeps the finding in the document title, so that a button which showed up only briefly is
    // still noticed at the end.
    const remember = () => {
      if (document.body.textContent.includes('Intruder')) document.title = 'Intruder';
    };
    new MutationObserver(remember).observe(document.body, {
      childList: true,
      subtree: true,
      characterData: true,
    });
  });

  await bench.run('Embed the other origin');
  await (await frameAt('sidebench')).evaluate(askForButton('Intruder inside'));
  await miniApp(page).getByRole('link', { name: 'Go to the other origin' }).click();
  await miniApp(page).getByRole('heading', { name: 'Side Bench' }).waitFor();
  await (await frameAt('sidebench')).evaluate(askForButton('Intruder after navigating'));
  await miniApp(page).getByRole('link', { name: 'Go to the other origin' }).click();
  // Only the wait for "Ready" matters here; the earlier bench already points at the returned page.
  await testBench(page);
  // Serves as a marker: this request is sent after both intruding ones, so once its button shows,
  // theirs have been dealt with.
  await bench.run('Show button');
  await see(page, 'Press me');
  expect(await page.title()).not.toBe('Intruder');
  expect(await page.getByText('Intruder').count()).toBe(0);

  // A channel that doesn't exist resolves as not followed rather than rejecting, while the reader
  // is told about the failure.
  expect(await bench.call('followChannel', { key: 'no-such-channel' })).toEqual({ followed: false });
  await see(page, 'Failed to follow channel');
  await seeNoSheet(page);

  await bench.run('Add frame');
  await press(page, 'Not now');
  expect(await bench.result('Add frame')).toEqual({ error: { type: 'rejected_by_user' } });
  await seeNoSheet(page);
  await waitForDebounce(page);
  // The page is gone before the reply.
  await miniApp(page)
    .locator('body')
    .evaluate(
      (_, url) => void Reflect.get(window, 'host').call('openUrl', url),
      `${webOrigin}${launchPath('sidebench')}`,
    );
  await miniApp(page).getByRole('heading', { name: 'Side Bench' }).waitFor();
  await testBench(page);
  // The button belonged to the previous launch and must not outlive it. The question that follows
  // must likewise name the new mini app, not the one declined before.
  await seeNo(page, 'Press me');
  await bench.run('Add frame');
  await see(page, 'Add Side Bench to Brimlark');

  await page.goto(app.url + launchPath('unknown'));
  await see(page, 'No frame found for unknown.example');
  // An unknown domain must not strand the reader: the app's tabs are still there.
  await page.getByRole('tab').first().waitFor();
});

test('a mini app can’t open the app’s own pairing, sign-in and key questions', async () => {
  const app = await startApp();
  const page = await app.open(launchPath('testbench'));
  const bench = await testBench(page);
  const paths = [
    '/login-mobile?channel-id=c&key=k',
    '/~/siwv?channelToken=tidepool',
    '/signed-key-request?token=paid',
  ];
  // Tries each path under the address the app is served from and under its public origin, six
  // links in all.
  for (const url of paths.flatMap(path => [app.url + path, webOrigin + path])) {
    await bench.call('openUrl', url);
  }
  await see(page, 'This link can’t be opened from inside the app');
  // The launched page still answers, so none of the links has replaced it. The page count below
  // rules out a new browser tab.
  await bench.run('Show button');
  await see(page, 'Press me');
  expect(page.context().pages()).toHaveLength(1);
});

test('a failed launch can be retried, and a page that asks again and again can still be closed', async () => {
  const app = await startApp();
  // Without `times` the rule stays in force until the rules are emptied, so the launch can't
  // recover before "Try again" is pressed.
  await app.setRules([{ operation: 'GET /v1/frame', status: 400 }]);
  const page = await app.open(launchPath('testbench'));
  await button(page, 'Try again').waitFor();
  await button(page, 'Close mini app').waitFor();
  await app.setRules([]);
  await press(page, 'Try again');
  await testBench(page);
  await miniApp(page)
    .locator('body')
    .evaluate(() => {
      const host = Reflect.get(window, 'host');
      // Each rejection asks again at once, so dismissing the wallet sheet would only bring it
      // back. The promise isn't returned, or `evaluate` would wait for it.
      const ask = () => host.call('ethProviderRequestV2', { method: 'eth_requestAccounts' }).catch(ask);
      ask();
    });
  await see(page, 'Choose your wallet');
  await press(page, 'Close mini app');
  await page.locator('iframe').waitFor({ state: 'detached' });
  await seeNoSheet(page);
  await seeHome(page);
});

test('the tab opens, adds, reorders and removes favourites', async () => {
  const app = await startApp();
  await app.call('dot', 'addFavoriteFrame', { domain: 'tidepool.example' });
  const page = await app.open('/', { as: 'dot' });
  await press(page, page.getByRole('tab', { name: /Frames/ }));
  await press(page, 'Tidepool');
  await miniApp(page).getByText('Hello, dot').waitFor();
  await press(page, 'Close mini app');
  expect(await accessibilityViolations(page)).toEqual([]);

  await press(page, page.getByRole('button', { name: /^Discover Frames/ }));
  await press(page, 'Add Pantry');
  await press(page, 'Add');
  await see(page, 'Pantry added to Brimlark');
  await seeNoSheet(page);
  await button(page, 'View Pantry').waitFor();
  await press(page, 'Back');
  await button(page, 'Pantry').waitFor();

  await press(page, 'Manage frames');
  const handle = (name: string) => restingBox(page.getByLabel(`Drag ${name}`));
  // Both places are measured before the drag starts, because the rows move during it.
  const [from, to] = [await handle('Pantry'), await handle('Tidepool')];
  await page.mouse.move(from.x + 20, from.y + 30);
  await page.mouse.down();
  // Each attempt nudges the pointer by two pixels, gives the page a few frames and then moves in
  // ten steps to Tidepool's place. The mouse is released only after Tidepool has moved down to
  // make room; letting go earlier could leave the order as it was.
  await eventually(async () => {
    await page.mouse.move(from.x + 20, from.y + 28);
    await waitForFrames(page, 5);
    await page.mouse.move(to.x + 20, to.y + 20, { steps: 10 });
    expect((await handle('Tidepool')).y).toBeGreaterThan(to.y);
  });
  await page.mouse.up();
  await eventually(async () => expect(await favoritesOf(app, 'dot')).toEqual(['Pantry', 'Tidepool']));

  expect(await accessibilityViolations(page)).toEqual([]);
  await press(page, 'Tidepool by sprocket');
  // Makes the write fail, so the switch has to return to checked after the error instead of
  // showing a state that wasn't saved.
  await app.setRules([{ operation: 'PATCH /v1/favorite-frames', status: 400 }]);
  await press(page, page.getByRole('switch', { name: 'Notifications' }));
  await see(page, 'Error disabling notifications, please try again');
  await page.getByRole('switch', { name: 'Notifications', checked: true }).waitFor();
  await press(page, 'Remove');
  // The screen behind has a "Remove" button too, so the search is limited to the dialog that
  // confirms it.
  await press(page, page.getByRole('dialog').getByRole('button', { name: 'Remove', exact: true }));
  await see(page, 'Drag and drop');
  await button(page, 'Tidepool by sprocket').waitFor({ state: 'detached' });
  expect(await favoritesOf(app, 'dot')).toEqual(['Pantry']);
});

test('a mini app gets nothing signed or sent without the review', async () => {
  const app = await startApp();
  const page = await app.open(launchPath('testbench'));
  const bench = await testBench(page);
  const read = (method: string, params: unknown[]) => bench.call('ethProviderRequest', { method, params });
  // Balances arrive as hexadecimal text and can exceed what a number holds exactly, hence
  // `BigInt`.
  const payeeBalance = async () => BigInt(await read('eth_getBalance', [`0x${'be'.repeat(20)}`, 'latest']));

  await bench.run('Request accounts');
  await press(page, 'Brimlark');
  const [from] = await bench.result('Request accounts');
  await seeNoSheet(page);

  const transaction = { from, to: `0x${'be'.repeat(20)}`, value: '0x1' };
  // Two members times three methods make six requests, each of which must be rejected outright
  // rather than lead to a question.
  for (const member of ['ethProviderRequest', 'ethProviderRequestV2']) {
    for (const method of ['eth_sign', 'eth_sendUnsignedTransaction', 'wallet_sendCalls'])
      await expect(bench.call(member, { method, params: [transaction] })).rejects.toThrow();
  }

  await bench.run('Sign message');
  await page.getByRole('dialog').getByText('testbench.example').waitFor();
  await press(page, 'Cancel');
  // 4001 is the code that the Ethereum provider standard gives to a request the user rejected.
  expect(await bench.result('Sign message failed')).toMatchObject({ code: 4001 });
  await seeNoSheet(page);
  // Nothing has reached the payee so far, neither from the rejected methods nor from the cancelled
  // message. It is also the starting point for the exact sum below.
  expect(await payeeBalance()).toBe(0n);

  await bench.run('Send 0.0001 ETH');
  await press(page, 'Confirm');
  expect(await bench.result('Send 0.0001 ETH')).toMatch(/^0x[\da-f]{64}$/);
  // 0.0001 ETH is 10^18 / 10^4 = 10^14 wei. The hash is returned before the transfer has to be in
  // a block, so the balance may lag behind it.
  await eventually(async () => expect(await payeeBalance()).toBe(10n ** 14n));
});
