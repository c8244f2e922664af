/*
 * Checks the rules behind the conversation screen as plain functions, without rendering. Most are
 * tables whose rows sit on either side of a limit, so a changed limit shows up as one failing row.
 * Some tests compare objects by identity, because unchanged messages and rows must stay the same
 * objects.
 */
import { VellomireApiError } from '@/api/client/apiErrors';
import { adoptChanges } from '@/api/directQuibs/messageChanges';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { reactorList } from '@/components/directQuibs/reactions/reactorList';
import { webOrigin } from '@/settings';
import { makeConversation, makeMessage } from '@/testing/makeDirectQuib';
import { conversationView } from './conversationRules';
import { buildRows, dayLabel, nothingDrawn, v3DirectQuibsAreInSameGroup } from './list/messageRows';
import { followsAfterScroll } from './list/scrollPosition';
import { bubbleContent } from './message/bubbleContent';
import { messageRights, overlayTop } from './message/overlayRules';
import { screenOfTarget } from './message/screenOfTarget';
import { systemLine } from './message/systemLine';
import { mergeMessages, unreadMarker } from './messageList';

type Fields = Partial<DirectQuibMessage>;

const viewerZun = 1;
/**
 * Months count from 0, so this is June 10, in local time. Noon leaves twelve hours on both sides,
 * so an hour's clock change can't push a whole-day offset into another date.
 */
const noon = new Date(2024, 5, 10, 12).getTime();
const day = 86_400_000;
/**
 * The fields come last and can override the timestamp too.
 */
const at = (id: string, offset: number, fields?: Fields) =>
  makeMessage(id, { serverTimestamp: noon + offset, ...fields });

const failedWith = (status?: number) =>
  new VellomireApiError({ endpointName: 'getDirectQuibConversation', status });

// With a cached record, 500 and being offline keep the chat open, while 403 closes it. A 404 is
// expected for a conversation still being created. The last row has an error as well, but a fetch
// under way wins over it.
test.each([
  [{ isCached: true, error: failedWith(500) }, 'chat'],
  [{ isCached: true, error: new Error('Offline') }, 'chat'],
  [{ isCached: true, error: failedWith(403) }, 'notFound'],
  [{ create: true, error: failedWith(404) }, 'chat'],
  [{ error: failedWith(undefined) }, 'retry'],
  [{ error: failedWith(500), isFetching: true }, 'loading'],
])('the screen with %j shows %s', (state, view) => {
  expect(conversationView({ create: false, isCached: false, isFetching: false, ...state })).toBe(view);
});

// "new" and "earlier" have time 2, before the loaded "echoed" at 3, yet they come first in the
// newest-first result. "old" was loaded twice and appears once.
test('queued messages show once, in their own conversation and last, even if the device’s clock is slow', () => {
  const loaded = [at('echoed', 3), at('old', 1), at('old', 1)];
  const pending = [
    at('new', 2),
    at('echoed', 2),
    at('earlier', 2),
    at('elsewhere', 5, { conversationId: '1-3' }),
  ];
  const merged = mergeMessages(loaded, pending, '1-2');
  expect(merged.map(({ messageId }) => messageId)).toEqual(['new', 'earlier', 'echoed', 'old']);
  // Of the two copies of "echoed", the loaded one is kept, not the queued one.
  expect(merged[2]).toBe(loaded[0]);
});

// Newest first: "r" is the last message read, "v" one of the viewer's.
test.each([
  ['..r.', '2'],
  ['.r..', undefined],
  ['..r', undefined],
  ['.vr.', undefined],
  ['..rv', '2'],
  ['r..r.', undefined],
])('the unread marker of %s is %s', (pattern, marker) => {
  // A message's id is its place in the pattern, so marker '2' in "..r." is the last read message,
  // with two newer ones from the other side. In ".vr." it stands at 2 as well, but one of the
  // newer two is the viewer's own, and there is no marker.
  const messages = [...pattern].map((kind, index) =>
    makeMessage(`${index}`, {
      senderZun: kind === 'v' ? viewerZun : 2,
      viewerContext: { isLastReadMessage: kind === 'r' },
    }),
  );
  expect(unreadMarker(messages, viewerZun)).toBe(marker);
});

// The limit is exclusive: 179,999 ms still groups, 180,000 doesn't. The midnight row is 23:59 and
// 00:01, just two minutes apart but on different days. The extra fields go to the first message
// only, which makes the pair differ.
test.each<[string, number, number, Fields, boolean]>([
  ['just under three minutes apart', 0, 179_999, {}, true],
  ['three minutes apart', 0, 180_000, {}, false],
  ['out of order', 1, 0, {}, false],
  ['around midnight', day / 2 - 60_000, day / 2 + 60_000, {}, false],
  ['of two senders', 0, 1, { senderZun: 3 }, false],
  ['of two types', 0, 1, { type: 'rich_announcement' }, false],
])('grouping of messages %s', (_, first, second, fields, isGrouped) => {
  expect(v3DirectQuibsAreInSameGroup(at('a', first, fields), at('b', second))).toBe(isGrouped);
});

test('an arrival changes only its neighbour’s row, and an older page none', () => {
  const [d, c, b, a] = [at('d', 4), at('c', 3), at('b', 2), at('a', 1)];
  // Passed to every call below, so that a row can be compared by identity with the one drawn
  // before.
  const drawn = nothingDrawn();
  const rowsOf = (...messages: DirectQuibMessage[]) =>
    buildRows({ drawn, messages, hasOlderMessages: true, viewerZun });
  const before = rowsOf(d, c, b);
  // Rows run oldest first, and with older messages still to come the oldest loaded one has no row.
  // So d, c, b gave rows for c and d; adding a gives a new one for b and keeps the other two.
  expect(rowsOf(d, c, b, a).map(row => before.includes(row))).toEqual([false, true, true]);
  // A moved read flag alone must not redraw the row of d, whereas a deletion or a reaction, tested
  // further down, has to reach it.
  const marked = { ...d, viewerContext: { ...d.viewerContext, isLastReadMessage: true } };
  expect(rowsOf(marked, c, b)[1]).toBe(before[1]);
  expect(rowsOf(at('e', 5), d, c, b).map(row => before.includes(row))).toEqual([true, false, false]);
  for (const change of [{ isDeleted: true }, { viewerContext: { ...d.viewerContext, reactions: ['👍'] } }])
    expect(rowsOf({ ...d, ...change }, c, b)[1]?.message).toMatchObject(change);
});

// The weekday is used up to six days back. Seven days back has the same weekday as today, and gets
// the year instead. A day ahead has no word of its own.
test.each([
  [0, 'Today'],
  [1, 'Yesterday'],
  [6, 'Tue, Jun 4'],
  [7, 'Jun 3, 2024'],
  [-1, 'Tue, Jun 11'],
])('%i days ago is labelled %s', (days, label) => expect(dayLabel(noon - days * day, noon)).toBe(label));

// The list starts exactly at its end: 400 + 600 = 1000. Growth to 1200 leaves it 200 short, but
// the offset hasn't moved, so it follows. With 900 the end is at 300: an offset of 300 is a
// correction, 290 is the reader scrolling. Even 4 up, at 396, stops it.
test.each([
  ['content grows under it', { offset: 400, contentHeight: 1200 }, true],
  ['the reader scrolls up while content shrinks', { offset: 290, contentHeight: 900 }, false],
  ['estimates above it are corrected', { offset: 300, contentHeight: 900 }, true],
  ['the keyboard opens', { offset: 400, viewportHeight: 300 }, true],
  ['the reader starts to scroll up', { offset: 396 }, false],
])('whether a list stays at its end when %s', (_, changes, follows) => {
  const atEnd = { offset: 400, contentHeight: 1000, viewportHeight: 600 };
  expect(followsAfterScroll(true, atEnd, { ...atEnd, ...changes })).toBe(follows);
});

const ada = { zun: 2, username: 'ada' };

// The sender is ada unless a row says otherwise. An addition whose target is the sender reads as
// joining by link. A target without a username is shown by number, as "!1". A missing target gives
// an empty line, but an unknown type gives undefined, meaning no system line.
test.each<[Fields, string | undefined]>([
  [{ type: 'pin_message', senderZun: viewerZun }, 'You pinned a message'],
  [{ type: 'group_membership_addition', actionTargetUserContext: ada }, 'ada joined via a link'],
  [{ type: 'group_membership_removal', actionTargetUserContext: { zun: viewerZun } }, 'ada removed !1'],
  [{ type: 'group_membership_addition' }, ''],
  [{ type: 'message_ttl_change', message: '1' }, 'ada set messages to auto-delete in 1 day'],
  [{ type: 'poll' }, undefined],
])('the system line of %j', (fields, words) => {
  const runs = systemLine(makeMessage('a', { senderContext: ada, ...fields }), viewerZun);
  expect(runs?.map(({ text }) => text).join('')).toBe(words);
});

const photo = 'https://pictures.example/a.jpg';
const medias = [{ staticRaster: photo }];
const quibs = [{ hash: '0x1234567890', author: ada } as QuibRecord];
/**
 * Holds only the first ten characters of the hash above, so a link is matched to its record by
 * prefix.
 */
const quibUrl = `${webOrigin}/ada/0x12345678`;

// A link that is shown as an embed disappears from the text, but a quib link on its own stays as
// text. With both kinds in the metadata, the link in the message decides which is embedded. A
// deleted message embeds nothing, and records with missing fields must not throw. `toMatchObject`
// checks just the properties listed.
test.each<[Fields, object]>([
  [
    { message: `${photo} `, metadata: { medias } },
    { isMediaOnly: true, embed: 'image' },
  ],
  [
    { message: `${photo} Look`, metadata: { medias, quibs } },
    { text: 'Look', isMediaOnly: false, embed: 'image' },
  ],
  [
    { message: `${quibUrl} Ha`, metadata: { medias, quibs } },
    { text: 'Ha', embed: 'quib' },
  ],
  [{ message: quibUrl, metadata: { quibs } }, { text: quibUrl }],
  [
    { message: 'Deleted', isDeleted: true, metadata: { medias } },
    { text: 'Deleted', embed: undefined },
  ],
  [{ message: 'Odd', metadata: { quibs: [{} as QuibRecord], medias: [{}] } }, { text: 'Odd' }],
])('the bubble of %j', (fields, content) =>
  expect(bubbleContent(makeMessage('a', fields))).toMatchObject(content),
);

// The fourth target begins with the very text of the web origin, so comparing prefixes would let
// it through; the whole host has to match.
test.each([
  [`${webOrigin}/~/channel/cats`, 'Channel'],
  ['vellomire://~/channel/cats', 'Channel'],
  ['https://attacker.test/~/channel/cats', undefined],
  [`${webOrigin}.attacker.test/~/channel/cats`, undefined],
  ['javascript:alert(1)', undefined],
])('an announcement’s target %s opens the screen %s', (target, name) => {
  expect(screenOfTarget(target)?.name).toBe(name);
});

// A bubble at 400 gets its overlay 80 higher, at 320. For one at 60 the same step would end at
// -20, so the overlay starts at 128, below the bubble's end at 100.
test.each([
  [{ y: 400, height: 40 }, 320],
  [{ y: 100, height: 500 }, 160],
  [{ y: 700, height: 40 }, 220],
  [{ y: 60, height: 40 }, 128],
])('the overlay of a bubble at %j starts at %i', (frame, top) => {
  expect(overlayTop({ ...frame, width: 200 }, 800)).toBe(top);
});

// An admin's rights count in groups only. Writers may delete what they sent themselves, but not
// pin it.
test.each([
  [true, 'admin', 2, { canPin: true, canDelete: true }],
  [true, 'write', 2, { canPin: false, canDelete: false }],
  [true, 'write', viewerZun, { canPin: false, canDelete: true }],
  [false, 'admin', 2, { canPin: false, canDelete: false }],
])('rights (group: %s, access: %s) over a message of user %i', (isGroup, access, senderZun, rights) => {
  const conversation = makeConversation('1-2', { isGroup, viewerContext: { access } });
  expect(messageRights(conversation, makeMessage('a', { senderZun }), viewerZun)).toEqual(rights);
});

test('the reactors list counts people, and drops what the viewer has removed', () => {
  // User 3 is listed twice, as happens when pages overlap, but counts once: users 2, 3 and the
  // viewer make 3.
  const list = {
    reactors: [
      { zun: 2, reaction: '👍' },
      { zun: 3, reaction: '👍' },
      // Repeated at the start of the next page.
      { zun: 3, reaction: '👍' },
      { zun: viewerZun, reaction: '🚂' },
    ],
    summary: [
      { reaction: '👍', count: 2 },
      { reaction: '🚂', count: 1 },
    ],
    viewerZun,
    filter: '🚂',
  };
  expect(reactorList({ ...list, removed: [] })).toMatchObject({
    rows: [{ zun: viewerZun }],
    total: 3,
    isOutOfStep: false,
  });
  // Without the viewer's reaction the filter matches nobody. Its chip goes, and the rows fall back
  // to the two other people instead of an empty list.
  expect(reactorList({ ...list, removed: ['🚂'] })).toMatchObject({
    rows: [{ zun: 2 }, { zun: 3 }],
    chips: [{ count: 2 }],
    isOutOfStep: false,
  });
});

// The first argument is the copy on screen, the second the fetched one, which doesn't have the
// change yet. `toBe` demands the very same object back, not an equal one.
test('a refresh doesn’t undo the viewer’s own reaction or deletion on their way to the backend', () => {
  const fetched = at('a', 0);
  const reacted = at('a', 0, {
    reactions: [{ reaction: '👍', count: 1 }],
    viewerContext: { reactions: ['👍'] },
  });
  const deleted = at('a', 0, { isDeleted: true });
  expect(adoptChanges(reacted, fetched)).toBe(reacted);
  expect(adoptChanges(deleted, fetched)).toBe(deleted);
});
