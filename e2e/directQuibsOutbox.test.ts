/*
 * Checks that unsent messages survive in the browser's storage and leave it properly. One test
 * blocks the queue's lock from another tab; the other writes messages straight into the database
 * and reloads, as if the app had been closed with them pending. Failures set on the send operation
 * show the difference between an error that is tried again and a refusal that turns the message
 * back into a draft.
 */
import type { Page } from 'playwright-core';
import type { SendDirectQuibData } from '@/api/directQuibs/optimisticMessage';
import { eventually } from '@/testing/eventually';
import { makeSendData } from '@/testing/makeDirectQuib';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { type App, startApp } from './startApp';
import { fill, press, see } from './steps';
import { readStoredText, waitUntilStored } from './storage';

const send = 'PUT /v2/direct-quib-send';

const zunOf = async (app: App, username: string) =>
  (await app.call(username, 'getUserByUsername', { username })).result.user.zun;

/** Leaves messages in the outbox, as an app closed while offline does. */
const storeInOutbox = (page: Page, zun: number, messages: SendDirectQuibData[]) =>
  page.evaluate(
    ({ key, text }) =>
      new Promise((resolve, reject) => {
        // Opened without a version, this takes the database as it is. The app must have created
        // the items store before, or the transaction throws; that is why the test first waits for
        // stored feed items.
        const request = indexedDB.open('brimlark');
        request.onerror = () => reject(request.error);
        request.onsuccess = () => {
          const transaction = request.result.transaction('items', 'readwrite');
          transaction.objectStore('items').put(text, key);
          // Resolves when the transaction is complete and not merely when the put succeeds, so
          // that a reload can't come before the data is written.
          transaction.oncomplete = resolve;
        };
      }),
    {
      key: `pending-direct-quibs-${zun}`,
      text: JSON.stringify({
        userZun: zun,
        pendingDirectQuibs: messages.map(data => ({ sendDirectQuibParams: { data } })),
      }),
    },
  );

test('a message is stored and sent although a frozen tab keeps its turn at the queue', async () => {
  const app = await startApp();
  const [zun, recipient] = await Promise.all([zunOf(app, 'juniper'), zunOf(app, 'pilar')]);
  const other = await app.open('/');
  await other.evaluate(name => {
    // The lock is held for as long as its callback's promise is pending, and this one never
    // settles. The request isn't returned, so evaluate doesn't wait for it.
    navigator.locks.request(name, () => new Promise(() => {})).catch(() => {});
  }, `pending-direct-quibs-${zun}`);
  const page = await other.context().newPage();
  await page.goto(`${app.url}/~/inbox/create/${recipient}`);
  // The error keeps the message in the queue long enough to be found in storage. Once the rule is
  // cleared, the message goes out without another press.
  await app.setRules([{ operation: send, status: 500 }]);
  await fill(page, 'Still awake');
  await press(page, 'Send');
  await waitUntilStored(page, 'sendDirectQuibParams', 'Still awake');
  await app.setRules([]);
  await waitUntilStored(page, 'pendingDirectQuibs\\":[]');
  expect((await app.requests(send)).at(-1)?.body).toMatchObject({ message: 'Still awake' });
});

test('stored messages go out once and in order after a reload, and a refused one comes back as a draft', async () => {
  const app = await startApp();
  const [zun, recipient] = await Promise.all([zunOf(app, 'juniper'), zunOf(app, 'pilar')]);
  const conversationId = buildNonGroupConversationId({ participantZuns: [zun, recipient] });
  const write = (digit: string, message: string) =>
    makeSendData(digit.repeat(32), {
      zun,
      conversationId,
      conversationCategory: undefined,
      recipientZuns: [recipient],
      senderContext: { zun },
      message,
    });

  const page = await app.open('/');
  await waitUntilStored(page, 'feedItems');
  await storeInOutbox(page, zun, [write('a', 'Written first'), write('b', 'Written second')]);
  await page.reload();
  await eventually(async () => expect(await readStoredText(page)).toContain('pendingDirectQuibs\\":[]'));

  const { messages } = (
    await app.call('juniper', 'getDirectQuibConversationMessages', { conversationId, limit: 15 })
  ).result;
  // The list is newest first, so "Written second" at the top means that the messages went out in
  // the order they were stored.
  expect(messages.map(({ message }) => message).filter(text => text.startsWith('Written '))).toEqual([
    'Written second',
    'Written first',
  ]);
  expect(await app.requests(send)).toHaveLength(2);

  await app.setRules([{ operation: send, status: 403, body: { errors: [{ message: 'Forbidden' }] } }]);
  await storeInOutbox(page, zun, [write('c', 'Written in vain')]);
  await page.reload();
  await see(page, 'Failed to send direct quib');
  await waitUntilStored(page, `{\\"${conversationId}\\":\\"Written in vain\\"}`);
  // Two earlier sends and one refused attempt make three: a 403 isn't tried again.
  expect(await app.requests(send)).toHaveLength(3);
});
