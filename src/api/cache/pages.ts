/*
 * Helpers for the cached data of infinite queries: reading the next cursor, flattening pages into
 * items, keeping item identities across refetches, and editing lists in place of a refetch. The
 * editing functions pass a change to the query data editors, and data that is not paged goes
 * through unchanged. Identity matters throughout: pages and items that did not change stay the
 * same objects, which the memoized flattening and the sharing rely on.
 */
import { type InfiniteData, type QueryClient, type QueryKey, replaceEqualDeep } from '@tanstack/react-query';
import { isPlainRecord } from '@/utilities/records';
import { editEveryQueryData, editQueryData } from './editQueryData';

export type PagedResponse = { next?: { cursor?: string } | null };
export type StandardizedPage<Item> = { items: Item[]; next?: { cursor?: string } };

type Pages<Page = unknown> = InfiniteData<Page, unknown>;

export const isPagedData = (data: unknown): data is Pages =>
  isPlainRecord(data) && Array.isArray(data.pages) && Array.isArray(data.pageParams);

/**
 * An empty cursor ends the list too: `||` turns it into undefined, which means no next page.
 */
export const getNextPageCursor = (lastPage: PagedResponse): string | undefined =>
  lastPage.next?.cursor || undefined;

/** Flattens the pages' items; the result is stable while the pages are. */
export const flattenPages = <Page, Item>(itemsOf: (page: Page) => readonly Item[] | undefined) => {
  // Keyed by the pages array itself, so a change must create a new array; pushing into the old one
  // would keep returning the old items.
  const flattened = new WeakMap<readonly Page[], Item[]>();
  return (data: { pages: Page[] } | undefined): Item[] | undefined => {
    // No pages gives undefined, like data that has not loaded, whereas pages without items give an
    // empty array.
    if (!data?.pages.length) return undefined;
    const known = flattened.get(data.pages);
    if (known) return known;
    const items = data.pages.flatMap(page => itemsOf(page) ?? []);
    flattened.set(data.pages, items);
    return items;
  };
};

/**
 * Structural sharing by item id. Comparing by position would give every item a new identity when one is
 * prepended, and re-render every row.
 */
export const sharePagesByItem =
  <Page, Item>(itemsOf: (page: Page) => readonly Item[] | undefined, idOf: (item: Item) => string | number) =>
  (current: unknown, fetched: unknown): unknown => {
    if (!isPagedData(current) || !isPagedData(fetched)) return fetched;
    const previousPages = new Set(current.pages);
    // If each page is already held, as after a cut to the first page, there is nothing to compare.
    if (fetched.pages.every(page => previousPages.has(page))) return fetched;

    // With a and b held and n, a, b fetched, a is compared with the old a and reused, although its
    // position moved from 0 to 1. If an id occurs twice, the later item is the one compared.
    const previousItems = new Map<string | number, Item>();
    for (const page of current.pages as Page[]) {
      for (const item of itemsOf(page) ?? []) previousItems.set(idOf(item), item);
    }
    const pages = (fetched.pages as Page[]).map(page => {
      // A page that is already held keeps its identity and skips the comparison.
      const items = previousPages.has(page) ? undefined : itemsOf(page);
      const shared = items?.map(item => replaceEqualDeep(previousItems.get(idOf(item)), item));
      return shared ? replaceField(page, items, shared) : page;
    });
    return { ...fetched, pages };
  };

/** Removes `null` and other non-records from a page's items: ids are read outside any row's error boundary. */
export const dropNonRecords = <Page, Item>(
  page: Page,
  itemsOf: (page: Page) => readonly Item[] | undefined,
) => {
  const items = itemsOf(page);
  return !items || items.every(isPlainRecord) ? page : replaceField(page, items, items.filter(isPlainRecord));
};

/** Returns a copy with `former` replaced by `next`, wherever it is nested. */
const replaceField = <Value>(value: Value, former: unknown, next: unknown): Value => {
  // Matches by identity, so `itemsOf` must return the very array that the page holds. A filtered
  // or mapped copy would match nothing, and the replacement would be lost.
  if (value === former) return next as Value;
  if (!isPlainRecord(value)) return value;
  const fields = Object.entries(value).map(([name, field]) => [name, replaceField(field, former, next)]);
  return Object.fromEntries(fields);
};

/** Drops all pages but the first, so that the next refetch requests one page. */
export const cutToFirstPage = (queryClient: QueryClient, queryKey: QueryKey) => {
  // Pages and their params are cut together, since they correspond by index. A list of one page is
  // returned as the same object.
  editQueryData<object>(queryClient, queryKey, data =>
    isPagedData(data) && data.pages.length > 1
      ? { ...data, pages: data.pages.slice(0, 1), pageParams: data.pageParams.slice(0, 1) }
      : data,
  );
};

type ListEditor<Item> = {
  queryClient: QueryClient;
  queryKey: QueryKey;
  keyExtractor: (item: Item) => string;
};

const editItems = <Item>(data: object, edit: (items: Item[]) => Item[]) => {
  if (!isPagedData(data)) return data;
  // Suits only standardized pages: each is rebuilt from `items` and `next`, so another field on a
  // page would not survive.
  const pages = (data.pages as StandardizedPage<Item>[]).map(({ items, next }) => ({
    items: edit(items),
    next,
  }));
  return { ...data, pages };
};

export const removeItemFromPaginatedResultCaches = <Item>({
  queryClient,
  queryKey,
  keyExtractor,
  removeKey,
}: ListEditor<Item> & { removeKey: string }) =>
  editEveryQueryData<object>(queryClient, queryKey, data =>
    editItems<Item>(data, items => items.filter(item => keyExtractor(item) !== removeKey)),
  );

type ItemUpdate<Item> = ListEditor<Item> & { updateKey: string; update: (item: Item) => Item };

/**
 * Items with another key are returned as they are and keep their identity.
 */
const changeOf =
  <Item>({ keyExtractor, updateKey, update }: ItemUpdate<Item>) =>
  (item: Item) =>
    keyExtractor(item) === updateKey ? update(item) : item;

export const updateItemInPaginatedResultCaches = <Item>(change: ItemUpdate<Item>) =>
  editEveryQueryData<object>(change.queryClient, change.queryKey, data =>
    editItems<Item>(data, items => items.map(changeOf(change))),
  );
