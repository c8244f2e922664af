/*
 * Runs conversations end to end through a real backend and its HTTP calls, then checks paging
 * directly on `messagePage`. `setUp` starts the backend and signs in three seeded people, whose
 * follows decide whether a message or an invitation counts as a request. Steps within a test build
 * on one another, so their order matters.
 */
import { eventually } from '@/testing/eventually';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';
import { messagePage } from './messagePage';
import { newId } from './state';

let backend: Awaited<ReturnType<typeof startBackend>>;
// The paging cases start no backend, so there may be nothing to close when they run alone.
afterEach(() => backend?.close());

const signIn = async (username: string) => {
  const { call } = await signedIn(backend.url, keyOf(username));
  const { zun } = (await call('getUserByUsername', { username })).result.user;
  // `to` matters for the first message of a pair, when there is no conversation yet; later sends
  // leave it at 0. Passing a `messageId` again imitates a client that retries.
  const send = (conversationId: string, message: string, { messageId = newId(), to = 0 } = {}) =>
    call('putDirectQuibV3', { conversationId, recipientZuns: [to], messageId, type: 'text', message });
  const messages = (conversationId: string) => call('getDirectQuibConversationMessages', { conversationId });
  const texts = async (id: string) => (await messages(id)).result.messages.map(({ message }) => message);
  const inboxEntry = async (id: string, category: 'default' | 'request' = 'default') =>
    (await call('getDirectQuibInbox', { category })).result.conversations.find(
      ({ conversationId }) => conversationId === id,
    );
  return { call, zun, send, messages, texts, inboxEntry };
};

/** Three people; the second follows the first, the third doesn't. */
const setUp = async (replyTakes?: number) => {
  backend = await startBackend({ replyTakes });
  const [host, friend, stranger] = await Promise.all([signIn('dot'), signIn('gus'), signIn('otto')]);
  // Both follows are set outright, so that the tests don't depend on what the seeds contain.
  await friend.call('createFollow', { targetZun: host.zun });
  await stranger.call('deleteFollow', { targetZun: host.zun });
  // The id follows from the two zuns alone, so it is known before the conversation exists.
  const pair = buildNonGroupConversationId({ participantZuns: [host.zun, stranger.zun] });
  return { host, friend, stranger, pair };
};

test('a first message is stored once, waits in requests, and is private to the pair', async () => {
  const { host, friend, stranger, pair } = await setUp();
  const conversationId = pair;
  expect((await host.call('getDirectQuibConversation', { conversationId })).status).toBe(404);
  expect((await host.messages(pair)).status).toBe(403);
  // The id belongs to host and stranger, so it doesn't fit a message from friend to stranger.
  expect((await friend.send(pair, 'Forged', { to: stranger.zun })).status).toBe(400);

  const first = { messageId: newId(), to: stranger.zun };
  await host.send(pair, 'Hello @otto', first);
  // The retry succeeds like the first attempt, and the next check shows that no second copy was
  // stored.
  expect((await host.send(pair, 'Hello @otto', first)).status).toBe(200);
  expect(await stranger.texts(pair)).toEqual(['Hello @otto']);
  expect((await stranger.inboxEntry(pair, 'request'))?.viewerContext).toMatchObject({
    unreadCount: 1,
    unreadMentionsCount: 1,
  });
  expect((await friend.messages(pair)).status).toBe(403);
  // The conversation exists by now, so an outsider is refused with 403 instead of the 400 above.
  expect((await friend.send(pair, 'Me too')).status).toBe(403);

  await stranger.send(pair, 'Hi');
  // Answering has moved the conversation from the stranger's requests to the default inbox, and
  // has marked it as read.
  expect((await stranger.inboxEntry(pair))?.viewerContext?.unreadCount).toBe(0);
  expect((await host.call('getUnseen')).result.inboxCount).toBe(1);
  await host.call('postDirectQuibReadV3', { conversationId });
  expect((await host.call('getUnseen')).result.inboxCount).toBe(0);

  const deletion = { conversationId, messageId: first.messageId };
  expect((await stranger.call('deleteDirectQuibMessage', deletion)).status).toBe(403);
  await host.call('deleteDirectQuibMessage', deletion);
  // Texts come newest first. A deleted message keeps its place and shows a notice in place of its
  // text.
  expect(await stranger.texts(pair)).toEqual(['Hi', 'This message was deleted']);

  await stranger.call('limitVisibility', { targetZun: host.zun, block: true });
  expect((await host.send(pair, 'Still there?')).status).toBe(403);
  // A block stops new messages and also hides the conversation from the person who blocked.
  expect(await stranger.inboxEntry(pair)).toBeUndefined();
});

test('a group adds followers, invites others, and checks rights and links', async () => {
  const { host, friend, stranger } = await setUp();
  const group = { name: 'Choir', participantZuns: [friend.zun, stranger.zun] };
  const { conversationId } = (await host.call('putDirectQuibGroupV3', group)).result;
  const change = async (
    by: typeof host,
    action: 'add' | 'remove' | 'promote',
    targetZun: number,
    inviteCode?: string,
  ) =>
    (await by.call('postDirectQuibGroupMembershipV3', { conversationId, action, targetZun, inviteCode }))
      .status;
  const newLink = async (criteria = {}) =>
    (await host.call('putDirectQuibGroupInviteV3', { conversationId, criteria })).result.inviteCode;

  // Host and friend. The friend follows the host and is added at once, while the stranger is only
  // invited and isn't counted.
  expect((await friend.inboxEntry(conversationId))?.activeParticipantsCount).toBe(2);
  expect((await stranger.inboxEntry(conversationId, 'request'))?.viewerContext?.inviter?.zun).toBe(host.zun);
  expect((await stranger.send(conversationId, 'Not in yet')).status).toBe(403);
  await stranger.call('postDirectQuibAcceptGroupInviteV3', { conversationId });
  expect((await stranger.send(conversationId, 'In')).status).toBe(200);

  expect(await change(friend, 'promote', friend.zun)).toBe(403);
  expect(await change(friend, 'remove', stranger.zun)).toBe(403);
  // Removing oneself is leaving, which needs no admin rights.
  expect(await change(stranger, 'remove', stranger.zun)).toBe(200);
  expect((await stranger.messages(conversationId)).status).toBe(403);

  // The link that asks for a follow looks at whom the host follows, so this makes the stranger
  // fail it.
  await host.call('deleteFollow', { targetZun: stranger.zun });
  const resetCode = await newLink();
  // The new link is created before the call is sent, so from here on `resetCode` is expired. This
  // 403 comes from the criteria, not from the code.
  expect(await change(stranger, 'add', stranger.zun, await newLink({ followers: 'follows' }))).toBe(403);
  const openCode = await newLink();
  expect(await change(stranger, 'add', stranger.zun, resetCode)).toBe(403);
  expect(await change(stranger, 'add', stranger.zun, openCode)).toBe(200);
  // Joining again clears the earlier removal: the stranger counts as active and is no longer
  // listed as removed.
  expect(await host.inboxEntry(conversationId)).toMatchObject({
    activeParticipantsCount: 3,
    removedZuns: [],
  });
});

test('a seeded person answers when replies are switched on', async () => {
  // A value for `replyTakes`, even 0, switches the replies on; the other tests leave it undefined.
  const { host, stranger, pair } = await setUp(0);
  await host.send(pair, 'Anybody home?', { to: stranger.zun });
  await eventually(async () =>
    expect((await host.inboxEntry(pair))?.lastMessage?.senderZun).toBe(stranger.zun),
  );
});

// Seven messages, 'a' the oldest, in pages of three that list the newest first. Before 'e' come b,
// c and d, shown as 'dcb'; the cursors then lead before 'b' and after 'd'. At either end the
// cursor for that direction is missing, and an id that no longer exists gives an empty page
// without any cursor.
test.each([
  ['the newest', {}, 'gfe', { before: 'e' }],
  ['older', { before: 'e' }, 'dcb', { before: 'b', after: 'd' }],
  ['the oldest', { before: 'b' }, 'a', { after: 'a' }],
  ['newer', { after: 'd' }, 'gfe', { before: 'e' }],
  ['surrounding', { messageId: 'c' }, 'dcb', { before: 'b', after: 'd' }],
  ['expired', { before: 'gone' }, '', undefined],
])(
  'a page of %s messages',
  (_, position: { messageId?: string; before?: string; after?: string }, ids, expected) => {
    const { page, next } = messagePage(
      [...'abcdefg'].map(id => ({ id })),
      { limit: 3, messageId: position.messageId, cursor: btoa(JSON.stringify(position)).replaceAll('=', '') },
    );
    expect(page.map(({ id }) => id).join('')).toBe(ids);
    expect(next && JSON.parse(atob(next.cursor))).toEqual(expected && { limit: 3, page: 1, ...expected });
  },
);
