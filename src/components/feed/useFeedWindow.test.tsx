/*
 * Checks the feed window hook against a stubbed feed endpoint: how many rows it reveals, when it
 * requests another page, and which objects keep their identity. Where order matters, the stub
 * takes its pages off a queue, so the nth request gets the nth page. In each test an empty act
 * lets the opening page arrive before the window is used.
 */
import { act } from '@testing-library/react-native';
import { buildFeedItemsKey } from '@/api/feed/feedItems';
import { makeQuib } from '@/testing/makeQuib';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { useFeedWindow } from './useFeedWindow';

const feedItems = 'POST /v2/feed-items';

const pageOf = (from: number, count: number) => ({
  body: {
    result: {
      latestMainQuibTimestamp: 100,
      items: Array.from({ length: count }, (_, index) => {
        // Numbers become distinct hashes, so pageOf(12, 3) runs from 0x00000012ff to 0x00000014ff
        // and doesn't overlap pageOf(0, 12).
        const hash = `0x${String(from + index).padStart(8, '0')}ff`;
        return { id: hash, quib: makeQuib({ hash }) };
      }),
    },
  },
});

/** Twelve quibs, then three, then the end. */
const responses = (): StubResponses => {
  const pages = [pageOf(0, 12), pageOf(12, 3), pageOf(0, 0)];
  return { [feedItems]: () => pages.shift() ?? { status: 500 } };
};

const open = (given: StubResponses) =>
  renderWithApi(() => useFeedWindow({ feedKey: 'home', feedType: 'default' }), given);

test('reveals rows in steps, and fetches a page only when all loaded rows are shown', async () => {
  const { result, requests } = await open(responses());
  const showMore = () => act(async () => result.current.showMore());
  await act(async () => {});
  expect(result.current.rows).toHaveLength(5);

  await showMore();
  expect(result.current.rows).toHaveLength(10);
  expect(requests).toHaveLength(1);

  // Ten shown plus a step of five passes the twelve loaded, so this reveal also fetches the second
  // page.
  await showMore();
  expect(result.current.rows).toHaveLength(15);
  expect(requests).toHaveLength(2);

  await showMore();
  expect(result.current.hasNextPage).toBe(false);
  await showMore();
  expect(requests).toHaveLength(3);
});

test('a fully shown list keeps the same rows array, or it would report its end in a loop', async () => {
  const { result } = await open(responses());
  await act(async () => {});
  for (let step = 0; step < 3; step += 1) await act(async () => result.current.showMore());
  const { rows } = result.current;
  // The window already allows twenty rows for fifteen loaded, so only the count grows here.
  await act(async () => result.current.showMore());
  expect(result.current.rows).toBe(rows);
});

test('a page requested during a refresh waits for it instead of cancelling it', async () => {
  let respondToRefresh = () => {};
  const refreshed = new Promise<ReturnType<typeof pageOf>>(resolve => {
    respondToRefresh = () => resolve(pageOf(0, 1));
  });
  const pages = [pageOf(10, 5), refreshed, pageOf(20, 3)];
  const { result, requests } = await open({ [feedItems]: () => pages.shift() ?? { status: 500 } });
  await act(async () => {});
  // Not awaited, since its response is held back until respondToRefresh runs.
  await act(async () => void result.current.refresh());
  await act(async () => result.current.showMore());
  expect(requests).toHaveLength(2);
  await act(async () => respondToRefresh());
  // One refreshed row, the five already loaded and three from the page that waited.
  expect(result.current.rows).toHaveLength(9);
});

test('unchanged items keep their identity after a refetch', async () => {
  const { result, queryClient } = await open({ [feedItems]: () => pageOf(0, 3) });
  await act(async () => {});
  const [top] = result.current.rows;
  // The stub builds new objects for the refetch, so toBe proves that the old ones were kept.
  await act(() => queryClient.refetchQueries({ queryKey: buildFeedItemsKey({}) }));
  expect(result.current.rows[0]).toBe(top);
});
