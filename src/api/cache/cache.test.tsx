/*
 * Tests the cache layer on real query clients: keys, retries, merging of records, the global
 * record cache, paged lists, and purging. Most tests seed a client, apply one change, and read the
 * entry or a rendered hook back. Those that depend on time either fix Date.now or use fake timers.
 * The post cache and its usage tracker are shared by the tests, but each test has its own client,
 * so no entries carry over.
 */
import { QueryClient, QueryClientProvider, QueryObserver } from '@tanstack/react-query';
import { renderHook } from '@testing-library/react-native';
import { act, type PropsWithChildren } from 'react';
import { VellomireApiError } from '@/api/client/apiErrors';
import { eventually } from '@/testing/eventually';
import { mergeRecords } from '@/utilities/records';
import { createQueryClient } from './createQueryClient';
import { editQueryData } from './editQueryData';
import { recordFamily } from './family';
import { createGlobalCache } from './globalCache';
import { createGlobalCacheUsage } from './globalCacheUsage';
import { cutToFirstPage, flattenPages, removeItemFromPaginatedResultCaches, sharePagesByItem } from './pages';
import { createPurged } from './purged';
import { defaultOptions, registerQueryDefaults } from './queryDefaults';
import { compactQueryKey } from './queryKey';
import { wasQueryDataRecentlyFetched } from './refresh';

type Post = {
  hash: string;
  requib?: boolean;
  text?: string;
  tags?: string[];
  likes?: { count: number };
  viewer?: { liked?: boolean; saved?: boolean };
};

const posts = createGlobalCache<Post, { hash: string; requib?: boolean }>({
  // Without an identity the key is just ['post'], the prefix of all posts. With one, requib
  // becomes a boolean, so { hash: '1' } gives ['post', '1', false].
  buildKey: identity => compactQueryKey(['post', identity?.hash, identity && !!identity.requib]),
  identify: ({ hash = '', requib }) => ({ hash, requib }),
  // The twin is the same post with requib flipped. The flag is taken out of the updates, or an
  // edit would overwrite the twin's own.
  twin: ({ requib, ...updates }) => ({ identity: { hash: updates.hash ?? '', requib: !requib }, updates }),
  // An update without text, such as a new like count, isn't a whole post.
  isWhole: post => !!post.text,
  partialFields: ['viewer'],
  retention: 1000,
});

/**
 * An infinite gcTime sets no removal timer, so unobserved entries stay and nothing keeps Jest
 * waiting.
 */
const newClient = () =>
  new QueryClient({ defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY } } });
const usage = createGlobalCacheUsage();

afterEach(() => jest.restoreAllMocks());

test('keys drop only undefined parts', () => {
  expect(compactQueryKey(['user', undefined, 0, null, false, ''])).toEqual(['user', 0, null, false, '']);
  // A part that is left out moves the later ones forward, here from the third place to the second.
  expect(compactQueryKey(['adminFeed', undefined, 5])).toEqual(['adminFeed', 5]);
});

test('a read is repeated unless what it asks for is gone', () => {
  const isRepeated = defaultOptions.queries?.retry as (failures: number, error: Error) => boolean;
  // Zero earlier failures, so a refusal to retry comes from the status and not from the number of
  // attempts.
  const repeated = [500, 429, 404, 410].filter(status =>
    isRepeated(0, new VellomireApiError({ endpointName: 'getThread', status })),
  );
  expect(repeated).toEqual([500, 429]);
});

test("an edit preserves an entry's fetch time and invalidation", () => {
  const client = newClient();
  client.setQueryData(['list'], { count: 1 }, { updatedAt: 1000 });
  client
    .getQueryCache()
    .find({ queryKey: ['list'] })
    ?.invalidate();

  // A plain setQueryData would stamp the entry with the current time and clear its invalidation,
  // so that stale data would pass for fresh.
  editQueryData<{ count: number }>(client, ['list'], held => ({ count: (held?.count ?? 0) + 1 }));

  expect(client.getQueryState(['list'])).toMatchObject({
    data: { count: 2 },
    dataUpdatedAt: 1000,
    isInvalidated: true,
  });
});

// An omitted field and one set to undefined mean different things: the first keeps the held value,
// the second clears it. Nested records merge field by field, whereas lists don't, so ['a', 'b']
// with ['c'] gives ['c'].
test.each([
  [
    'keeps fields that an update omits',
    { viewer: { liked: true } },
    { viewer: { liked: true, saved: true } },
  ],
  ['clears fields that an update sets to undefined', { text: undefined }, { text: undefined }],
  ['replaces lists whole', { tags: ['c'] }, { tags: ['c'] }],
])('a merge %s', (_, updates, expected) => {
  const held: Post = { hash: '1', text: 'a', tags: ['a', 'b'], viewer: { saved: true } };
  expect(mergeRecords(held, updates)).toEqual({ ...held, ...expected });
});

test('a no-op merge returns the same object', () => {
  const held: Post = { hash: '1', viewer: { saved: true } };
  // Compares identity, not content: an unchanged reference lets readers see that nothing happened.
  expect(mergeRecords(held, { hash: '1', viewer: { saved: true } })).toBe(held);
});

describe('the global cache', () => {
  test("applies an edit of an uncached record over the component's fallback, for requibs too", async () => {
    const client = newClient();
    const wrapper = ({ children }: PropsWithChildren) => (
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    );
    const own: Post = { hash: '1', text: 'hello', likes: { count: 1 }, viewer: { saved: true } };
    // Nothing is cached yet, so the hook shows the record it was given.
    const plain = await renderHook(() => posts.useRead(own), { wrapper });
    const repost = { ...own, requib: true };
    const requibbed = await renderHook(() => posts.useRead(repost), { wrapper });

    let undo = () => {};
    await act(async () => {
      // The edit names only the plain post, yet the requib must show it too, through the twin.
      undo = posts.edit(client, { hash: '1', likes: { count: 2 }, viewer: { liked: true } });
    });
    const liked = { likes: { count: 2 }, viewer: { liked: true, saved: true } };
    expect(plain.result.current).toEqual({ ...own, ...liked });
    expect(requibbed.result.current).toEqual({ ...repost, ...liked });
    // The edit has no text and so isn't a whole post; a read must not return it as one.
    expect(posts.read(client, { hash: '1' })).toBeUndefined();

    await act(async () => undo());
    expect(plain.result.current.likes).toEqual({ count: 1 });
  });

  // The clock stands at 1000 for the edit and the first response after it, then jumps to 20,000,
  // when the edit no longer holds off responses.
  test('protects an optimistic edit from in-flight responses, unless the write failed', () => {
    const client = newClient();
    const now = jest.spyOn(Date, 'now').mockReturnValue(1000);
    const response: Post = {
      hash: '1',
      text: 'a',
      likes: { count: 1 },
      viewer: { liked: false, saved: true },
    };
    posts.mergeBatch(client, usage, [response]);
    const undo = posts.edit(client, { hash: '1', likes: { count: 2 }, viewer: { liked: true } });

    // Only the edited fields are protected: likes stays 2 and liked stays true, while the new text
    // is accepted.
    const edited = { ...response, text: 'b', likes: { count: 2 }, viewer: { liked: true, saved: true } };
    posts.mergeBatch(client, usage, [{ ...response, text: 'b' }]);
    expect(posts.read(client, { hash: '1' })).toEqual(edited);

    now.mockReturnValue(20_000);
    posts.mergeBatch(client, usage, [{ ...response, likes: { count: 5 } }]);
    expect(posts.read(client, { hash: '1' })?.likes).toEqual({ count: 5 });

    posts.edit(client, { hash: '1', likes: { count: 6 } });
    // Undoing the first edit puts back the count of 1 that it replaced, even though 5 and 6 have
    // been written since.
    undo();
    expect(posts.read(client, { hash: '1' })).toEqual(response);
  });

  test('keeps its data when all queries are invalidated, even without a fetcher', async () => {
    const client = createQueryClient();
    const wrapper = ({ children }: PropsWithChildren) => (
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    );
    const own: Post = { hash: '1', text: 'hello' };
    const { result, unmount } = await renderHook(() => posts.useRead(own), { wrapper });
    await act(async () => posts.merge(client, { hash: '1', text: 'hello again' }));
    // Invalidation refetches queries in use, and a query without a fetcher would normally end in
    // an error.
    await act(() => client.invalidateQueries());
    expect(result.current.text).toBe('hello again');
    expect(client.getQueryState(posts.buildKey(own))).toMatchObject({ status: 'success', error: null });
    await unmount();
    client.clear();
  });

  test('keeps an entry while a component shows it, and drops it after the retention time', async () => {
    // Comes before the client is created, so that its removal timers run on the fake clock.
    jest.useFakeTimers();
    const client = createQueryClient();
    const wrapper = ({ children }: PropsWithChildren) => (
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    );
    const own: Post = { hash: '1', text: 'hello' };
    const { result, unmount } = await renderHook(() => posts.useRead(own), { wrapper });
    await act(async () => posts.merge(client, { hash: '1', text: 'edited' }));
    // Five times the retention of 1000 ms, but the mounted hook still observes the entry.
    await act(async () => jest.advanceTimersByTime(5000));
    expect(result.current.text).toBe('edited');

    await unmount();
    // The retention time starts with the unmount, when the last observer leaves.
    jest.advanceTimersByTime(5000);
    expect(posts.read(client, own)).toBeUndefined();
    // The shared afterEach restores only mocks, so the real timers must be brought back here.
    jest.useRealTimers();
  });

  test('merges a page with one write per record, and none for unchanged records', () => {
    const client = newClient();
    // The first two records share a key and merge in order, so the count of 4 wins and viewer
    // survives. The requib has a key of its own and gets no likes from them.
    posts.mergeBatch(client, usage, [
      { hash: '1', text: 'a', likes: { count: 3 }, viewer: { saved: true } },
      { hash: '1', likes: { count: 4 } },
      { hash: '1', requib: true, text: 'a' },
    ]);
    expect(posts.read(client, { hash: '1' })).toEqual({
      hash: '1',
      text: 'a',
      likes: { count: 4 },
      viewer: { saved: true },
    });
    expect(posts.read(client, { hash: '1', requib: true })).toEqual({ hash: '1', requib: true, text: 'a' });

    const changes: string[] = [];
    client
      .getQueryCache()
      .subscribe(event => event.type === 'updated' && changes.push(event.query.queryHash));
    // Repeats what is already held, so the query cache must report no update.
    posts.mergeBatch(client, usage, [{ hash: '1', likes: { count: 4 }, viewer: { saved: true } }]);
    expect(changes).toEqual([]);
    posts.mergeBatch(client, usage, [{ hash: '1', viewer: { liked: true } }]);
    expect(posts.read(client, { hash: '1' })?.viewer).toEqual({ saved: true, liked: true });
  });
});

describe('paged lists', () => {
  type Item = { id: string; count: number };
  type Page = { result: { items: Item[] }; next?: { cursor?: string } };
  const itemsOf = (page: Page) => page.result.items;
  // Matches items by id instead of by position, so an item can keep its object after moving.
  const share = sharePagesByItem(itemsOf, (item: Item) => item.id);
  const page = (...items: [string, number][]): Page => ({
    result: { items: items.map(([id, count]) => ({ id, count })) },
  });

  test('prepending an item preserves the identity of the others', () => {
    const held = { pages: [page(['a', 1], ['b', 1]), page(['c', 1])], pageParams: [undefined, 'x'] };
    // The new item pushes b onto the second page, and b's count changes too.
    const fetched = {
      pages: [page(['new', 1], ['a', 1]), page(['b', 2], ['c', 1])],
      pageParams: [undefined, 'y'],
    };
    const shared = flattenPages(itemsOf)(share(held, fetched) as typeof held);
    const before = flattenPages(itemsOf)(held);
    expect(shared?.map(item => item.id)).toEqual(['new', 'a', 'b', 'c']);
    // The item a moved from index 0 to 1 and c from 2 to 3, yet both are the same objects as
    // before. Only b is replaced, since its count went from 1 to 2.
    expect(shared?.[1]).toBe(before?.[0]);
    expect(shared?.[2]).toEqual({ id: 'b', count: 2 });
    expect(shared?.[3]).toBe(before?.[2]);
  });

  test('an item is removed from every list under a key', () => {
    const client = newClient();
    const keyExtractor = (item: Item) => item.id;
    // Here the items sit directly on the page, not under result as in the Page type.
    const standardized = {
      pages: [{ items: itemsOf(page(['a', 1], ['b', 1])), next: { cursor: 'n' } }],
      pageParams: [null],
    };
    client.setQueryData(['items', 'one'], standardized);
    // Not everything under a key is a list. A single record and null must pass through the removal
    // unharmed.
    client.setQueryData(['items', 'single'], { id: 'a', count: 1 });
    client.setQueryData(['items', 'odd'], null);

    removeItemFromPaginatedResultCaches<Item>({
      queryClient: client,
      queryKey: ['items'],
      keyExtractor,
      removeKey: 'b',
    });

    expect(client.getQueryData(['items', 'one'])).toEqual({
      pages: [{ items: [{ id: 'a', count: 1 }], next: { cursor: 'n' } }],
      pageParams: [null],
    });
    expect(client.getQueryData(['items', 'single'])).toEqual({ id: 'a', count: 1 });
    expect(client.getQueryData(['items', 'odd'])).toBeNull();
  });

  test('a truncated list keeps its first page and page param', () => {
    const client = newClient();
    client.setQueryData(['cut'], { pages: [page(['a', 1]), page(['b', 1])], pageParams: [undefined, 'x'] });
    // Pages and their params must stay equally long, since each param tells how its page was
    // fetched.
    cutToFirstPage(client, ['cut']);
    expect(client.getQueryData(['cut'])).toEqual({ pages: [page(['a', 1])], pageParams: [undefined] });
  });
});

// An entry with no data or a running fetch counts as recent whatever its age. Otherwise the age
// decides, with 3000 ms excluded: 10,000 − 7001 = 2999 is recent, 10,000 − 7000 = 3000 isn't.
test.each([
  ['no entry', undefined, false],
  ['no data yet', { status: 'pending', fetchStatus: 'idle', dataUpdatedAt: 0 }, true],
  ['being fetched', { status: 'success', fetchStatus: 'fetching', dataUpdatedAt: 0 }, true],
  ['2999 ms old', { status: 'success', fetchStatus: 'idle', dataUpdatedAt: 7001 }, true],
  ['3000 ms old', { status: 'success', fetchStatus: 'idle', dataUpdatedAt: 7000 }, false],
] as const)('recently fetched, %s: %s', (_, state, expected) => {
  jest.spyOn(Date, 'now').mockReturnValue(10_000);
  expect(wasQueryDataRecentlyFetched({ state })).toBe(expected);
});

// Unlike the check on fetched data, this one includes the limit: 4000 − 1000 = 3000 still counts,
// 3001 doesn't.
test('a purge counts as recent for up to and including 3000 ms', () => {
  const purged = createPurged();
  const now = jest.spyOn(Date, 'now').mockReturnValue(1000);
  purged.markAsPurged({ queryKey: ['feed', 'a'] });
  now.mockReturnValue(4000);
  expect(purged.checkIfRecentlyPurged({ queryKey: ['feed', 'a'] })).toBe(true);
  now.mockReturnValue(4001);
  expect(purged.checkIfRecentlyPurged({ queryKey: ['feed', 'a'] })).toBe(false);
});

test('a family loaded after the client was created still registers its defaults', () => {
  const client = createQueryClient();
  // Registered after the client exists, and looked up by a longer key, so the defaults must reach
  // existing clients and match by prefix. The huge gcTime has to become infinity, because a timer
  // can't hold a delay above 2,147,483,647 ms.
  registerQueryDefaults(['late'], { staleTime: 7, gcTime: Number.MAX_SAFE_INTEGER });
  expect(client.defaultQueryOptions({ queryKey: ['late', 1] })).toMatchObject({
    staleTime: 7,
    gcTime: Number.POSITIVE_INFINITY,
  });
});

// Four attempts are the first one and three retries. A timeout or an abort is final.
test.each([
  ['was refused', { status: 500 }, 4],
  ['got no response', {}, 4],
  ['timed out', { hasTimedOut: true }, 1],
  ['was aborted', { wasAborted: true }, 1],
])('number of attempts for a read that %s', async (_, failure, expected) => {
  jest.useFakeTimers();
  const client = createQueryClient();
  const read = jest.fn().mockRejectedValue(new VellomireApiError({ endpointName: 'getUser', ...failure }));
  void client.prefetchQuery({ queryKey: ['user'], queryFn: read });
  // Long enough on the fake clock for all retries and the pauses between them.
  await jest.advanceTimersByTimeAsync(60_000);
  // Restored before the assertion, so a failure there can't leave fake timers to later tests.
  jest.useRealTimers();
  expect(read).toHaveBeenCalledTimes(expected);
  client.clear();
});

test('purged entries are removed, or refetched if observed', async () => {
  let reads = 0;
  const counts = recordFamily({
    // The id is optional so that a purge without one gets the key ['count'], which covers every
    // entry of the family.
    key: ({ id }: { id?: number }) => compactQueryKey(['count', id]),
    fetch: async (_, _parameters: { id: number }) => ++reads,
  });
  const client = createQueryClient();
  const { result, unmount } = await renderHook(
    () => ({ count: counts.useNonSuspense({ id: 1 }).data, purge: counts.usePurge() }),
    {
      wrapper: ({ children }: PropsWithChildren) => (
        <QueryClientProvider client={client}>{children}</QueryClientProvider>
      ),
    },
  );
  // No component observes this entry, so the purge should remove it, whereas the entry for id 1 is
  // read again.
  client.setQueryData(counts.buildKey({ id: 2 }), 0);
  await act(() => result.current.purge());
  // The mount made the first read and the purge the second.
  expect(result.current.count).toBe(2);
  expect(client.getQueryState(counts.buildKey({ id: 2 }))).toBeUndefined();
  await unmount();
  client.clear();
});

// The first response may predate the change that caused the invalidation, so it must not be the
// final answer.
test('an invalidation during the first fetch triggers another fetch', async () => {
  const client = createQueryClient();
  const responses: ((likes: number) => void)[] = [];
  const read = () => new Promise<number>(resolve => responses.push(resolve));
  const observer = new QueryObserver(client, { queryKey: ['likes'], queryFn: read });
  const stop = observer.subscribe(() => {});

  // Not awaited yet: no read settles until the test answers it, so waiting here would never end.
  const invalidated = client.invalidateQueries({ queryKey: ['likes'] });
  responses[0]?.(1);
  // The second read starts only some time after the first answer, hence the polling.
  await eventually(() => expect(responses).toHaveLength(2));
  responses[1]?.(2);
  await invalidated;
  expect(client.getQueryData(['likes'])).toBe(2);
  stop();
  client.clear();
});
