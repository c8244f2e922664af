/*
 * Tests the inbox of direct quibs as gus sees it, while other users act through backend calls or a
 * page of their own. A shared setup makes the follows and one group, and tests add one-to-one
 * messages where they need them. Visible rows are compared as an ordered list of names, so a
 * single check covers both which chats are shown and their order. Failures are switched on before
 * the request they should hit and lifted before the retry.
 */
import type { Page } from 'playwright-core';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { newId } from '../backend/directQuibs/state';
import { accessibilityViolations } from './accessibility';
import { type App, startApp } from './startApp';
import { eventually, fill, holdRequests, press, restingBox, see, seeNo, waitForDebounce } from './steps';

/** Gus's inbox starts empty. He follows Dot and Tam, who follow him back, but not Otto. */
const setUp = async () => {
  const app = await startApp();
  const zunOf = async (username: string) =>
    (await app.call('gus', 'getUserByUsername', { username })).result.user.zun;
  const [gus, dot, tam, otto] = await Promise.all([zunOf('gus'), zunOf('dot'), zunOf('tam'), zunOf('otto')]);
  for (const targetZun of [dot, tam]) await app.call('gus', 'createFollow', { targetZun });
  for (const friend of ['dot', 'tam']) await app.call(friend, 'createFollow', { targetZun: gus });
  // The first test relies on this to find otto's message under Requests instead of in the main
  // list.
  await app.call('gus', 'deleteFollow', { targetZun: otto });
  // Made before any message is written, so Choir is the oldest chat and sorts below those that
  // writeToGus adds.
  const group = await app.call('tam', 'putDirectQuibGroupV3', { name: 'Choir', participantZuns: [gus] });

  // The conversation id is built from the two participants, so repeated calls by one user land in
  // the same chat, while a new messageId keeps each message separate.
  const writeToGus = async (username: string, message: string) =>
    app.call(username, 'putDirectQuibV3', {
      conversationId: buildNonGroupConversationId({ participantZuns: [gus, await zunOf(username)] }),
      recipientZuns: [gus],
      messageId: newId(),
      type: 'text',
      message,
    });
  return { app, writeToGus, groupId: group.result.conversationId };
};

/**
 * Only the start of the name is fixed, because an unread count such as ', 1 new' can follow it.
 */
const inboxTab = (page: Page) => page.getByRole('tab', { name: /^Direct ?Quibs/i });

const openInbox = async (app: App) => {
  const page = await app.open('/', { as: 'gus' });
  await press(page, inboxTab(page));
  return page;
};

const rows = (page: Page) => page.getByTestId('conversation-row').filter({ visible: true });
/**
 * The space after the name stops 'dot' from matching a longer name that begins with it. The name
 * enters the pattern unescaped, so it must hold no regular expression characters.
 */
const row = (page: Page, name: string) =>
  rows(page).and(page.getByRole('button', { name: new RegExp(`^${name} `) }));

/** Recycled rows are not in document order. */
const seeRows = (page: Page, names: string[]) =>
  eventually(async () => {
    // evaluateAll reads at once without waiting, hence the retry around it. Rows are sorted by
    // their top edge, and the first text with a word character that is not hidden from assistive
    // technology is taken as the name.
    const shown = await rows(page).evaluateAll(elements =>
      elements
        .sort((a, b) => a.getBoundingClientRect().top - b.getBoundingClientRect().top)
        .map(element =>
          [...element.querySelectorAll('[dir="auto"]:not([aria-hidden])')]
            .map(text => text.textContent)
            .find(text => /\w/.test(text)),
        ),
    );
    expect(shown).toEqual(names);
  });

/**
 * Taking the first match avoids a strict mode error when several dialogs are open, and it is
 * detached only once none is left.
 */
const noSheet = (page: Page) => page.getByRole('dialog').first().waitFor({ state: 'detached' });

/** Holds a row until its sheet opens, then presses the buttons in turn. */
const manage = async (page: Page, name: string, ...buttons: string[]) => {
  // A sheet still closing would satisfy the wait for a dialog below, before the new one had
  // opened.
  await noSheet(page);
  await restingBox(row(page, name));
  await row(page, name).hover();
  await waitForDebounce(page);
  // The button stays down until the dialog shows, which makes this a long press. Releasing earlier
  // could count as a click and open the chat.
  await page.mouse.down();
  await page.getByRole('dialog').waitFor();
  await page.mouse.up();
  for (const button of buttons) await press(page, button);
};

test('the inbox filters and searches, keeps requests apart, and says when it failed to load', async () => {
  const { app, writeToGus } = await setUp();
  await writeToGus('dot', 'Bring the ladder.');
  await writeToGus('otto', 'You don’t know me.');
  await app.setRules([{ operation: 'GET /v2/direct-quib-inbox', status: 400 }]);
  const page = await openInbox(app);
  await see(page, 'Unstable connection');
  // A failed load must not be presented as an empty inbox.
  await seeNo(page, 'No direct quibs');
  await app.setRules([]);
  await press(page, 'Retry');
  await seeRows(page, ['dot', 'Choir']);
  await see(page, 'tam added gus');
  expect(await accessibilityViolations(page)).toEqual([]);

  // Object.entries keeps this order, as none of the keys is a plain integer. All comes last, so
  // the search below starts from the full list.
  for (const [pill, names] of Object.entries({ Groups: ['Choir'], '1:1s': ['dot'], All: ['dot', 'Choir'] })) {
    await press(page, page.getByRole('tab', { name: pill, exact: true }));
    await seeRows(page, names);
  }

  await press(page, 'Search direct quibs');
  await fill(page, 'nothing');
  await see(page, 'No results for "nothing"');
  // Finds dot by the message 'Bring the ladder.', so search covers message text and ignores case.
  await fill(page, 'LADDER');
  await seeRows(page, ['dot']);
  await press(page, 'Back');

  await press(page, page.getByRole('button', { name: /^Requests/ }));
  await seeRows(page, ['otto']);
  // The first Delete is in the sheet and the second confirms it.
  await manage(page, 'otto', 'Delete', 'Delete');
  await see(page, 'No new requests');
  await noSheet(page);
  await press(page, 'Back');
  await seeRows(page, ['dot', 'Choir']);
  await seeNo(page, 'Requests');
});

test('older chats that fail to load can be retried', async () => {
  const { app, writeToGus } = await setUp();
  await writeToGus('dot', 'Bring the ladder.');
  const page = await app.open('/', { as: 'gus' });
  const inbox = '**/v2/direct-quib-inbox?*';
  // Cuts the first page to one chat, so dot arrives alone and Choir needs a second request. That
  // one carries a cursor and gets a 400.
  await page.route(inbox, route => {
    const url = new URL(route.request().url());
    if (url.searchParams.has('cursor')) return route.fulfill({ status: 400, json: {} });
    url.searchParams.set('limit', '1');
    return route.continue({ url: url.href });
  });

  await press(page, inboxTab(page));
  await see(page, 'Unstable connection');
  await seeRows(page, ['dot']);
  // Lifted before the retry, which then reaches the backend unchanged.
  await page.unroute(inbox);
  await press(page, 'Retry');
  await seeRows(page, ['dot', 'Choir']);
});

test('the sheet pins, mutes, marks, archives, leaves and deletes', async () => {
  const { app, writeToGus } = await setUp();
  await writeToGus('dot', 'First.');
  await writeToGus('tam', 'Second.');
  const page = await openInbox(app);
  await seeRows(page, ['tam', 'dot', 'Choir']);

  await manage(page, 'dot', 'Pin');
  // Pinning outranks recency: tam wrote last, yet dot moves above.
  await seeRows(page, ['dot', 'tam', 'Choir']);
  await manage(page, 'dot', 'Mute chat');
  await row(page, 'dot').getByLabel('Muted').waitFor();
  await manage(page, 'tam', 'Mark as read');
  await row(page, 'tam').getByLabel('1 unread').waitFor({ state: 'detached' });
  await manage(page, 'tam', 'Mark as unread');
  // Marking by hand gives a label without a count. The exact match matters, since a loose one
  // ignores case and would also accept '1 unread'.
  await row(page, 'tam').getByLabel('Unread', { exact: true }).waitFor();

  await manage(page, 'tam', 'Archive');
  await seeRows(page, ['dot', 'Choir']);
  await noSheet(page);
  await press(page, 'More inbox actions');
  await press(page, 'Archived Conversations');
  await seeRows(page, ['tam']);
  await manage(page, 'tam', 'Move to inbox');
  await see(page, 'No archived direct quibs');
  await noSheet(page);
  await press(page, 'Back');
  await seeRows(page, ['dot', 'tam', 'Choir']);

  await manage(page, 'Choir', 'Leave', 'Leave');
  await seeRows(page, ['dot', 'tam']);
  await app.setRules([{ operation: 'POST /v2/direct-quib-conversation-categorization', status: 400 }]);
  await manage(page, 'tam', 'Delete', 'Delete');
  await see(page, 'Unable to delete conversation');
  await seeRows(page, ['dot', 'tam']);
  await app.setRules([]);
  // The sheet stays open after the failure, so Delete is pressed again directly and not through
  // manage.
  await press(page, 'Delete');
  await noSheet(page);
  await seeRows(page, ['dot']);
  const { conversations } = (await app.call('gus', 'getDirectQuibInbox', { category: 'default' })).result;
  // toMatchObject also compares array length, so exactly one chat may remain, and the backend must
  // have stored its pin and mute.
  expect(conversations).toMatchObject([{ viewerContext: { pinned: true, muted: true } }]);
});

test('a quib shared with a person and a group moves the row and the badge in another browser', async () => {
  const { app, groupId } = await setUp();
  const quib = await app.post('tam', 'Rehearsal moved to Friday.');
  const gus = await openInbox(app);
  await seeRows(gus, ['Choir']);
  await gus
    .getByRole('tab', { name: /, 1 new$/ })
    .and(inboxTab(gus))
    .waitFor();

  const tam = await app.open(`/tam/${quib.hash.slice(0, 10)}`, { as: 'tam' });
  const choir = tam.getByRole('checkbox', { name: 'Choir' });
  const openSheet = async () => {
    await see(tam, 'Reply to @tam');
    await press(tam, 'Share');
  };
  await app.setRules([{ operation: 'PUT /v2/direct-quib-send', status: 400 }]);
  await openSheet();
  await press(tam, choir);
  await tam.getByRole('textbox', { name: 'Add a message' }).fill(' Note the day ');
  await press(tam, 'Send');
  await see(tam, 'Failed to send direct quib');
  await app.setRules([]);
  await noSheet(tam);

  await openSheet();
  // The choice of Choir outlives the failed send. The message is not typed again either, yet gus
  // receives it below.
  await eventually(async () => expect(await choir.isChecked()).toBe(true));
  await tam.getByRole('textbox', { name: 'Search' }).fill('gus');
  await press(tam, tam.getByRole('checkbox', { name: 'gus', exact: true }));
  // Held so that the sheet can be seen to close, with no success notice yet, while the request is
  // still pending.
  const release = await holdRequests(tam, '/v2/direct-quib-send');
  await press(tam, 'Send separately');
  await noSheet(tam);
  await seeNo(tam, 'Messages sent separately');
  release();
  await see(tam, 'Messages sent separately');

  await row(gus, 'tam')
    .getByText(/Note the day$/)
    .waitFor();
  // Choir was already counted, so a further message there adds nothing, and the new chat with tam
  // takes the badge from 1 to 2.
  await gus
    .getByRole('tab', { name: /, 2 new$/ })
    .and(inboxTab(gus))
    .waitFor();
  const { messages } = (
    await app.call('gus', 'getDirectQuibConversationMessages', { conversationId: groupId })
  ).result;
  // The filter leaves out entries of other types. A single text message must remain, so the failed
  // attempt left none behind.
  expect(messages.filter(({ type }) => type === 'text')).toMatchObject([
    { metadata: { quibs: [{ hash: quib.hash }] } },
  ]);
});
