import type { InfiniteData } from '@tanstack/react-query';
import type { Result } from '@/api/operations/operation';
import type { FeedItem, FeedItemsResult } from '@/api/records/FeedItem';
import type { UserRecord } from '@/api/records/UserRecord';

export enum FeedItemType {
  UserRecommendations = 0,
  Quib = 1,
  EndOfFeedUnit = 2,
}

export type MixedFeedItem =
  | { type: FeedItemType.Quib; item: FeedItem }
  | { type: FeedItemType.UserRecommendations; item: { users: UserRecord[] } }
  | { type: FeedItemType.EndOfFeedUnit; item: object };

export type FeedItemsPage = Result<FeedItemsResult> & {
  /** Items were removed from the cached page, so it isn't the end of the feed even if none are left. */
  hadItems?: boolean;
};

/** A page's position in its feed; the newest page has no params. */
export type FeedItemsPageParams = {
  olderThan?: number;
  latestMainQuibTimestamp?: number;
  excludeItemIdPrefixes: string[];
};

export type FeedData = InfiniteData<FeedItemsPage, FeedItemsPageParams | undefined>;

const maxPages = 50;

/** Eight characters are enough to identify a feed item; full ids would bloat requests. */
const shortIdPrefix = (id: string) => id.slice(2, 10).toLowerCase();

/** Memoizes per pages array, since these run on every render; a refetch or edit creates a new array. */
const memoizeByPages = <Value>(compute: (pages: readonly FeedItemsPage[]) => Value) => {
  const remembered = new WeakMap<readonly FeedItemsPage[], Value>();
  return (pages: readonly FeedItemsPage[]): Value => {
    const known = remembered.get(pages);
    if (known !== undefined) return known;
    const value = compute(pages);
    remembered.set(pages, value);
    return value;
  };
};

const previousPageParams = memoizeByPages(
  (pages): FeedItemsPageParams => ({
    latestMainQuibTimestamp: pages[0]?.result.latestMainQuibTimestamp,
    excludeItemIdPrefixes: pages.flatMap(page => page.result.items.map(item => shortIdPrefix(item.id))),
  }),
);

/** Older items are requested relative to the top page's timestamp, excluding those already loaded. */
const nextPageParams = memoizeByPages((pages): FeedItemsPageParams => {
  const newer = previousPageParams(pages);
  return { ...newer, olderThan: newer.latestMainQuibTimestamp };
});

export const feedItemsDetermineNextPageParams = (lastPage: FeedItemsPage, pages: readonly FeedItemsPage[]) =>
  lastPage.result.items.length || lastPage.hadItems ? nextPageParams(pages) : undefined;

export const feedItemsDeterminePrevPageParams = (_: FeedItemsPage, pages: readonly FeedItemsPage[]) =>
  previousPageParams(pages);

const cut = (data: FeedData, count: number): FeedData => ({
  pages: data.pages.slice(0, count),
  pageParams: data.pageParams.slice(0, count),
});

export const cutToTopPage = (data: FeedData): FeedData => (data.pages.length > 1 ? cut(data, 1) : data);

/**
 * An empty last page marks the end of the feed, unless the top page changed during the fetch; then it is
 * dropped and requested again.
 */
export const afterNextPage = (data: FeedData): FeedData => {
  const askedFrom = data.pageParams.at(-1)?.olderThan;
  const topTime = data.pages[0]?.result.latestMainQuibTimestamp;
  const isOutdatedEnd =
    data.pages.length > 1 &&
    !data.pages.at(-1)?.result.items.length &&
    askedFrom &&
    topTime &&
    askedFrom !== topTime;
  return isOutdatedEnd ? cut(data, data.pages.length - 1) : data;
};

/**
 * Clears the new top page's params: a refetch starts from them, and "newer only" would return an empty feed. Drops what
 * earlier refreshes without news left behind, since a refetch requests every page again; an empty last page stays as
 * the end of the feed.
 */
export const afterPreviousPage = (data: FeedData): FeedData => {
  const { pages, pageParams } = { ...data, pageParams: [undefined, ...data.pageParams.slice(1)] };
  if (pages[0]?.result.replaceFeed) return cut({ pages, pageParams }, 1);

  const end = pages.length > maxPages ? -1 : pages.length - 1;
  const kept = pages.flatMap((page, index) =>
    index === 0 || index === end || page.result.items.length ? [index] : [],
  );
  const newest = kept.slice(0, maxPages);
  return {
    pages: newest.flatMap(index => pages[index] ?? []),
    pageParams: newest.map(index => pageParams[index]),
  };
};

/** Makes the next refetch start at the top of the feed, whatever params the top page had. */
export const forgetPageParams = (data: FeedData): FeedData =>
  data.pages.length && data.pageParams.length
    ? { ...data, pageParams: data.pageParams.map(() => undefined) }
    : data;

const wrapped = new WeakMap<FeedItem, MixedFeedItem>();

/** Returns a stable wrapper per item, so that unchanged rows don't re-render. */
const wrap = (item: FeedItem): MixedFeedItem => {
  const entry = wrapped.get(item) ?? { type: FeedItemType.Quib, item };
  wrapped.set(item, entry);
  return entry;
};

const mixedItemsOf = memoizeByPages((pages): MixedFeedItem[] => {
  const seen = new Set<string>();
  return pages.flatMap(({ result }) => {
    const entries = result.items.flatMap(item => {
      if (seen.has(item.id)) return [];
      seen.add(item.id);
      return wrap(item);
    });
    const users = result.suggestedUsers;
    return users?.length
      ? [...entries, { type: FeedItemType.UserRecommendations, item: { users } }]
      : entries;
  });
});

const noPages: FeedItemsPage[] = [];

/** The feed list's data: the items in order, with each page's suggested users after it. */
export const mixedItems = (data: FeedData | undefined) => mixedItemsOf(data?.pages ?? noPages);

const withItems = (page: FeedItemsPage, items: FeedItem[]): FeedItemsPage => ({
  ...page,
  result: { ...page.result, items },
});

/** Paging and merging read these fields outside any row's error boundary. */
export const dropUnusableItems = (page: FeedItemsPage): FeedItemsPage => {
  const { items, suggestedUsers } = page.result;
  return {
    ...page,
    result: {
      ...page.result,
      items: items.filter(item => typeof item?.id === 'string' && typeof item.quib?.hash === 'string'),
      suggestedUsers: suggestedUsers?.filter(Boolean),
    },
  };
};

export const prependItem = (data: FeedData, item: FeedItem): FeedData => {
  const [top, ...others] = removeQuib(data, item.quib.hash).pages;
  return top ? { ...data, pages: [withItems(top, [item, ...top.result.items]), ...others] } : data;
};

/** Unchanged pages keep their identity, as does the whole feed if nothing is removed. */
const removeItems = (data: FeedData, isUnwanted: (item: FeedItem) => boolean): FeedData => {
  const pages = data.pages.map(page => {
    const items = page.result.items.filter(item => !isUnwanted(item));
    return items.length === page.result.items.length ? page : { ...withItems(page, items), hadItems: true };
  });
  return pages.every((page, index) => page === data.pages[index]) ? data : { ...data, pages };
};

export const removeQuib = (data: FeedData, quibHash: string): FeedData =>
  removeItems(data, ({ quib, replies }) => quib.hash === quibHash || replies?.[0]?.hash === quibHash);

/** Also checks the displayed reply, or a muted user would stay on screen. */
export const removeUser = (data: FeedData, zun: number): FeedData =>
  removeItems(data, ({ quib, replies }) =>
    [quib, replies?.[0], replies?.at(-1)].some(shown => shown?.author?.zun === zun),
  );
