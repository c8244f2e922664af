/*
 * Lets two devices pair over a sync channel, so that an account moves from one to the other, and
 * checks what each screen says when a step fails. A device that is signed out shows or opens a
 * link with a channel id, the signed-in one opens the matching link, and its user confirms. The
 * tests read the channel's posts from the backend's record of requests: an encrypted payload may
 * appear there after the confirmation, but the phrase must not be readable anywhere.
 */
import { createHash, generateKeyPairSync, randomUUID, sign } from 'node:crypto';
import type { Page } from 'playwright-core';
import { syncChannelTexts } from '@/api/devices/signedTexts';
import type { SyncChannelMessage } from '@/api/records/SyncChannelMessage';
import { base64ToBase64Url } from '@/utilities/base64Url';
import { keyOf, phraseOf } from '../backend/signIn/seededKeys';
import { accessibilityViolations } from './accessibility';
import { type App, startApp } from './startApp';
import { button, eventually, holdRequests, press, see, seeHome, seeNo } from './steps';
import { readStoredText } from './storage';

/** Posts a request with a key of its own, and a message that can't be read. */
const interfere = async (app: App, channelId: string) => {
  const { publicKey, privateKey } = generateKeyPairSync('ed25519');
  // The DER form of an Ed25519 public key is a 12-byte header and then the key, so the last 32
  // bytes are the raw key.
  const base64PublicKey = publicKey.export({ type: 'spki', format: 'der' }).subarray(-32).toString('base64');
  for (const message of [btoa(JSON.stringify({ type: 'PublicKey', base64PublicKey })), randomUUID()]) {
    // Hash and signature are correct for both messages, so a stranger's post can't be told by a
    // bad signature. What sets it apart is the key.
    const messageHash = createHash('sha256').update(message).digest('hex');
    // Ed25519 does its own hashing, so `sign` is given null in place of a digest name.
    const base64Signature = sign(
      null,
      Buffer.from(syncChannelTexts.post(channelId, messageHash)),
      privateKey,
    ).toString('base64');
    await app.call('dot', 'updateSyncChannel', {
      channelId,
      message,
      messageHash,
      base64PublicKey,
      base64Signature,
    });
  }
};

/**
 * Decoding base64 in this way skips characters that don't belong and doesn't throw, so the
 * stranger's unreadable message does no harm here.
 */
const postedTexts = async (app: App) =>
  (await app.requests('POST /v2/sync-channel')).map(({ body }) =>
    Buffer.from((body as SyncChannelMessage).message, 'base64').toString(),
  );

/**
 * Posts that only announce a key lack this word, so they aren't counted.
 */
const payloadsOf = async (app: App) =>
  (await postedTexts(app)).filter(text => text.includes('EncryptedString'));

/** A click without a pointer, which is how assistive technology completes a swipe. */
const confirm = async (page: Page) => {
  // Asking for the enabled button makes this wait while the control is still busy.
  await page.getByRole('button', { name: 'Yes, this was me', disabled: false }).dispatchEvent('click');
};

test('a second device signs in by pairing, while a stranger interferes on the channel', async () => {
  const app = await startApp();
  const newPhone = await app.open('/', { as: null });
  await press(newPhone, 'Sign in');
  await press(newPhone, 'Pair with another device');
  const link = new URL(await newPhone.getByText(/login-mobile/).innerText());
  const channelId = link.searchParams.get('channel-id')!;
  await interfere(app, channelId);

  // Only the path and the query of the link are used, as the page has to open on the test's own
  // server.
  const oldPhone = await app.open(link.pathname + link.search, { as: 'pilar' });
  // On a busy machine, the app's start may take most of the time that one step has.
  await see(oldPhone, 'Log in another device');
  await see(oldPhone, 'Did you login from a new device?');
  await see(oldPhone, 'It also gets your recovery phrase');
  expect(await accessibilityViolations(oldPhone)).toEqual([]);
  await interfere(app, channelId);
  // Opening the link must not send anything yet. The account leaves the old phone only after the
  // user has confirmed.
  expect(await payloadsOf(app)).toEqual([]);

  // Four reads of the channel fail, and the pairing has to get over them without help.
  await app.setRules([{ operation: 'POST /v2/sync-channel-read', status: 400, times: 4 }]);
  // The post is held back so that the disabled state of the control lasts long enough to be seen.
  const release = await holdRequests(oldPhone, '/v2/sync-channel');
  await confirm(oldPhone);
  await oldPhone.getByRole('button', { name: 'Yes, this was me', disabled: true }).waitFor();
  release();
  await seeNo(oldPhone, 'Did you login from a new device?');
  await seeHome(newPhone);
  await press(newPhone, 'Open menu');
  await see(newPhone, '@pilar');

  expect(await payloadsOf(app)).toHaveLength(1);
  // The channel's messages are added in decoded form, because a phrase in base64 would not be
  // found in the raw requests.
  const seen = [
    JSON.stringify(await app.requests()),
    ...(await postedTexts(app)),
    await readStoredText(newPhone),
  ];
  expect(seen.join()).not.toContain(phraseOf('pilar'));
});

test('both phones say so when their half of the pairing fails', async () => {
  const app = await startApp();
  const query = `?channel-id=${randomUUID()}`;
  const newPhone = await app.open(`/deeplinks/login-desktop${query}`, { as: null });
  await see(newPhone, 'Connecting to device...');
  const newKey = await eventually(async () => {
    // Until the post has arrived `post` is undefined and the next line throws, which makes
    // `eventually` try again.
    const [post] = await app.requests('POST /v2/sync-channel');
    // Plain base64 may hold a plus sign, which a query string would turn into a space.
    return base64ToBase64Url((post!.body as SyncChannelMessage).base64PublicKey);
  });
  const sender = await app.open(`/deeplinks/login-mobile${query}&key=${newKey}`);
  await see(sender, 'Did you login from a new device?');

  await app.setRules([{ operation: 'POST /v2/sync-channel', status: 400 }]);
  await confirm(sender);
  await see(sender, 'Failed, please try again');

  // New rules replace the old ones, so the channel takes posts again, and now it is the new
  // phone's sign-in that fails.
  await app.setRules([{ operation: 'PUT /v2/onboarding-state', status: 400 }]);
  // The control ignores clicks until its thumb has slid back.
  await eventually(async () => {
    // `evaluateAll` acts on what is there at once and doesn't wait, so a round in which the
    // control is missing does nothing and the poll goes on.
    await button(sender, 'Yes, this was me').evaluateAll((found: HTMLElement[]) => found[0]?.click());
    // The refused post counts too: one from the first attempt and one from this, which makes two.
    expect(await payloadsOf(app)).toHaveLength(2);
  });
  await see(newPhone, 'We were unable to sign you in');
  await button(newPhone, 'Cancel').waitFor();

  // The sender has closed its screen, so the retry must do with the phrase that has arrived.
  await app.setRules([]);
  await press(newPhone, 'Retry');
  await see(newPhone, 'Sign in as @juniper?');
  expect(await accessibilityViolations(newPhone)).toEqual([]);
  // Until the user agrees to the account by name, not even its address may be stored.
  expect(await readStoredText(newPhone)).not.toContain(keyOf('juniper').address);
  await press(newPhone, 'Sign in');
  await seeHome(newPhone);
});

test('each side of a pairing says that it can’t reach the backend, and goes on once it can', async () => {
  const app = await startApp();
  await app.setRules([{ operation: 'GET /v2/sync-channel', status: 500 }]);
  const notice = 'We can’t reach Vellomire.';

  const scanner = await app.open(`/deeplinks/login-desktop?channel-id=${randomUUID()}`, { as: null });
  await see(scanner, notice);
  // The notice is checked for both ways in: the link that was opened, and the code that this phone
  // shows itself.
  await press(scanner, 'Cancel');
  await press(scanner, 'Sign in');
  await press(scanner, 'Pair with another device');
  await see(scanner, notice);
  const link = new URL(await scanner.getByText(/login-mobile/).innerText());
  const sender = await app.open(link.pathname + link.search);
  await see(sender, notice);

  await app.setRules([]);
  // Nothing is pressed after the rules are lifted, so both sides must go on by themselves.
  await see(sender, 'Did you login from a new device?');
  await see(scanner, 'Now confirm on your other device.');
});

test('a code without a key is refused, and one without a channel leads back to the first screen', async () => {
  const app = await startApp();
  const sender = await app.open(`/deeplinks/login-mobile?channel-id=${randomUUID()}`);
  await see(sender, 'Please try scanning again.');
  // The sender has no key to encrypt for, so it must not post to the channel at all.
  expect(await app.requests('POST /v2/sync-channel')).toEqual([]);
  const page = await app.open('/login-desktop', { as: null });
  await see(page, 'Please try scanning again.');
  await press(page, 'Go back');
  await button(page, 'Create account').waitFor();
});
