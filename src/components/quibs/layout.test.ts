/*
 * Checks the plain functions that decide what a quib's layout shows: the mention at the caret, the
 * reply line, the thread line, ages, the label above and the counts below. Each is called directly
 * with literal input and nothing is rendered, so a failing row points at one rule.
 */
import { makeQuib } from '@/testing/makeQuib';
import { shortenParentText } from './body/QuibReplyingTo';
import { planDetails } from './frame/QuibDetails';
import { topHatText } from './frame/topHatText';
import { formatTimeAgo } from './header/formatTimeAgo';
import { getAutocompleteMentionInfo, shouldShowQuibReplyingTo } from './layout';
import { hasBottomBorder, threadLine } from './thread/threadLine';

test.each([
  ['@al', 3, { type: 'user', text: 'al', replace: { start: 1, end: 3 } }],
  ['gm @al now', 6, { type: 'user', text: 'al', replace: { start: 4, end: 6 } }],
  ['gm @', 4, { type: 'user', text: '', replace: { start: 4, end: 4 } }],
  ['gm @ now', 4, undefined],
  ['mail@al', 7, undefined],
  ['@al and /me', 11, { type: 'channel', text: 'me', replace: { start: 9, end: 11 } }],
  ['@al ', 4, undefined],
])('typing %j up to %i', (text, end, expected) => {
  expect(getAutocompleteMentionInfo(text, { start: end, end })).toEqual(expected);
});

test('nothing is suggested without a caret', () => {
  expect(getAutocompleteMentionInfo('@al', undefined)).toBeUndefined();
});

const channel = { key: 'memes' };
const parentSource = { type: 'url' };

test('a channel reply to external content names no author', () => {
  const replyingTo = (quib: object, more = {}) => shouldShowQuibReplyingTo({ quib: makeQuib(quib), ...more });
  expect(replyingTo({ parentAuthor: { zun: 2 } })).toBe(true);
  expect(replyingTo({ parentAuthor: { zun: 2 } }, { isFocusedQuib: true })).toBe(false);
  expect(replyingTo({ parentSource, channel })).toBe(false);
  expect(shortenParentText('x'.repeat(40))).toBe(`${'x'.repeat(29)}...`);
});

// The strokes are compared as a list, so a second stroke would fail the row too.
test.each([
  ['middle', 48, { left: 36, top: 0, bottom: 0 }],
  ['end_continuous', 48, { left: 36, top: 0, height: 16 }],
  ['start', 32, { left: 28, top: 16, bottom: 0 }],
  ['top_root', 32, { left: 36, top: 0, height: 36 }],
  ['angled_end', 48, { left: -4, top: 0, height: 16 }],
] as const)('the thread line of %s at %i points', (position, diameter, stroke) => {
  expect(threadLine(position, diameter).strokes).toEqual([stroke]);
});

test('only a quib connected to the next by the thread line has no border', () => {
  expect([
    hasBottomBorder(undefined),
    hasBottomBorder('start'),
    hasBottomBorder('end_with_show_more'),
  ]).toEqual([true, false, true]);
});

/**
 * Ages are in milliseconds here, while the steps inside formatTimeAgo are in seconds.
 */
const minute = 60_000;
const day = 24 * 60 * minute;

test.each([
  [59_999, 'now'],
  [minute, '1m'],
  [60 * minute, '1h'],
  [29 * day, '29d'],
  [30 * day, '1mth'],
  [364 * day, '12mth'],
  [365 * day, '1y'],
  [-minute, 'now'],
])('%i ms ago reads %s', (age, text) => {
  // With a timestamp of 0, the second argument is the age itself. 364 days divided by 30 floors to
  // 12 months, and a negative age matches no step.
  expect(formatTimeAgo(0, age)).toBe(text);
});

test('the label above a quib names one or two people and counts the rest', () => {
  const [actor1, actor2] = [{ zun: 1 }, { zun: 2 }];
  const label = (numActors: number, more = {}) =>
    topHatText({ type: 'interactions', interactionType: 'like', actor1, numActors, ...more });
  // A second person is named only when given; with 1000 actors the label counts 1000 - 1 = 999
  // others instead.
  expect(label(2)).toEqual([actor1, ' liked']);
  expect(label(2, { actor2 })).toEqual([actor1, ' and ', actor2, ' liked']);
  expect(label(1000, { actor2 })).toEqual([actor1, ' and 999 others', ' liked']);
  expect(label(1, { interactionType: 'stare' })).toEqual([actor1]);
});

test('counts get their own line once the quib has a like', () => {
  const none = { reactionCount: 0, requibCount: 0, quoteCount: 0, zintsTipped: 0 };
  expect(planDetails({ ...none, requibCount: 5, viewCount: 100 })).toEqual([]);
  const words = planDetails({ ...none, requibCount: 1, reactionCount: 2, viewCount: 1 });
  expect(words.map(({ count, label }) => `${count} ${label}`)).toEqual(['1 requib', '2 likes', '1 views']);
});
