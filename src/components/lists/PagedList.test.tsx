import { renderHook } from '@testing-library/react-native';
import { usePagedListProps } from './PagedList';

test('an item that two pages hold gets one row', async () => {
  const { result } = await renderHook(() =>
    usePagedListProps({
      name: 'Letters',
      items: ['a', 'b', 'b', 'c'],
      keyExtractor: letter => letter,
      renderItem: () => null,
      emptyMessage: '',
      query: { refetch: () => {}, fetchNextPage: () => {}, isFetchingNextPage: false },
    }),
  );
  expect(result.current.data).toEqual(['a', 'b', 'c']);
});
