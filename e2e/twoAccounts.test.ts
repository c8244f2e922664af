/*
 * Uses one account throughout the app, logs out and signs in with another, and searches the
 * browser's storage, the page and the console for what should not be there. Messages are written
 * through the backend first, then the walk fills the app's stores, and each search follows a wait
 * for the write it depends on. The secrets gathered on the way are looked for again at the very
 * end.
 */
import { randomBytes } from 'node:crypto';
import type { Page } from 'playwright-core';
import { toHex } from 'viem';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { keyOf, phraseOf } from '../backend/signIn/seededKeys';
import { recoveryKeyResource } from '../backend/wallet/wallets';
import { startApp } from './startApp';
import { eventually, fill, openPhraseField, press, see, seeHome } from './steps';
import { readStoredText, waitUntilStored } from './storage';

const openTab = (page: Page, name: string) =>
  press(page, page.getByRole('tab', { name: new RegExp(`^${name}`) }).last());

/**
 * Returns the traces that were found instead of a yes or no, so a failed expectation names them.
 * Case is ignored, since hexadecimal addresses and keys can be written either way.
 */
const foundIn = (text: string, traces: string[]) =>
  traces.filter(trace => text.toLowerCase().includes(trace.toLowerCase()));

test('a walk through every tab stores no secret, and leaves nothing for the next account', async () => {
  const app = await startApp();
  const zunOf = async (username: string) =>
    (await app.call('gus', 'getUserByUsername', { username })).result.user.zun;
  const gus = await zunOf('gus');
  const write = async (sender: string, message: string) =>
    app.call(sender, 'putDirectQuibV3', {
      conversationId: buildNonGroupConversationId({ participantZuns: [await zunOf(sender), gus] }),
      recipientZuns: [gus],
      messageId: randomBytes(16).toString('hex'),
      type: 'text',
      message,
    });
  await write('juniper', 'The spare key is under the fern');
  await write('juniper', 'Did you find it?');
  await write('dot', 'Two trains, one platform');

  const page = await app.open();
  const logged: string[] = [];
  const tokens = new Set<string>();
  page.on('console', message => logged.push(message.text()));
  // Collects the tokens that the app really sends, taking the second word of the header, as in
  // "Bearer abc". They are known only from the requests, and may change during the walk.
  page.on('request', request => {
    const [, token] = request.headers().authorization?.split(' ') ?? [];
    if (token) tokens.add(token);
  });

  await press(page, 'New quib');
  await fill(page, 'A half-written thought');
  // The page is loaded anew next, which would lose a draft that has not been written yet.
  await waitUntilStored(page, 'A half-written thought');
  await page.goto(app.url);
  await openTab(page, 'Frames');
  await see(page, 'Tidepool');
  await openTab(page, 'Wallet');
  await see(page, 'USD Coin');
  await openTab(page, 'Notifications');
  await see(page, 'liked your quib');
  await openTab(page, 'Explore');
  await openTab(page, 'DirectQuibs');
  await press(page, page.getByText('Did you find it?'));
  await see(page, 'under the fern');
  await page.getByRole('textbox', { name: 'Write a message' }).fill('An unsent reply');
  await press(page, 'Back');
  // The latest message is expected in storage, as the list of conversations shows it. The older
  // one, which appeared only in the open conversation, counts among the secrets below.
  await waitUntilStored(page, 'An unsent reply', 'Did you find it?');

  const { resource } = (await app.call('juniper', 'walletResource', { name: recoveryKeyResource })).result;
  // The key is searched for without its 0x, so that it is found however it was written down.
  const secrets = [
    phraseOf('juniper'),
    toHex(keyOf('juniper').getHdKey().privateKey!).slice(2),
    resource.value!,
    'under the fern',
    ...tokens,
  ];
  expect(foundIn(await readStoredText(page), secrets)).toEqual([]);

  await openTab(page, 'Home');
  await press(page, page.getByRole('button', { name: 'Open menu' }).first());
  await press(page, 'Settings');
  await press(page, 'Log out');
  await press(page, page.getByRole('alertdialog').getByRole('button', { name: 'Log out' }));
  await see(page, 'Create account');
  const wallet = await app.chains.addressOf('juniper');
  // Its unfinished quib and message are kept for the account's next sign-in.
  const traces = ['Did you find it?', wallet];
  // Clearing may still go on when the sign-in screen appears, so the search is repeated until
  // nothing is left.
  await eventually(async () =>
    expect(foundIn(await readStoredText(page), [...traces, 'juniper'])).toEqual([]),
  );

  await (await openPhraseField(page)).fill(phraseOf('dot'));
  await press(page, 'Continue');
  await seeHome(page);
  await openTab(page, 'Wallet');
  await see(page, 'USD Coin');
  await openTab(page, 'DirectQuibs');
  await openTab(page, 'Explore');
  // Waits until the second account's own data is stored. Searching earlier could pass just because
  // little had been written.
  await waitUntilStored(page, 'Two trains, one platform');
  expect(
    foundIn((await page.content()) + (await readStoredText(page)), [...traces, 'Same time next month']),
  ).toEqual([]);
  // Only the page is searched for the drafts, because they may rightly remain in storage. What
  // matters is that the second account isn't shown them.
  expect(foundIn(await page.content(), ['half-written', 'An unsent reply'])).toEqual([]);
  expect(foundIn(logged.join(), secrets)).toEqual([]);
});
