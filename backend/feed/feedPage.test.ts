import { feedPage, shortPrefix } from './feedPage';

const entry = (number: number) => ({
  id: `0x${String(number).padStart(40, '0').split('').reverse().join('')}`,
  timestamp: number,
});
/** 40 entries, newest first. */
const feed = Array.from({ length: 40 }, (_, index) => entry(40 - index));
const timesOf = ({ page }: ReturnType<typeof feedPage>) => page.map(({ timestamp }) => timestamp);
const held = (from: number, to: number) =>
  feed.filter(({ timestamp }) => timestamp <= from && timestamp >= to).map(({ id }) => shortPrefix(id));

test('the first page is the top, and older ones go on below what is held, down to the end', () => {
  expect(timesOf(feedPage(feed, {}))).toEqual([40, 39, 38, 37, 36, 35, 34, 33, 32, 31, 30, 29, 28, 27, 26]);
  const older = { olderThan: 40, latestMainQuibTimestamp: 40 };
  expect(timesOf(feedPage(feed, { ...older, excludeItemIdPrefixes: held(40, 11) }))).toEqual([
    10, 9, 8, 7, 6, 5, 4, 3, 2, 1,
  ]);
  expect(feedPage(feed, { ...older, excludeItemIdPrefixes: held(40, 1) })).toEqual({
    page: [],
    latestMainQuibTimestamp: 40,
  });
  // What came in since belongs above, so it doesn't turn up among the older ones.
  expect(timesOf(feedPage([entry(41), ...feed], { ...older, excludeItemIdPrefixes: held(40, 3) }))).toEqual([
    2, 1,
  ]);
});

test.each([
  ['nothing is new', 40, [], undefined],
  ['some are', 38, [40, 39], undefined],
  ['more than a page is', 20, [40, 39, 38, 37, 36, 35, 34, 33, 32, 31, 30, 29, 28, 27, 26], true],
])('asked for newer ones when %s', (_, latestMainQuibTimestamp, expected, replaceFeed) => {
  const answer = feedPage(feed, { latestMainQuibTimestamp });
  expect([timesOf(answer), answer.replaceFeed]).toEqual([expected, replaceFeed]);
  expect(answer.latestMainQuibTimestamp).toBe(40);
});
