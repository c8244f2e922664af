/*
 * Tests the feed's helpers without rendering anything: row keys, the split between shown and held
 * back items, the text about known followers, and the recording of seen quibs. The recorder runs
 * on fake timers, so its delay can be stepped through exactly.
 */
import { FeedItemType, type MixedFeedItem } from '@/api/feed/feedPages';
import { makeQuib } from '@/testing/makeQuib';
import { extractMixedFeedItemKey } from './feedKeys';
import { formatFollowersYouKnow } from './formatFollowersYouKnow';
import { createQuibViewRecorder } from './quibViews';
import { keepReadingPosition, showFeed } from './shownFeed';

test('feed rows have unique keys', () => {
  const item = { id: '0x1', quib: makeQuib() };
  const requib = { id: '0x1', quib: makeQuib({ requib: true }) };
  expect(extractMixedFeedItemKey({ type: FeedItemType.Quib, item }, 7)).toBe('0x1|false');
  expect(extractMixedFeedItemKey({ type: FeedItemType.Quib, item: requib }, 7)).toBe('0x1|true');
  // Suggestions have no id here, so the key joins the index 7 with the zuns 3 and 5. The quib keys
  // above ignore the index.
  const suggestions = { users: [{ zun: 3 }, { zun: 5 }] };
  expect(extractMixedFeedItemKey({ type: FeedItemType.UserRecommendations, item: suggestions }, 7)).toBe(
    '7|3|5',
  );
});

describe('the reading position is kept when', () => {
  const entriesOf = (ids: string): MixedFeedItem[] =>
    [...ids].map(id => ({ type: FeedItemType.Quib, item: { id, quib: makeQuib() } }));
  const idsOf = (entries: readonly MixedFeedItem[]) =>
    entries.map(({ item }) => 'id' in item && item.id).join('');

  // Each letter is one item. Every case starts from abcdef with four items shown and applies its
  // changes in order, each to the result of the one before. The last two columns are the items
  // shown and those left. In the first case xy joins the shown abcd, so the count grows from 4 to
  // 6 and ef stays left.
  test.each([
    ['newer items are prepended', ['xyabcdef'], 'xyabcd', 'ef'],
    ['an item is removed', ['abdef'], 'abde', 'f'],
    ['the last item is removed', ['abc.'], 'abc', ''],
    ['the feed is briefly truncated', ['xyab'], 'xyabcd', ''],
    ['and goes on', ['xyab', 'xyabcdef'], 'xyabcd', 'ef'],
    ['the feed is replaced', ['xy'], 'abcd', 'xy'],
    ['and grows until it includes the previous one', ['xy', 'xyzabcdef'], 'abcd', 'xyzef'],
  ])('%s', (_, changes, shown, left) => {
    // A dot marks a feed with no more pages.
    const { entries, count } = changes.reduce(
      (held, ids) => keepReadingPosition(held, entriesOf(ids.replace('.', '')), ids.endsWith('.')),
      showFeed(entriesOf('abcdef'), 4),
    );
    expect([idsOf(entries.slice(0, count)), idsOf(entries.slice(count))]).toEqual([shown, left]);
  });
});

// All users get zun 7, which is why a missing username reads !7. The total may exceed the names
// given: for 12 it is one name and 12 - 1 = 11 others.
test.each([
  [['ann'], 1, 'Followed by @ann'],
  [['ann', 'ben'], 2, 'Followed by @ann, @ben'],
  [['ann'], 2, 'Followed by @ann and 1 others'],
  [['ann', 'ben'], 12, 'Followed by @ann and 11 others'],
  [[undefined], 2, 'Followed by !7 and 1 others'],
  [['ann'], 0, undefined],
  [[], 4, undefined],
])('followers you know: %j of %d', (names, totalCount, text) => {
  const users = names.map(username => ({ zun: 7, username }));
  expect(formatFollowersYouKnow(users, totalCount)).toBe(text);
});

describe('seen quibs', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  test('count immediately when focused, otherwise shortly after the screen gains focus', () => {
    const seen: string[] = [];
    const recorder = createQuibViewRecorder(hash => seen.push(hash));
    recorder.see(['a', 'b']);
    recorder.see(['a']);

    // 400 ms is short of the 500 ms needed, and losing focus cancels the timer, so the next 1000
    // ms record nothing.
    recorder.setFocused(true);
    jest.advanceTimersByTime(400);
    recorder.setFocused(false);
    jest.advanceTimersByTime(1000);
    expect(seen).toEqual([]);

    // The wait starts from zero again. Both quibs are still pending, and a, seen twice, is
    // recorded once.
    recorder.setFocused(true);
    jest.advanceTimersByTime(500);
    expect(seen).toEqual(['a', 'b']);
    recorder.see(['c', 'd']);
    expect(seen).toEqual(['a', 'b', 'c', 'd']);
  });
});
