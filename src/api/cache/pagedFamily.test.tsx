/*
 * Tests a paged family built from a small fake backend: how a list ends, how a refresh starts it
 * over, and what a purging reader shows when it mounts.
 */
import { act, waitFor } from '@testing-library/react-native';
import { Fragment } from 'react';
import { renderWithApi } from '@/testing/renderWithApi';
import { pagedFamily } from './family';

const { useNonSuspense, usePurged, useRefreshFirstPage } = pagedFamily({
  key: () => ['letters'],
  // The first request has no cursor and falls back to 'a', whose page points to 'b'; the page for
  // 'b' points to 'end'. The full list is therefore two pages of one item each.
  fetch: async (_tools, _: object, cursor = 'a') => ({
    items: [{ id: cursor }],
    next: { cursor: cursor === 'a' ? 'b' : 'end' },
  }),
  itemsOf: page => page.items,
  idOf: (item: { id: string }) => item.id,
  nextCursorOf: ({ next }) => (next.cursor === 'end' ? undefined : next.cursor),
});

test("a list ends by its family's own rule, and a first-page refresh starts it over", async () => {
  const { result } = await renderWithApi(() => {
    const list = useNonSuspense();
    return { ...list, refresh: useRefreshFirstPage({}, list.refetch) };
  }, {});
  await waitFor(() => expect(result.current.hasNextPage).toBe(true));
  await act(() => result.current.fetchNextPage());
  expect(result.current).toMatchObject({ flatData: [{ id: 'a' }, { id: 'b' }], hasNextPage: false });
  // The refresh leaves one page, whose next cursor is 'b', so there is a next page again.
  await act(() => result.current.refresh());
  expect(result.current).toMatchObject({ flatData: [{ id: 'a' }], hasNextPage: true });
});

test.each([
  [true, 1],
  [false, 2],
])('a purged reader with shouldPurge %s mounts with %i pages', async (shouldPurge, pageCount) => {
  let mountKey = 'first';
  // Held in a variable so that the second mount can run a different hook; the changed key forces a
  // new mount, so hook order is not violated.
  let useList: () => { data?: { pages: unknown[] }; fetchNextPage: () => Promise<void> } = useNonSuspense;
  const { result, rerender } = await renderWithApi(
    () => useList(),
    {},
    children => <Fragment key={mountKey}>{children}</Fragment>,
  );
  await waitFor(() => expect(result.current.data).toBeDefined());
  await act(() => result.current.fetchNextPage());

  mountKey = 'second';
  useList = () => usePurged({}, { shouldPurge });
  await rerender(undefined);
  // Checked without waiting, so the cut must already be visible once the new mount has rendered.
  expect(result.current.data?.pages).toHaveLength(pageCount);
});
