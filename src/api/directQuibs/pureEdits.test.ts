/*
 * Tests the cache edits that take plain data and return new data, so they need no query client and
 * no network. Small lists go through one edit or a chain of them, and the results are mostly
 * reduced to ids, which makes the order readable at a glance. The cases cover paging cursors,
 * inbox order, arriving messages, reactions, record updates and group members.
 */
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { makeConversation, makeMessage } from '@/testing/makeDirectQuib';
import { applyUpdates } from './conversationUpdates';
import { addToInbox, dropUser, type InboxPages, moveBehindPinned, moveToTop } from './inboxPages';
import { changeMembers } from './members';
import { newerCursor, olderCursor } from './messageCursor';
import {
  addMessage,
  type MessagePages,
  type Messages,
  messagesOf,
  preferAdded,
  putMessage,
  setReaction,
} from './messagePages';
import { buildSystemLine, getRecipientZuns } from './optimisticMessage';

const encode = (cursor: unknown) => Buffer.from(JSON.stringify(cursor)).toString('base64');
/**
 * Derived cursors come without `=` padding, so the expected ones are stripped of it.
 */
const unpadded = (cursor: unknown) => encode(cursor).replaceAll('=', '');

// A derived cursor keeps `limit` and `page` and one of the two sides, and drops fields such as
// `extra`. The strings are compared in encoded form, so the order of the fields counts too. `é€`
// takes several bytes per character and fails if the decoding isn't UTF-8. A `before` of 0 gives
// no older cursor, while a null `limit` is passed on.
test.each([
  [
    encode({ after: 'n', extra: 1, before: 'é€', page: 2, limit: 15 }),
    unpadded({ limit: 15, page: 2, before: 'é€' }),
    unpadded({ limit: 15, page: 2, after: 'n' }),
  ],
  [unpadded({ limit: null, before: 0, after: 71 }), undefined, unpadded({ limit: null, after: 71 })],
  [encode(null), undefined, undefined],
  ['not base64!', undefined, undefined],
  [undefined, undefined, undefined],
])('the cursors beside %s', (cursor, older, newer) => {
  expect([olderCursor({ next: { cursor } }), newerCursor({ next: { cursor } })]).toEqual([older, newer]);
});

describe('inbox pages', () => {
  // Ids that start with p are pinned, and only `a` has user 7 as its counterparty.
  const inbox: InboxPages = {
    pages: [['p1', 'p2', 'a', 'b'], ['c']].map(ids => ({
      result: {
        conversations: ids.map(id =>
          makeConversation(id, {
            viewerContext: { pinned: id[0] === 'p', counterParty: id === 'a' ? { zun: 7 } : undefined },
          }),
        ),
      },
      next: { cursor: 'more' },
    })),
    pageParams: [undefined, 'more'],
  };

  // The bar separates the pages. Adding or pinning `c` takes it off the second page, which stays
  // as an empty page instead of vanishing.
  test.each([
    ['add', addToInbox(inbox, makeConversation('c')), 'p1 p2 c a b | '],
    ['pin', moveToTop(inbox, 'c'), 'c p1 p2 a b | '],
    ['unpin', moveBehindPinned(inbox, 'p1'), 'p2 p1 a b | c'],
    ['drop a user', dropUser(inbox, 7), 'p1 p2 b | c'],
  ])('%s', (_, { pages }, order) => {
    expect(
      pages
        .map(page => page.result.conversations.map(({ conversationId }) => conversationId).join(' '))
        .join(' | '),
    ).toBe(order);
    // Further paging starts from the last page's cursor, so it has to survive even on a page that
    // was emptied.
    expect(pages.map(page => page.next?.cursor)).toEqual(['more', 'more']);
  });
});

describe('adding a message', () => {
  // Its generated id is replaced with `local` below, so that the expected order can name it.
  const line = buildSystemLine({
    conversationId: '1-2',
    type: 'message_ttl_change',
    message: '7',
    senderContext: { zun: 2 },
  });
  // The cursor decides whether the first page holds the newest messages: with an `after` there are
  // newer ones that aren't loaded.
  const listWith = (cursor: object): MessagePages => ({
    pages: [
      {
        result: { messages: [makeMessage('b', { serverTimestamp: 2 }), { ...line, messageId: 'local' }] },
        next: { cursor: encode(cursor) },
      },
      { result: { messages: [makeMessage('a')] } },
    ],
    pageParams: [undefined, 'older'],
  });

  // An arriving system line takes the place of the local one if type and text agree. `c` with text
  // 7 does so, although its timestamp of 1 is below the 2 of `b`. With text 1 it is another line,
  // so it goes first and `local` stays.
  test.each([
    ['a new one goes first', {}, makeMessage('c'), 'c b local a'],
    ['but not into an older stretch', { after: 'b' }, makeMessage('c'), 'b local a'],
    ['a known one stays in place', {}, makeMessage('a'), 'b local a'],
    [
      'a system line replaces its stand-in',
      {},
      makeMessage('c', { type: line.type, message: '7', serverTimestamp: 1 }),
      'b c a',
    ],
    ['but not another line', {}, makeMessage('c', { type: line.type, message: '1' }), 'c b local a'],
  ])('%s', (_, cursor, message, order) => {
    expect(
      messagesOf(addMessage(listWith(cursor), message, preferAdded))
        .map(({ messageId }) => messageId)
        .join(' '),
    ).toBe(order);
  });
});

test('messages that cross stand in the backend’s order, whatever this device’s clock says', () => {
  const arrived = (messageId: string, serverTimestamp: number) => makeMessage(messageId, { serverTimestamp });
  // The timestamp of 99 plays a device clock far ahead of the backend, whose times here run from 1
  // to 4.
  const own = (messageId: string, isOptimistic: boolean) =>
    makeMessage(messageId, { serverTimestamp: 99, viewerContext: { isOptimistic } });
  const add = (messages: Messages, message: DirectQuibMessage) => putMessage(messages, message, preferAdded);
  // Adds the steps one after another to a list that holds only `old`. The newest message comes
  // first.
  const orderAfter = (...steps: DirectQuibMessage[]) =>
    steps.reduce(add, [arrived('old', 1)]).map(({ messageId }) => messageId);

  const unsent = [own('a', true), own('b', true)];
  expect(orderAfter(...unsent, arrived('theirs', 2))).toEqual(['b', 'a', 'theirs', 'old']);
  // `a` is confirmed at 2, `theirs` at 3 goes above it but stays below the unsent `b`, and `b`
  // keeps its place when it is confirmed at 4.
  expect(orderAfter(...unsent, arrived('a', 2), arrived('theirs', 3), arrived('b', 4))).toEqual([
    'b',
    'theirs',
    'a',
    'old',
  ]);
  // The response to the sending overtook the message that the backend received before.
  const overtaken = [own('a', true), own('a', false), arrived('theirs', 2)];
  // The response has confirmed `a` but left it the device's 99, so `theirs` must go above it
  // despite its lower 2.
  expect(orderAfter(...overtaken)).toEqual(['theirs', 'a', 'old']);
  // Once `a` arrives with the backend's 3, it moves above `theirs` at 2.
  expect(orderAfter(...overtaken, arrived('a', 3))).toEqual(['a', 'theirs', 'old']);
});

test('a reaction counts once however often it is given, and leaves with its last giver', () => {
  const message = makeMessage('a', { reactions: [{ reaction: '👍', count: 1 }] });
  // The count of 1 is someone else's. The viewer's first 👍 makes it 2 and the repeated one changes
  // nothing.
  const reacted = ['👍', '😂', '👍'].reduce((last, emoji) => setReaction(last, emoji, true), message);
  expect(reacted.reactions).toEqual([
    { reaction: '👍', count: 2 },
    { reaction: '😂', count: 1 },
  ]);
  // Taking them back lowers 👍 to 1 and removes 😂, which would be at 0. The second removal of 👍
  // must not touch the other person's.
  expect(
    ['👍', '😂', '👍'].reduce((last, emoji) => setReaction(last, emoji, false), reacted).reactions,
  ).toEqual(message.reactions);
});

test('updates merge the viewer context, and replace lists and the last message', () => {
  const lastMessage = makeMessage('old', { metadata: { medias: [{}] } });
  const cached = makeConversation('1-2', { name: 'Kept', lastMessage, adminZuns: [1, 2] });
  const updates = {
    conversationId: '1-2',
    name: undefined,
    lastMessage: makeMessage('new'),
    adminZuns: [3],
    viewerContext: { muted: true },
  };
  // `name` is set again after the spread because an undefined update means no change. `category`
  // comes from the cached record, which shows that the viewer context is merged and not replaced.
  expect(applyUpdates(cached, updates)).toEqual({
    ...cached,
    ...updates,
    name: 'Kept',
    viewerContext: { category: 'default', muted: true },
  });
});

describe('group members', () => {
  // User 3 is removed but still among the participants, whereas 4 is removed and no longer listed
  // there.
  const group = makeConversation('g', {
    participants: [{ zun: 1 }, { zun: 2 }, { zun: 3 }],
    adminZuns: [1, 2],
    removedZuns: [3, 4],
  });
  const addable = (zun: number) => ({ zun, viewerContext: { canAddToGroupDirectly: true } });

  // Adding takes in only 4: 3 is still a participant and 5 lacks the permission. Removing leaves
  // the participants alone and moves 3 to the end of `removedZuns` without doubling it. Promoting
  // 1, already an admin, likewise gives [2, 1]. Changes of admins announce nobody.
  test.each([
    [
      'add',
      [addable(3), addable(4), { zun: 5 }],
      { participants: [...group.participants, addable(4)], removedZuns: [3] },
      [4],
    ],
    ['remove', [{ zun: 3 }, { zun: 2 }], { removedZuns: [4, 3, 2] }, [3, 2]],
    ['promote', [{ zun: 1 }], { adminZuns: [2, 1] }, []],
    ['demote', [{ zun: 1 }], { adminZuns: [2] }, []],
  ] as const)('%s', (action, targets, lists, announcedZuns) => {
    // Copied because `as const` makes the targets readonly.
    const change = changeMembers(group, [...targets], action);
    expect([change.lists, change.announced.map(({ zun }) => zun)]).toEqual([lists, announcedZuns]);
  });

  test('those who left get no messages', () => expect(getRecipientZuns(group, 1)).toEqual([2]));
});
