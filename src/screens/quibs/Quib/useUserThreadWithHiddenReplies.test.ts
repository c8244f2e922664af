/*
 * Runs the hook together with the real thread query against stubbed responses. The tests follow
 * the order in which a thread unfolds: main pages, then the offer of hidden replies, then those
 * replies on request, and what a refresh resets. Besides the drawn rows they check the requests
 * made.
 */
import { act, waitFor } from '@testing-library/react-native';
import { useNonSuspenseThread } from '@/api/quibs/threads';
import { makeQuib } from '@/testing/makeQuib';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { useUserThreadWithHiddenReplies } from './useUserThreadWithHiddenReplies';

/**
 * All of these reply to a, the focused quib; `count` is what the backend claims, not what is
 * loaded.
 */
const reply = (hash: string, count = 0) => makeQuib({ hash, parentHash: 'a', replies: { count } });

/**
 * Wires the query to the hook in the way a screen would, without a cached quib, so no rows exist
 * until the first response.
 */
const openThread = (responses: StubResponses) =>
  renderWithApi(() => {
    const { data, hasNextPage, fetchNextPage, refetch } = useNonSuspenseThread({ quibHash: 'a' });
    return useUserThreadWithHiddenReplies({
      focusedQuibHashPrefix: 'a',
      cachedFocusedQuib: undefined,
      mainData: data,
      mainHasNextPage: hasNextPage,
      mainFetchNextPage: fetchNextPage,
      mainRefetch: refetch,
    });
  }, responses);

type Thread = Awaited<ReturnType<typeof openThread>>['result'];
/**
 * Lists quibs by hash and the header with its state.
 */
const drawn = ({ current }: Thread) =>
  current.threadItems.map(item =>
    item.type === 'quib' ? item.wrappedQuib.quib.hash : `header ${item.hiddenRepliesVisible}`,
  );

const hidden = 'GET /v1/user-thread-hidden-replies';

test('the next page of a thread comes before its hidden replies are offered', async () => {
  // The tests replace entries of this object later on, which changes the answer to the next
  // request.
  const responses: StubResponses = {
    'GET /v2/thread-quibs': {
      body: {
        result: { quibs: [makeQuib({ hash: 'a' }), reply('x')], hasHiddenReplies: true },
        next: { cursor: 'second' },
      },
    },
  };
  const { result, requests } = await openThread(responses);
  await waitFor(() => expect(drawn(result)).toEqual(['a', 'x']));
  // The cursor promises another page, so the header isn't offered yet although the thread has
  // hidden replies.
  expect(result.current.hasNextPage).toBe(true);

  // No cursor this time, which makes this the last main page.
  responses['GET /v2/thread-quibs'] = { body: { result: { quibs: [reply('y')] } } };
  await act(() => result.current.fetchNextPage());
  expect(drawn(result)).toEqual(['a', 'x', 'y', 'header false']);
  expect(result.current.hasNextPage).toBe(false);
  // Offering the hidden replies does not load them by itself.
  expect(requests.filter(request => request.startsWith(hidden))).toEqual([]);
});

test('hidden replies are prefetched at the end of the thread, shown on request, and hidden again by a refresh', async () => {
  const { result, requests } = await openThread({
    'GET /v2/thread-quibs': {
      body: { result: { quibs: [makeQuib({ hash: 'a' })], hasHiddenReplies: true } },
    },
    [hidden]: { body: { result: { quibs: [reply('h')] } } },
  });
  // Counts the requests for hidden replies so far.
  const readings = () => requests.filter(request => request.startsWith(hidden)).length;
  await waitFor(() => expect(drawn(result)).toEqual(['a', 'header false']));

  // The main thread has no further page, so this call fetches the hidden replies instead. They
  // stay undrawn until asked for.
  await act(() => result.current.fetchNextPage());
  expect([drawn(result), readings()]).toEqual([['a', 'header false'], 1]);
  // Shows the prefetched replies at once; the count below stays at 1.
  await act(async () => result.current.showHiddenReplies());
  expect(drawn(result)).toEqual(['a', 'header true', 'h']);
  // The hidden replies came without a cursor, so there is nothing left to request.
  await act(() => result.current.fetchNextPage());
  expect(readings()).toBe(1);

  // A refresh closes the hidden replies again, and opening them afterwards takes a second request.
  await act(() => result.current.refetch());
  expect(drawn(result)).toEqual(['a', 'header false']);
  await act(async () => result.current.showHiddenReplies());
  await waitFor(() => expect(drawn(result)).toEqual(['a', 'header true', 'h']));
  expect(readings()).toBe(2);
});

test('nested replies load page by page, and are cleared by a refresh', async () => {
  // x claims 3 replies, none of which is loaded, so its row starts with a link.
  const thread = [makeQuib({ hash: 'a' }), reply('x', 3)];
  const inner = (hash: string) => makeQuib({ hash, parentHash: 'x' });
  const responses: StubResponses = { 'GET /v2/thread-quibs': { body: { result: { quibs: thread } } } };
  const { result, requests } = await openThread(responses);
  await waitFor(() => expect(drawn(result)).toEqual(['a', 'x']));

  const showMore = () =>
    act(async () => {
      // The link is on the last row of a run. Once y is loaded that row is y, but its link still
      // loads replies of x.
      const last = result.current.threadItems.at(-1);
      await (last?.type === 'quib' && last.wrappedQuib.showMoreInfo?.onPress?.());
    });
  // The answer repeats a and x, which must not be drawn twice. Its cursor leads to the page with
  // z.
  responses['GET /v2/thread-quibs'] = {
    body: { result: { quibs: [...thread, inner('y')] }, next: { cursor: 'second' } },
  };
  await showMore();
  expect(drawn(result)).toEqual(['a', 'x', 'y']);
  responses['GET /v2/thread-quibs'] = { body: { result: { quibs: [inner('z')] } } };
  await showMore();
  expect(drawn(result)).toEqual(['a', 'x', 'y', 'z']);
  // The second press continues from the cursor of the first response.
  expect(requests.at(-1)).toContain('cursor=second');
  // The last page had no cursor, so the link is gone although x claims 3 replies and has 2. The
  // press does nothing, leaving three requests: the thread and two pages for x.
  await showMore();
  expect(requests).toHaveLength(3);

  responses['GET /v2/thread-quibs'] = { body: { result: { quibs: thread } } };
  await act(() => result.current.refetch());
  // y and z came from presses on the link, and the refresh forgets them.
  expect(drawn(result)).toEqual(['a', 'x']);
});
