/*
 * Checks paging through the likes list against a fake backend: items from successive pages are
 * joined, the cursor is passed on, and no request follows the last page.
 */
import { act, waitFor } from '@testing-library/react-native';
import { renderWithApi } from '@/testing/renderWithApi';
import { useQuibLikesWithRefreshOnMount } from './quibLists';

const ofQuib = { quibHash: 'a' };
const likedBy = (...zuns: number[]) => ({ likes: zuns.map(zun => ({ reactor: { zun } })) });

test('a list loads page by page, and stops requesting at its end', async () => {
  // The second page has no `next`, which marks the end of the list.
  const pages = [{ result: likedBy(1, 2), next: { cursor: 'second' } }, { result: likedBy(3) }];
  const { result, requests } = await renderWithApi(() => useQuibLikesWithRefreshOnMount(ofQuib), {
    'GET /v2/quib-likes': () => ({ body: pages.shift() }),
  });
  await waitFor(() => expect(result.current?.flatData).toHaveLength(2));
  await act(() => result.current.fetchNextPage());
  // This extra call comes after the last page and must not reach the backend.
  await act(() => result.current.fetchNextPage());
  expect(result.current.flatData?.map(({ reactor }) => reactor.zun)).toEqual([1, 2, 3]);
  // Compared exactly, so a third request would fail the test.
  expect(requests).toEqual([
    'GET /v2/quib-likes?quibHash=a&limit=15',
    'GET /v2/quib-likes?cursor=second&quibHash=a&limit=15',
  ]);
});
