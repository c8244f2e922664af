import { act, renderHook } from '@testing-library/react-native';
import { useEndReached } from './useEndReached';

const openList = async () => {
  const loadMore = jest.fn();
  const { result, rerender } = await renderHook((rows: number[]) => useEndReached(rows, loadMore), {
    initialProps: [],
  });
  const reachEnd = () => act(() => result.current.endProps.onEndReached());
  /** Like a list at its end, which reports it again after each page. */
  const receivePages = async (rowCounts: number[]) => {
    for (const count of rowCounts) {
      await rerender(Array(count).fill(0));
      await reachEnd();
    }
  };
  return { result, loadMore, reachEnd, receivePages };
};

test('keeps paging as long as some pages add rows', async () => {
  const { loadMore, receivePages } = await openList();
  await receivePages([5, 5, 5, 6, 6, 6, 7]);
  expect(loadMore).toHaveBeenCalledTimes(7);
});

test('pauses after three pages without a new row, until the reader drags or scrolls back to the end', async () => {
  const { result, loadMore, reachEnd, receivePages } = await openList();
  await receivePages([5, 5, 5, 5, 5]);
  expect(loadMore).toHaveBeenCalledTimes(3);
  expect(result.current.isPaused).toBe(true);

  await act(() => result.current.endProps.onScrollBeginDrag?.());
  expect(result.current.isPaused).toBe(false);
  await receivePages([5, 5, 5]);
  expect(loadMore).toHaveBeenCalledTimes(6);

  await reachEnd();
  expect(loadMore).toHaveBeenCalledTimes(7);
});
