/*
 * Checks the plain functions behind the inbox with tables of inputs and expected texts: preview
 * sentences, media captions, the time of a row and the options of the management sheet. Small
 * builders make conversations holding just the fields a case needs, and the user with zun 1 is the
 * viewer throughout. No component is rendered.
 */
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { manageOptions } from '@/components/directQuibs/manage/manageOptions';
import { inboxTime } from '@/components/directQuibs/messageTimes';
import { BRIMLARK_CLOUDFLARE_CDN_PREFIX } from '@/settings';
import { previewText } from '../previewText';
import { previewSentence } from './previewSentence';

const me = { zun: 1, username: 'me' };
const ada = { zun: 2, username: 'ada' };

/**
 * The details are spread last, so a case can override any default. The group builder relies on
 * this to switch isGroup on.
 */
const pair = (details: Partial<DirectQuibConversation> = {}): DirectQuibConversation => ({
  conversationId: '1-2',
  isGroup: false,
  participants: [],
  ...details,
});
const group = (details: Partial<DirectQuibConversation> = {}) => pair({ isGroup: true, ...details });

/**
 * The cast lets a case leave out message fields that the preview does not read. Without a target
 * the field is present but undefined, which the removal case uses.
 */
const last = (sender: typeof me, message: string, type = 'text', target?: typeof me) => ({
  lastMessage: {
    senderZun: sender.zun,
    senderContext: sender,
    message,
    type,
    actionTargetUserContext: target,
  } as DirectQuibMessage,
});

/**
 * The reaction is fixed at timestamp 5, so lastReadAt decides the outcome: 4 makes it unread and
 * it is shown, while 5 counts as read and the preview returns to the last message, 'gm'.
 */
const reacted = (lastReadAt: number, reactedMessage = 'gm') => ({
  ...last(me, 'gm'),
  viewerContext: {
    lastReadAt,
    unreadReactionMessage: { ...ada, reaction: '👍', reactedMessage, timestamp: 5 },
  },
});

// Some pairs of cases mark a boundary. The viewer's own text has no label in a pair but "You" in a
// group, while a shared image in a pair names the sender. Someone who removes themselves "left"
// and is named by username, even when it is the viewer. A removal without a target gives no
// sentence.
test.each([
  [pair(), undefined],
  [pair(last(me, 'gm')), 'gm'],
  [group(last(me, 'gm')), 'You: gm'],
  [group(last(ada, 'gm')), 'ada: gm'],
  [pair(reacted(4)), 'ada reacted with 👍 to "gm"'],
  [pair(reacted(5)), 'gm'],
  [pair(last(me, `${BRIMLARK_CLOUDFLARE_CDN_PREFIX}/a/original`)), 'me shared an image'],
  [pair(last(me, 'https://site.example/cat.jpg Look')), 'me shared an image'],
  [pair(reacted(4, 'https://site.example/cat.jpg')), 'ada reacted with 👍 to "Photo"'],
  [pair(last(ada, 'x', 'poll')), 'Message is not supported — please update Brimlark'],
  [group(last(me, '2', 'group_membership_addition', ada)), 'You added ada'],
  [group(last(me, '1', 'group_membership_removal', me)), 'me left'],
  [group(last(me, '2', 'group_membership_removal')), undefined],
  [group(last(ada, '1', 'message_ttl_change')), 'ada set messages to auto-delete in 1 day'],
])('inbox preview %#', (conversation, expected) => {
  const sentence = previewSentence(conversation, me.zun);
  // Joins the parts much as the row draws them. The filter drops a missing or empty label, so no
  // stray separator leads the text, and an undefined sentence stays undefined up to the
  // comparison.
  const parts = sentence && [sentence.label, sentence.rest].filter(Boolean);
  expect(parts?.join(sentence?.colon ? ': ' : ' ')).toBe(expected);
});

test('a preview shows a photo or video by its caption, else by its kind', () => {
  const metadata = {
    medias: [{ version: '2' as const, staticRaster: 'https://site.example/1/original' }],
    videos: [{ sourceUrl: 'https://site.example/2' }],
  };
  const texts = [
    'https://site.example/1/original',
    'https://site.example/1/original The end',
    'https://site.example/2',
    'See https://site.example/2',
  ];
  // The last text is expected back unchanged: its link matches the video, but words stand before
  // it, so it is not reduced to a caption or a kind.
  expect(texts.map(text => previewText(text, metadata))).toEqual(['Photo', 'The end', 'Video', texts[3]]);
});

// Calendar days decide, not spans of 24 hours: midnight at the start of 9 March is still
// "Yesterday" at 15:00 on the 10th. Ahead of now, three days gives a weekday and seven days gives
// a full date.
test.each([
  ['2024-03-10T00:01', '12:01 AM'],
  ['2024-03-09T23:59', 'Yesterday'],
  ['2024-03-09T00:00', 'Yesterday'],
  ['2024-03-07T12:00', '3/7/24'],
  ['2024-03-11T02:00', 'Tomorrow'],
  ['2024-03-13T02:00', 'Next Wednesday'],
  ['2024-03-17T02:00', '03/17/2024'],
])('the inbox shows %s as %s', (time, expected) => {
  // Date strings with a time but no offset are parsed as local time, so the input and the fixed
  // "now" share whatever zone the test runs in.
  expect(inboxTime(Date.parse(time), Date.parse('2024-03-10T15:00'))).toBe(expected);
});

// Joining the options with spaces checks their order as well as their presence. An admin of a
// group is not offered leave, and a request without a counterparty has nobody to mute, so delete
// is all that remains.
test.each([
  [
    'an unread pair',
    pair({ viewerContext: { unreadCount: 2 } }),
    'pin mute markUnread markRead archive delete',
  ],
  ['an unread group', group({ viewerContext: { unreadCount: 2 } }), 'pin mute markRead archive leave'],
  ['an own group', group({ adminZuns: [me.zun] }), 'pin mute markUnread archive'],
  ['a request', pair({ viewerContext: { category: 'request', counterParty: ada } }), 'muteUser delete'],
  ['a request from nobody', pair({ viewerContext: { category: 'request' } }), 'delete'],
  [
    'a pair with everything set',
    pair({ viewerContext: { pinned: true, muted: true, manuallyMarkedUnread: true, category: 'archived' } }),
    'unpin unmute markRead unarchive delete',
  ],
])('the options for %s', (_, conversation, expected) => {
  expect(manageOptions(conversation, me.zun).join(' ')).toBe(expected);
});
