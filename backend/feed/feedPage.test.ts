/*
 * Tests feedPage on a made-up feed of 40 entries whose timestamps run from 40 down to 1, so the
 * expected pages can be read as plain numbers.
 */
import { feedPage, shortPrefix } from './feedPage';

/**
 * The padded digits are reversed to make the short prefixes differ. Entry 12 starts with 21000000,
 * whereas unreversed ids would all start with eight zeros and count as the same item.
 */
const entry = (number: number) => ({
  id: `0x${String(number).padStart(40, '0').split('').reverse().join('')}`,
  timestamp: number,
});
/** 40 entries, newest first. */
const feed = Array.from({ length: 40 }, (_, index) => entry(40 - index));
const timesOf = ({ page }: ReturnType<typeof feedPage>) => page.map(({ timestamp }) => timestamp);
const loaded = (from: number, to: number) =>
  feed.filter(({ timestamp }) => timestamp <= from && timestamp >= to).map(({ id }) => shortPrefix(id));

test('pages run from the top to the end, skipping loaded items', () => {
  expect(timesOf(feedPage(feed, {}))).toEqual([40, 39, 38, 37, 36, 35, 34, 33, 32, 31, 30, 29, 28, 27, 26]);
  // With entries 40 to 11 already loaded, ten remain, fewer than a full page of 15.
  const older = { olderThan: 40, latestMainQuibTimestamp: 40 };
  expect(timesOf(feedPage(feed, { ...older, excludeItemIdPrefixes: loaded(40, 11) }))).toEqual([
    10, 9, 8, 7, 6, 5, 4, 3, 2, 1,
  ]);
  expect(feedPage(feed, { ...older, excludeItemIdPrefixes: loaded(40, 1) })).toEqual({
    page: [],
    latestMainQuibTimestamp: 40,
  });
  // Items posted since the first page don't appear among the older ones.
  expect(timesOf(feedPage([entry(41), ...feed], { ...older, excludeItemIdPrefixes: loaded(40, 3) }))).toEqual(
    [2, 1],
  );
});

// From 20, twenty entries are newer but only 15 fit, so replaceFeed is set.
test.each([
  ['nothing is new', 40, [], undefined],
  ['some are', 38, [40, 39], undefined],
  ['more than a page is', 20, [40, 39, 38, 37, 36, 35, 34, 33, 32, 31, 30, 29, 28, 27, 26], true],
])('a request for newer items when %s', (_, latestMainQuibTimestamp, expected, replaceFeed) => {
  const result = feedPage(feed, { latestMainQuibTimestamp });
  expect([timesOf(result), result.replaceFeed]).toEqual([expected, replaceFeed]);
  expect(result.latestMainQuibTimestamp).toBe(40);
});
