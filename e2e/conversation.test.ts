/*
 * Browser tests for direct messages between two people and in groups: writing, reading, reacting,
 * jumping, requests and lost connections. setUp starts an app, arranges who follows whom, and
 * returns helpers that write through the API or open an inbox as a given user. A test usually lets
 * one side act through the API while a page shows the other side. Locators for bubbles, rows and
 * the list are shared by the tests. Much of the waiting guards against checking too early, while a
 * sheet closes, the list scrolls or a page of messages loads.
 */
import type { Locator, Page } from 'playwright-core';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { newId } from '../backend/directQuibs/state';
import { accessibilityViolations } from './accessibility';
import { startApp } from './startApp';
import {
  button,
  eventually,
  holdRequests,
  isInViewport,
  press,
  restingBox,
  scroll,
  see,
  seeHome,
  seeNo,
  swipe,
} from './steps';
import { waitUntilStored } from './storage';

/** Gus's inbox starts empty. He and Dot follow each other; Otto is a stranger to him. */
const setUp = async () => {
  const app = await startApp();
  // The zuns are looked up by username, because the API calls and the conversation ids below need
  // them.
  const zunOf = async (username: string) =>
    (await app.call('gus', 'getUserByUsername', { username })).result.user.zun;
  const [gus, dot, otto] = await Promise.all([zunOf('gus'), zunOf('dot'), zunOf('otto')]);
  await app.call('gus', 'createFollow', { targetZun: dot });
  await app.call('dot', 'createFollow', { targetZun: gus });
  // Without this follow, what Otto sends lands under "Requests" and not in the inbox.
  await app.call('gus', 'deleteFollow', { targetZun: otto });

  // Binding the conversation id here lets the tests write to a chat without having a page open for
  // the sender.
  const chat = (conversationId: string) => ({
    conversationId,
    write: async (username: string, message: string, inReplyToId?: string) => {
      // The sender chooses the message id. Returning it lets a test pin the message or reply to it
      // later.
      const messageId = newId();
      // Messages go to Gus, and those from Gus go to Dot. Gus should therefore write through this
      // helper just in chats that Dot is in.
      const recipientZuns = [username === 'gus' ? dot : gus];
      await app.call(username, 'putDirectQuibV3', {
        conversationId,
        recipientZuns,
        messageId,
        type: 'text',
        message,
        inReplyToId,
      });
      return messageId;
    },
  });
  // The id of a chat between two people is computed from their zuns, without asking the backend.
  const withGus = (zun: number) => chat(buildNonGroupConversationId({ participantZuns: [gus, zun] }));
  // A group has no such computed id. The backend assigns it on creation.
  const createChoir = async () =>
    chat(
      (await app.call('gus', 'putDirectQuibGroupV3', { name: 'Choir', participantZuns: [dot] })).result
        .conversationId,
    );
  const openInbox = async (as: string) => {
    const page = await app.open('/', { as });
    // On a busy machine, the start of two apps may take most of the time that one step has.
    await seeHome(page);
    // The pattern is open at the end, because the tab's name also carries the number of unread
    // chats.
    await press(page, page.getByRole('tab', { name: /^Direct ?Quibs/i }));
    return page;
  };
  return { app, gus, dot, chat, withDot: withGus(dot), withOtto: withGus(otto), createChoir, openInbox };
};

const field = (page: Page) => page.getByRole('textbox', { name: 'Write a message' });
const messages = (page: Page) => page.getByTestId('messages');
const bubble = (page: Page, text: string | RegExp) =>
  page.getByTestId('message-bubble').filter({ hasText: text });
/**
 * This passes at once when no dialog is there. With several, it waits until the last of them has
 * gone.
 */
const noDialog = (page: Page) => page.getByRole('dialog').first().waitFor({ state: 'detached' });
/**
 * A bubble can be in the document and still be scrolled out of sight, so its position is checked,
 * repeatedly, while the list may be moving.
 */
const seeOnScreen = (locator: Locator) =>
  eventually(async () => expect(await isInViewport(locator)).toBe(true));

/**
 * Rows on hidden screens are left out. The name must match exactly, so that a preview that merely
 * contains it doesn't count.
 */
const openChat = async (page: Page, name: string) => {
  const rows = page.getByTestId('conversation-row').filter({ visible: true });
  await press(page, rows.filter({ has: page.getByText(name, { exact: true }) }));
  await messages(page).waitFor();
  return page;
};

const send = async (page: Page, text: string) => {
  await field(page).fill(text);
  await press(page, 'Send');
};

/**
 * A dialog that is still closing would take the press, so it must be gone first. The press lands
 * near the lower left corner: a bubble at x 20, y 300 and 40 high is pressed at 24, 332. The
 * button stays down until the menu shows, which avoids guessing how long a long press lasts.
 */
const hold = async (page: Page, text: string | RegExp) => {
  await noDialog(page);
  const { x, y, height } = await restingBox(bubble(page, text));
  await page.mouse.move(x + 4, y + height - 8);
  await page.mouse.down();
  await button(page, 'Copy').waitFor();
  await page.mouse.up();
};

test('two people write, reply by swipe, react, delete and see each other read', async () => {
  const { app, withDot, openInbox } = await setUp();
  await withDot.write('dot', 'Are you coming?');
  const [gus, dot] = await Promise.all([openInbox('gus'), openInbox('dot')]);
  await openChat(dot, 'gus');
  // Gus has his inbox open but not the chat, so the message counts as delivered and not yet as
  // read.
  await bubble(dot, 'Are you coming?').getByRole('img', { name: 'Delivered' }).waitFor();
  await openChat(gus, 'dot');
  await bubble(dot, 'Are you coming?').getByRole('img', { name: 'Read' }).waitFor();

  // The swipe runs 290 pixels to the left, 15 pixels below the bubble's top edge.
  const { y } = await restingBox(bubble(gus, 'Are you coming?'));
  await swipe(gus, { x: 350, y: y + 15 }, { x: 60, y: y + 15 });
  await button(gus, 'Cancel reply').waitFor();
  await send(gus, 'On my way');
  // Dot wrote the quoted message, so in Dot's view the quote begins with "You".
  await bubble(dot, 'On my way')
    .getByRole('button', { name: /^You.*Are you coming\?/ })
    .waitFor();

  await hold(dot, 'On my way');
  // hold has waited for "Copy", so the menu is open, and the missing "Delete" is due to the
  // message being someone else's.
  expect(await button(dot, 'Delete').count()).toBe(0);
  await press(dot, 'React with 👍');
  await button(gus, 'Reactions: 👍 1').waitFor();
  // Gus has the chat open while the reaction arrives, so his reading time must move past it.
  await eventually(async () => {
    const { conversationId } = withDot;
    const { conversation } = (await app.call('gus', 'getDirectQuibConversation', { conversationId })).result;
    const { unreadReactionMessage, lastReadAt } = conversation.viewerContext!;
    expect(lastReadAt).toBeGreaterThan(unreadReactionMessage!.timestamp);
  });
  // A double click leads to the reactions as well, without holding the bubble.
  await bubble(gus, 'On my way').getByText('On my way').dblclick();
  await press(gus, 'More reactions');
  await gus.getByRole('dialog').getByRole('textbox', { name: 'Search' }).fill('locomotive');
  await press(gus, 'locomotive');
  await noDialog(gus);
  await button(dot, 'Reactions: 👍 🚂 2').waitFor();
  await press(gus, 'Reactions: 👍 🚂 2');
  await see(gus, 'All 2');
  // Gus takes back his own reaction, and Dot's stays. Dot's page must follow from two to one.
  await press(gus, 'Remove');
  await see(gus, 'All 1');
  await button(dot, 'Reactions: 👍 1').waitFor();
  await gus.keyboard.press('Escape');

  // A refused deletion must leave the message in place, so that the same steps work once the rule
  // is lifted.
  await app.setRules([{ operation: 'DELETE /v2/delete-message', status: 400 }]);
  await hold(gus, 'On my way');
  await press(gus, 'Delete');
  await press(gus, 'Yes');
  await see(gus, 'Failed, please try again');
  await app.setRules([]);
  await hold(gus, 'On my way');
  await press(gus, 'Delete');
  await press(gus, 'Yes');
  // The writer and the reader get different words for the same deletion.
  await bubble(gus, 'You deleted this message').waitFor();
  await bubble(dot, 'This message was deleted').waitFor();
  await seeNo(dot, 'On my way');
  expect(await accessibilityViolations(dot)).toEqual([]);
});

test('a text from right to left stays clear of its time, and a long word within the screen', async () => {
  const { app, withDot, openInbox } = await setUp();
  await withDot.write('dot', 'مرحبا');
  // Sixty letters without a space give the line no natural place to break.
  await app.call('dot', 'updateUser', { bio: 'W'.repeat(60) });
  const gus = await openChat(await openInbox('gus'), 'dot');
  const edgesOf = (locator: Locator) =>
    locator.evaluate(element => {
      // A range around the text node measures the words themselves. The element's box could be
      // wider than its text and hide an overlap.
      const words = document.createRange();
      words.selectNodeContents(element.firstChild!);
      const { top, bottom, left, right } = words.getBoundingClientRect();
      // The rectangle's values are getters on its prototype, so they are copied into a plain
      // object that can be passed back to the test.
      return { top, bottom, left, right };
    });
  const words = await edgesOf(bubble(gus, 'مرحبا').getByText('مرحبا'));
  const time = await edgesOf(bubble(gus, 'مرحبا').getByText(/^\d+:\d+/));
  // Four pixels of overlap are tolerated, since the box of a line is taller than its letters: with
  // words ending at 100, the time must start below 96. A time beside the words would start much
  // higher.
  expect(time.top).toBeGreaterThan(words.bottom - 4);

  await press(gus, 'Conversation details');
  const bio = await edgesOf(gus.getByText(/^W+$/).last());
  expect(bio.left).toBeGreaterThan(0);
  expect(bio.right).toBeLessThan(390);
});

test('a long group keeps the reader’s place, and jumps 200 back to a pin or a reply', async () => {
  const { app, createChoir, openInbox } = await setUp();
  const { conversationId, write } = await createChoir();
  const ids = [];
  // Lines are written one after another to keep their order. Gus writes each third one and Dot the
  // rest.
  for (let line = 1; line <= 240; line++) ids.push(await write(line % 3 ? 'dot' : 'gus', `Line ${line}.`));
  await app.call('gus', 'pinDirectQuibMessage', { conversationId, messageId: ids[39]! });
  await write('dot', 'About that', ids[9]);
  await write('gus', 'Last word');
  const page = await openChat(await openInbox('gus'), 'Choir');
  await seeOnScreen(bubble(page, 'Last word'));

  await press(page, page.getByRole('button', { name: /^Pinned message/ }));
  // The bubble must come to rest first. One that just passes by during the scroll would also be in
  // the viewport for a moment.
  await restingBox(bubble(page, 'Line 40.'));
  await seeOnScreen(bubble(page, 'Line 40.'));
  // Sending from far up in the history has to bring the reader back to the end, where the new
  // message is.
  await send(page, 'Back again');
  await seeOnScreen(bubble(page, 'Back again'));
  await press(page, bubble(page, 'About that').getByRole('button'));
  await restingBox(bubble(page, /Line 11\./));
  await seeOnScreen(bubble(page, /Line 11\./));
  await press(page, 'Scroll to the newest message');
  await seeOnScreen(bubble(page, 'Back again'));

  await hold(page, 'Last word');
  await press(page, 'Pin');
  await press(page, 'Continue');
  await button(page, 'Pinned message You Last word').waitFor();
  await press(page, 'Unpin message');
  await page.getByRole('button', { name: /^Pinned message/ }).waitFor({ state: 'detached' });
  await noDialog(page);

  // Up to the oldest loaded message, while the page before it is held back.
  const release = await holdRequests(page, '/v2/direct-quib-conversation-messages');
  const scrollTop = () => messages(page).evaluate(list => list.scrollTop);
  // The list may still be settling and move away from the top again, so scrolling is repeated
  // until it stays at zero.
  await eventually(async () => {
    await scroll(page, -600);
    expect(await scrollTop()).toBe(0);
  });
  // These are the lines now in the document, including numbers that occur in quotes.
  const numbers = (await bubble(page, /Line \d+/).allTextContents()).map(text =>
    Number(/Line (\d+)/.exec(text)?.[1]),
  );
  const anchor = bubble(page, `Line ${Math.min(...numbers.filter(line => line > 40)) + 3}.`);
  const { y } = await restingBox(anchor);
  release();
  // The older page is inserted above the reader, so a larger scroll offset shows that it has
  // arrived.
  await eventually(async () => expect(await scrollTop()).toBeGreaterThan(300));
  // The offset must grow by the height that was added, which leaves the anchor where it was, give
  // or take two pixels.
  expect(Math.abs((await restingBox(anchor)).y - y)).toBeLessThan(2);

  await write('dot', 'While you read');
  // An arriving message counts as read while the chat is open, even if the reader is far from the
  // end.
  await eventually(async () => {
    const { result } = await app.call('gus', 'getDirectQuibConversation', { conversationId });
    expect(result.conversation.viewerContext?.unreadCount).toBe(0);
  });
  // A message added at the end must not pull the list away from what is being read.
  expect(Math.abs((await restingBox(anchor)).y - y)).toBeLessThan(2);
  // Only the pages near the reader were loaded.
  expect(await scrollTop()).toBeLessThan(3000);
  await press(page, 'Scroll to the newest message');
  await seeOnScreen(bubble(page, 'While you read'));
});

test('a jump to a loaded message lands on it, from the end and while an older page comes in', async () => {
  const { app, createChoir, openInbox } = await setUp();
  const { conversationId, write } = await createChoir();
  const ids = [];
  // Once the older ones are measured, the list is shorter than it estimated.
  for (let line = 1; line <= 90; line++)
    ids.push(await write('dot', `Line ${line}. ${'La la '.repeat(line > 80 ? 20 : 0)}`));
  await app.call('gus', 'pinDirectQuibMessage', { conversationId, messageId: ids[74]! });
  await write('dot', 'About that', ids[69]);
  const page = await openChat(await openInbox('gus'), 'Choir');
  await seeOnScreen(bubble(page, 'About that'));
  await press(page, page.getByRole('button', { name: /^Pinned message/ }));
  await seeOnScreen(bubble(page, 'Line 75.'));

  // With the older page held back, the next jump can be made to overlap with its arrival.
  const release = await holdRequests(page, '/v2/direct-quib-conversation-messages');
  const measure = () =>
    messages(page).evaluate(({ scrollTop, scrollHeight }) => ({ scrollTop, scrollHeight }));
  await eventually(async () => {
    await scroll(page, -600);
    expect((await measure()).scrollTop).toBe(0);
  });
  await press(page, 'Scroll to the newest message');
  await seeOnScreen(bubble(page, 'About that'));
  // The height is taken before the jump. Growth of more than 300 pixels later on shows that the
  // older page has been inserted.
  const { scrollHeight } = await measure();
  await press(page, bubble(page, 'About that').getByRole('button'));
  // The page is let in right after the press, while the jump may still be moving, so its target
  // shifts down underway.
  release();
  await eventually(async () => expect((await measure()).scrollHeight).toBeGreaterThan(scrollHeight + 300));
  await restingBox(bubble(page, 'Line 70.'));
  await seeOnScreen(bubble(page, 'Line 70.'));
});

test('a chat opens at its unread messages, and isn’t read from behind another screen', async () => {
  const { app, withDot, openInbox } = await setUp();
  const { conversationId, write } = withDot;
  // Gus wrote these himself, so for him the unread part starts with Dot's first message.
  for (let line = 1; line <= 10; line++) await write('gus', `Old ${line}.`);
  // Twelve messages of three lines are meant to be taller than the screen, so a chat that opened
  // at its end would not show the "New messages" line.
  for (let line = 1; line <= 12; line++) await write('dot', `New ${line}.\nIt takes\nthree lines.`);
  const page = await openChat(await openInbox('gus'), 'dot');
  await restingBox(page.getByText('New messages'));
  await seeOnScreen(page.getByText('New messages'));

  const unreadCount = async () =>
    (await app.call('gus', 'getDirectQuibConversation', { conversationId })).result.conversation.viewerContext
      ?.unreadCount;
  await eventually(async () => expect(await unreadCount()).toBe(0));
  // Dot's profile now covers the chat, which must stop marking messages as read.
  await press(page, 'dot');
  await see(page, /Followers/i);
  await write('dot', 'Still there?');
  // The count on the tab shows that the message has reached this page. Checking the backend before
  // that would prove nothing.
  await page.getByRole('tab', { name: /^Direct ?Quibs.*1/i }).waitFor();
  expect(await unreadCount()).toBe(1);
  await press(page, 'Back');
  // Going back makes the chat visible again, and that reads the message.
  await eventually(async () => expect(await unreadCount()).toBe(0));
});

test('an open chat catches up after a lost connection, and is read', async () => {
  const { app, withDot, openInbox } = await setUp();
  const { conversationId, write } = withDot;
  await write('dot', 'Into the tunnel.');
  const page = await openInbox('gus');
  let isLost = false;
  let lose = () => {};
  // The route applies to sockets opened from now on, hence the reload below. While the connection
  // is lost, new sockets are closed at once.
  await page.routeWebSocket(/stream/, socket => {
    if (isLost) return void socket.close();
    socket.connectToServer();
    // This is set again for each new connection, so lose closes the latest socket.
    lose = () => void socket.close();
  });
  await page.reload();
  await press(page, page.getByRole('tab', { name: /^Direct ?Quibs/i }));
  await openChat(page, 'dot');
  const unreadCount = async () =>
    (await app.call('gus', 'getDirectQuibConversation', { conversationId })).result.conversation.viewerContext
      ?.unreadCount;
  await eventually(async () => expect(await unreadCount()).toBe(0));

  // The flag is set before the socket is closed, or a quick reconnection could still succeed.
  isLost = true;
  lose();
  // No stream is open when this is written, so the page has to fetch the message after it has
  // reconnected.
  await write('dot', 'Still in the tunnel.');
  isLost = false;
  await bubble(page, 'Still in the tunnel').waitFor();
  await eventually(async () => expect(await unreadCount()).toBe(0));
});

test('after a restart without connection, a chat takes messages, and loads once the connection is back', async () => {
  const { app, withDot, openInbox } = await setUp();
  await withDot.write('dot', 'Before the tunnel.');
  const page = await openChat(await openInbox('gus'), 'dot');
  await bubble(page, 'Before the tunnel.').waitFor();
  // The chat must be in storage before the reload, because the list of chats can't be fetched
  // afterwards.
  await waitUntilStored(page, 'Before the tunnel.');

  let isLost = true;
  // API calls are cut off, while the page's own files still load. That makes the reload a restart
  // of the app without its backend.
  const isApi = ({ pathname }: URL) => /^\/(v\d|healthcheck)/.test(pathname);
  // Falling back, not continuing, leaves the request to other handlers that may be registered.
  await page.route(isApi, route => (isLost ? route.abort('internetdisconnected') : route.fallback()));
  await page.routeWebSocket(/stream/, socket =>
    isLost ? void socket.close() : void socket.connectToServer(),
  );
  await page.reload();
  await press(page, page.getByRole('tab', { name: /^Direct ?Quibs/i }));
  await press(page, page.getByTestId('conversation-row').filter({ visible: true }));
  await field(page).fill('In the tunnel.');
  await press(page, 'Send');
  // The message appears in the chat although it can't be sent yet.
  await bubble(page, 'In the tunnel.').waitFor();
  await field(page).fill('Half a thought');
  // "Retry" shows that loading has failed. The connection returns after that, and the test leaves
  // the button alone: messages must load by themselves.
  await button(page, 'Retry').waitFor();

  isLost = false;
  await bubble(page, 'Before the tunnel.').waitFor();
  await bubble(page, 'In the tunnel.').getByRole('img', { name: 'Delivered' }).waitFor();
  // Neither the loaded messages nor the late delivery may clear what is being typed.
  expect(await field(page).inputValue()).toBe('Half a thought');
  const { messages } = (await app.call('dot', 'getDirectQuibConversationMessages', { ...withDot, limit: 15 }))
    .result;
  // The newest comes first. The exact list also shows that the waiting message was sent once and
  // not repeated.
  expect(messages.map(({ message }) => message)).toEqual(['In the tunnel.', 'Before the tunnel.']);
});

test('a message that is sent after the others failed to load stays in sight, with the others', async () => {
  const { app, withDot, openInbox } = await setUp();
  await withDot.write('dot', 'Before the outage.');
  await app.setRules([{ operation: 'GET /v2/direct-quib-conversation-messages', status: 500 }]);
  const page = await openInbox('gus');
  await press(page, page.getByTestId('conversation-row').filter({ visible: true }));
  await button(page, 'Retry').waitFor();
  // The rule is lifted without pressing "Retry", so it is the sending that must lead to the older
  // messages being loaded as well.
  await app.setRules([]);
  await send(page, 'After the outage.');
  await bubble(page, 'Before the outage.').waitFor();
  await bubble(page, 'After the outage.').waitFor();
});

test('a message that is sent before the others have loaded stays in sight, and below them', async () => {
  const { app, withDot } = await setUp();
  await withDot.write('dot', 'Are you coming?');
  const page = await app.open('/', { as: 'gus' });
  // The hold is in place before the tab is pressed, so opening the inbox can't load the messages
  // ahead of time.
  const release = await holdRequests(page, '/v2/direct-quib-conversation-messages');
  await press(page, page.getByRole('tab', { name: /^Direct ?Quibs/i }));
  await press(page, page.getByTestId('conversation-row').filter({ visible: true }));
  await send(page, 'On my way');
  // Delivery is awaited while the history is still held back, so the new message is in the list
  // first.
  await bubble(page, 'On my way').getByRole('img', { name: 'Delivered' }).waitFor();
  release();
  const { y } = await restingBox(bubble(page, 'Are you coming?'));
  // A larger y is lower on the screen. The older message has to be inserted above the new one,
  // although it came later.
  expect((await restingBox(bubble(page, 'On my way'))).y).toBeGreaterThan(y);
});

test('an open group tells a member who is promoted, and one who is removed', async () => {
  const { app, createChoir, openInbox, dot } = await setUp();
  const { conversationId } = await createChoir();
  const page = await openChat(await openInbox('dot'), 'Choir');
  await see(page, '2 members');
  // The member count is already showing, so the missing button isn't just late: Dot may not add
  // members yet.
  expect(await button(page, 'Add members').count()).toBe(0);
  // Gus makes the changes through the API, so Dot's open page has to learn of them without a
  // reload.
  const change = (action: 'promote' | 'remove') =>
    app.call('gus', 'postDirectQuibGroupMembershipV3', { conversationId, action, targetZun: dot });
  await change('promote');
  await button(page, 'Add members').waitFor();
  await press(page, 'Conversation details');
  await button(page, 'Edit').waitFor();
  await change('remove');
  // The removal arrives while the details are open. It must take the "Edit" button away there and
  // the chat behind them too.
  await see(page, 'You’re no longer in this group.');
  expect(await button(page, 'Edit').count()).toBe(0);
  await page.goBack();
  await see(page, 'No conversation found.');
});

test('one group invitation is declined and one accepted; odd messages cost one bubble each', async () => {
  const { app, gus, chat, openInbox } = await setUp();
  // Otto is a stranger to Gus, so his groups arrive under "Requests".
  const invite = async (name: string) =>
    (await app.call('otto', 'putDirectQuibGroupV3', { name, participantZuns: [gus] })).result.conversationId;
  await invite('Darts');
  const { write } = chat(await invite('Chess'));
  for (const text of ['Unknown', 'Bad card', 'Bad row', 'Fine']) await write('otto', text);
  // The faults are keyed by message text: a type the app doesn't know, a link card without its
  // fields, and values of the wrong kind where lists belong.
  const faults: Record<string, object> = {
    Unknown: { type: 'poll' },
    'Bad card': { metadata: { urls: [{}] } },
    'Bad row': { metadata: { quibs: [null], medias: 7 }, mentions: 3, reactions: null },
  };

  const page = await openInbox('gus');
  // The pattern covers both addresses that messages are fetched from. The faults are put into the
  // responses on their way to the page, so the backend's own data stays intact.
  await page.route(/direct-quib-conversation(-recent)?-messages/, async route => {
    const json = await (await route.fetch()).json();
    // "Fine" has no entry in faults, and assigning undefined changes nothing, so it stays a normal
    // message.
    for (const message of json.result?.messages ?? []) Object.assign(message, faults[message.message]);
    await route.fulfill({ json });
  });
  await press(page, page.getByRole('button', { name: /Requests/ }).first());
  await openChat(page, 'Darts');
  await see(page, 'Join the conversation');
  // An invitation can't be answered with a message before it is accepted.
  expect(await field(page).count()).toBe(0);
  await press(page, 'Delete');
  // The screen and the dialog both have a button named "Delete", so the search is limited to the
  // dialog.
  await press(page, page.getByRole('dialog').getByRole('button', { name: 'Delete' }));
  await messages(page).waitFor({ state: 'detached' });
  await noDialog(page);
  await seeNo(page, 'Darts');

  await openChat(page, 'Chess');
  // A sound message next to the odd ones must still be shown, which rules out an error that takes
  // down the whole list.
  await bubble(page, 'Fine').waitFor();
  await bubble(page, 'Bad card').waitFor();
  await see(page, /not supported/i);
  await press(page, 'Accept');
  await send(page, 'White, please');
  await bubble(page, 'White, please').getByRole('img', { name: 'Delivered' }).waitFor();
  // Handlers may still be working on a response when the page closes. Their errors would otherwise
  // fail a test that has passed.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

test('a request is accepted, and its messages’ lifetime changed', async () => {
  const { app, withOtto, openInbox } = await setUp();
  await withOtto.write('otto', 'Hello, stranger');
  const page = await openInbox('gus');
  await press(page, page.getByRole('button', { name: /Requests/ }).first());
  await openChat(page, 'otto');
  await see(page, 'Accept or reply to this request to move it to your inbox.');
  // A press would scroll to the buttons by itself.
  const [accept, list] = [await restingBox(button(page, 'Accept')), await restingBox(messages(page))];
  expect(accept.y + accept.height).toBeLessThan(list.y + list.height);
  await app.setRules([{ operation: 'POST /v2/direct-quib-conversation-categorization', status: 400 }]);
  await press(page, 'Accept');
  // After a refused request, the buttons must remain, because "Accept" is pressed again below.
  await see(page, 'Failed, please try again');
  await app.setRules([]);
  await press(page, 'Report');
  await page.getByRole('dialog').waitFor();
  // Escape leaves the report unsent, and the request is still there to be accepted.
  await page.keyboard.press('Escape');
  await noDialog(page);
  await press(page, 'Accept');
  await seeNo(page, 'Accept or reply');

  await press(page, 'Auto-delete after 30d');
  await press(page, '1 year');
  // A longer lifetime deletes nothing sooner, so it applies without a question. The year is
  // announced as 365 days.
  await see(page, 'You set messages to auto-delete in 365 days');
  await noDialog(page);
  await press(page, 'Auto-delete after 1y');
  await press(page, '1 day');
  // A shorter lifetime would delete messages that exist now, so it takes effect after a
  // confirmation.
  await see(page, 'Changing the message auto-delete to 1 day will delete messages older than 1 day.');
  await press(page, 'Confirm');
  await button(page, 'Auto-delete after 1d').waitFor();
});
