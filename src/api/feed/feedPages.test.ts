import type { QuibRecord } from '@/api/records/QuibRecord';
import {
  afterNextPage,
  afterPreviousPage,
  type FeedData,
  type FeedItemsPage,
  FeedItemType,
  feedItemsDetermineNextPageParams,
  feedItemsDeterminePrevPageParams,
  mixedItems,
  prependItem,
  removeQuib,
  removeUser,
} from './feedPages';

const quib = (hash: string, zun = 1) => ({ hash, author: { zun } }) as QuibRecord;
const page = (time: number, ids: string[], extra: Partial<FeedItemsPage['result']> = {}): FeedItemsPage => ({
  result: { latestMainQuibTimestamp: time, items: ids.map(id => ({ id, quib: quib(id) })), ...extra },
});
const feed = (...pages: FeedItemsPage[]): FeedData => ({ pages, pageParams: pages.map(() => undefined) });
const idsByPage = (data: FeedData) => data.pages.map(({ result }) => result.items.map(item => item.id));

describe('page parameters', () => {
  const pages = [page(100, ['0xABCDEF0199']), page(90, ['0x1234567899'])];
  const held = ['abcdef01', '12345678'];

  test("requests for older items use the top page's timestamp; those for newer items do not", () => {
    expect(feedItemsDetermineNextPageParams(pages[1]!, pages)).toEqual({
      olderThan: 100,
      latestMainQuibTimestamp: 100,
      excludeItemIdPrefixes: held,
    });
    expect(feedItemsDeterminePrevPageParams(pages[0]!, pages)).toEqual({
      latestMainQuibTimestamp: 100,
      excludeItemIdPrefixes: held,
    });
  });

  test('are derived from the current pages, also after a refetch', () => {
    const refetched = [page(200, ['0x1111111100'])];
    expect(feedItemsDetermineNextPageParams(refetched[0]!, refetched)).toMatchObject({ olderThan: 200 });
    expect(feedItemsDetermineNextPageParams(pages[1]!, pages)).toMatchObject({ olderThan: 100 });
    expect(feedItemsDetermineNextPageParams(page(1, []), [...pages, page(1, [])])).toBeUndefined();
  });
});

describe('after a next page', () => {
  const end = (askedFrom: number): FeedData => ({
    pages: [page(100, ['a']), page(0, [])],
    pageParams: [undefined, { olderThan: askedFrom, excludeItemIdPrefixes: [] }],
  });

  test.each([
    ['an empty one stays as the end of the feed', end(100), [['a'], []]],
    ['an empty one requested before the top page changed is dropped', end(99), [['a']]],
    ['a single empty page stays', feed(page(100, [])), [[]]],
  ])('%s', (_, data, expected) => expect(idsByPage(afterNextPage(data))).toEqual(expected));
});

describe('after a refresh', () => {
  const params = { latestMainQuibTimestamp: 1, excludeItemIdPrefixes: ['x'] };
  const refreshed = (top: FeedItemsPage, ...older: FeedItemsPage[]) =>
    afterPreviousPage({ pages: [top, ...older], pageParams: [params, ...older.map(() => params)] });

  test('the top page drops its newer-only params', () => {
    expect(refreshed(page(2, []), page(1, ['a'])).pageParams).toEqual([undefined, params]);
  });

  test('too many new items replace the feed', () => {
    expect(idsByPage(refreshed(page(2, ['n'], { replaceFeed: true }), page(1, ['a'])))).toEqual([['n']]);
  });

  test.each([
    [4, [2, 4], 3],
    [51, [2, 7], 49],
    [53, [], 50],
  ])('of %i pages, with %j empty, %i stay', (count, empty, expected) => {
    const older = Array.from({ length: count - 1 }, (_, index) =>
      page(1, empty.includes(index + 2) ? [] : [`${index}`]),
    );
    const { pages, pageParams } = refreshed(page(2, ['top']), ...older);
    expect([pages.length, pageParams.length]).toEqual([expected, expected]);
  });
});

test('the flattened lists have no duplicates, and suggestions follow their page', () => {
  const user = { zun: 9 };
  const data = feed(
    page(2, ['a', 'b'], { suggestedUsers: [user] }),
    page(1, ['b', 'c'], { suggestedUsers: [] }),
  );
  expect(mixedItems(data).map(({ type, item }) => [type, 'id' in item ? item.id : item])).toEqual([
    [FeedItemType.Quib, 'a'],
    [FeedItemType.Quib, 'b'],
    [FeedItemType.UserRecommendations, { users: [user] }],
    [FeedItemType.Quib, 'c'],
  ]);
  expect(mixedItems(data)[0]).toBe(mixedItems({ ...data })[0]);
});

describe('editors', () => {
  const entry = { id: 'a', quib: quib('a', 1), replies: [quib('r1', 2), quib('r2', 3), quib('r3', 4)] };
  const data = feed({ result: { items: [entry, { id: 'b', quib: quib('b', 5) }] } }, page(1, ['c']));

  test('a published quib is prepended to the top page, and never creates a feed', () => {
    const changed = prependItem(data, { id: 'new', quib: quib('new') });
    expect(idsByPage(changed)).toEqual([['new', 'a', 'b'], ['c']]);
    expect(idsByPage(prependItem(changed, { id: 'new', quib: quib('new') }))).toEqual(idsByPage(changed));
    expect(changed.pages[1]).toBe(data.pages[1]);
    expect(prependItem(feed(), entry)).toEqual(feed());
  });

  test.each([
    ['the quib itself', removeQuib(data, 'a'), [['b'], ['c']]],
    ['its first reply', removeQuib(data, 'r1'), [['b'], ['c']]],
    ['another reply: nothing', removeQuib(data, 'r2'), [['a', 'b'], ['c']]],
    ['the author of the displayed reply', removeUser(data, 4), [['b'], ['c']]],
    ['an author who is not in the feed', removeUser(data, 99), [['a', 'b'], ['c']]],
  ])('removing %s', (_, changed, expected) => expect(idsByPage(changed)).toEqual(expected));

  test('a page that loses all its items is not the end of the feed', () => {
    const { pages } = removeUser(data, 1);
    expect(pages[1]?.result.items).toEqual([]);
    expect(feedItemsDetermineNextPageParams(pages[1]!, pages)).toBeDefined();
  });

  test('removing nothing returns the same object', () => expect(removeUser(data, 99)).toBe(data));
});
