/*
 * Tests the quib write hooks against stubbed responses and the real global quib cache. A table of
 * cases checks that each write shows at once, rolls back on failure and holds on success. Separate
 * tests cover a like racing older responses, the errors thrown, and pinning in a cached profile
 * page.
 */
import { act } from '@testing-library/react-native';
import { globalQuibs } from '@/api/cache/globalCaches';
import { createGlobalCacheUsage } from '@/api/cache/globalCacheUsage';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { RequibError, UpdateQuibLikeError } from '@/errors/errors';
import { makeQuib } from '@/testing/makeQuib';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import {
  useBookmarkQuib,
  useCreateQuibLike,
  useCreateRequib,
  useDeleteQuib,
  useDeleteQuibLike,
  useRemoveQuibBookmark,
  useTipQuib,
  useUndoRequib,
} from './quibActions';
import { usePinQuibOnUserProfile } from './quibCuration';

const useActions = () => ({
  like: useCreateQuibLike(),
  unlike: useDeleteQuibLike(),
  requib: useCreateRequib(),
  undoRequib: useUndoRequib(),
  bookmark: useBookmarkQuib(),
  removeBookmark: useRemoveQuibBookmark(),
  tip: useTipQuib(),
  remove: useDeleteQuib(),
  pin: usePinQuibOnUserProfile(),
});

type Actions = ReturnType<typeof useActions>;

const viewer = { viewerZun: 9, viewerUsername: 'me', viewerDisplayName: 'Me' };
/**
 * The requibber entry expected in the cache, made from the viewer fields above.
 */
const me = { zun: 9, username: 'me', displayName: 'Me' };

/**
 * Several rows test an edge as well as the change. Unlike starts from a count of 0 and must stay
 * there instead of going to -1. Undo starts with the viewer listed twice and must remove both,
 * with combinedRequibCount staying at 0. Bookmark starts without a bookmarkCount and must reach 1.
 * Tip adds 10 to both totals, 5 to 15 and 0 to 10. The like row carries requib: true to show that
 * other viewer flags survive.
 */
const cases: [
  name: string,
  operation: string,
  before: Partial<QuibRecord>,
  run: (actions: Actions, quib: QuibRecord) => Promise<unknown>,
  after: Partial<QuibRecord>,
][] = [
  [
    'like',
    'PUT /v2/quib-likes',
    { reactions: { count: 2 }, viewerContext: { reacted: false, requib: true } },
    ({ like }, quib) => like({ quib }),
    { reactions: { count: 3 }, viewerContext: { reacted: true, requib: true } },
  ],
  [
    'unlike',
    'DELETE /v2/quib-likes',
    { reactions: { count: 0 }, viewerContext: { reacted: true } },
    ({ unlike }, quib) => unlike({ quib }),
    { reactions: { count: 0 }, viewerContext: { reacted: false } },
  ],
  [
    'requib',
    'PUT /v2/requibs',
    { requibs: { count: 1 }, viewerContext: { requib: false } },
    ({ requib }, quib) => requib({ quib, ...viewer }),
    { requibs: { count: 2, requibbers: [me] }, viewerContext: { requib: true } },
  ],
  [
    'undo a requib',
    'DELETE /v2/requibs',
    { requibs: { count: 1, requibbers: [me, me] }, combinedRequibCount: 0, viewerContext: { requib: true } },
    ({ undoRequib }, quib) => undoRequib({ quib, viewerZun: 9 }),
    { requibs: { count: 0, requibbers: [] }, combinedRequibCount: 0, viewerContext: { requib: false } },
  ],
  [
    'bookmark',
    'PUT /v2/bookmarked-quibs',
    { viewerContext: { bookmarked: false } },
    ({ bookmark }, quib) => bookmark({ quib }),
    { bookmarkCount: 1, viewerContext: { bookmarked: true } },
  ],
  [
    'remove a bookmark',
    'DELETE /v2/bookmarked-quibs',
    { bookmarkCount: 1, viewerContext: { bookmarked: true } },
    ({ removeBookmark }, quib) => removeBookmark({ quib }),
    { bookmarkCount: 0, viewerContext: { bookmarked: false } },
  ],
  [
    'tip',
    'POST /v2/quib-tips',
    { zintsTipped: 5, viewerContext: { zintsTipped: 0 } },
    ({ tip }, quib) => tip({ quib, zintsAmount: 10 }),
    { zintsTipped: 15, viewerContext: { zintsTipped: 10 } },
  ],
  [
    'delete',
    'DELETE /v2/quibs',
    { deleted: false },
    ({ remove }, quib) => remove({ quib }),
    { deleted: true },
  ],
];

const start = async (quib: QuibRecord, responses: StubResponses) => {
  const { result, queryClient } = await renderWithApi(useActions, responses);
  globalQuibs.merge(queryClient, quib);
  // The global cache keeps separate entries for a quib and its requib form; this reads either one.
  const read = (requib = false) => globalQuibs.read(queryClient, { hash: quib.hash, requib });
  return { result, queryClient, read };
};

test.each(cases)('%s updates every entry optimistically and rolls back on failure', async (...given) => {
  const [, operation, before, run, after] = given;
  const quib = makeQuib(before);
  const responses: StubResponses = { [operation]: { status: 500, body: { errors: [{ message: 'no' }] } } };
  const { result, read } = await start(quib, responses);

  // The catch is attached at once and turns the rejection into a value, so it can be inspected
  // later without counting as unhandled.
  const running = run(result.current, quib).catch((error: unknown) => error);
  // Runs before anything is awaited, so the hook must write both entries synchronously.
  expect([read(), read(true)]).toEqual([expect.objectContaining(after), expect.objectContaining(after)]);
  const error = await act(() => running);
  expect(error).toBeInstanceOf(Error);
  expect(read()).toMatchObject(before);

  // Changes the object already given to the stub, so the same rendered hooks now meet a success.
  responses[operation] = { body: { result: {} } };
  await act(() => run(result.current, quib));
  expect(read()).toMatchObject(after);
});

test('a like holds against responses from before the end of its write, however long that takes', async () => {
  // Freezes the clock at 0, so the test alone decides how much time passes.
  const now = jest.spyOn(Date, 'now').mockReturnValue(0);
  const quib = makeQuib({ viewerContext: { reacted: false } });
  // Lets the test hold the write open and end it when it chooses.
  const written = Promise.withResolvers<object>();
  const { result, queryClient, read } = await start(quib, { 'PUT /v2/quib-likes': () => written.promise });
  const isLikedAfterResponse = () => {
    // Plays a server response that still says reacted: false.
    globalQuibs.mergeBatch(queryClient, createGlobalCacheUsage(), [quib]);
    return read()?.viewerContext?.reacted;
  };
  const liking = result.current.like({ quib });
  now.mockReturnValue(25_000);
  // The write has been open for 25 seconds and the like still holds.
  expect(isLikedAfterResponse()).toBe(true);
  written.resolve({});
  await act(() => liking);
  now.mockReturnValue(30_000);
  // This is 30 seconds after the start but 5 after the end, so protection must count from the end.
  expect(isLikedAfterResponse()).toBe(true);
  now.mockReturnValue(40_000);
  // At 15 seconds after the end the response wins again.
  expect(isLikedAfterResponse()).toBe(false);
  // Gives later tests the real clock back.
  now.mockRestore();
});

test('like and requib errors identify the quib', async () => {
  const quib = makeQuib();
  // With no stubbed responses, both writes fail.
  const { result } = await start(quib, {});
  await expect(result.current.like({ quib })).rejects.toBeInstanceOf(UpdateQuibLikeError);
  await expect(result.current.requib({ quib, ...viewer })).rejects.toMatchObject({
    quibHash: quib.hash,
    zun: 1,
  });
  // Repeats the call because the assertion above checks the fields and not the class.
  await expect(result.current.requib({ quib, ...viewer })).rejects.toBeInstanceOf(RequibError);
});

test('a quib pinned to the profile moves to the top of its page and replaces the previous pin, unless the write fails', async () => {
  const [old, pinned, other] = [
    makeQuib({ hash: '0x1', timestamp: 1, pinned: true }),
    makeQuib({ hash: '0x2', timestamp: 2 }),
    makeQuib({ hash: '0x3', timestamp: 3 }),
  ];
  const responses: StubResponses = {};
  const { result, queryClient, read } = await start(old, responses);
  const next = { cursor: 'more' };
  // The page starts as 0x1, 0x3, 0x2, with the old pin first and the new one last.
  queryClient.setQueryData(['userQuibs', 1], {
    pages: [{ result: { quibs: [old, other, pinned] }, next }],
    pageParams: [null],
  });

  // The missing stub answers 404. The old pin must survive, and the list must be marked for
  // refetching.
  await expect(result.current.pin({ quib: pinned })).rejects.toMatchObject({ status: 404 });
  expect(read()?.pinned).toBe(true);
  expect(queryClient.getQueryState(['userQuibs', 1])?.isInvalidated).toBe(true);

  responses['PUT /v2/user-profile-pinned-quibs'] = {};
  await act(() => result.current.pin({ quib: pinned }));
  // 0x2 leads as the pin and the rest follow newest first: 0x3 with timestamp 3, then the unpinned
  // 0x1 with timestamp 1. The page's next cursor must survive.
  expect(queryClient.getQueryData(['userQuibs', 1])).toMatchObject({
    pages: [{ next, result: { quibs: [{ hash: '0x2', pinned: true }, { hash: '0x3' }, { hash: '0x1' }] } }],
  });
  expect(globalQuibs.read(queryClient, { hash: '0x1' })?.pinned).toBe(false);
});
