import { act, renderHook, waitFor } from '@testing-library/react-native';
import { storage } from '@/storage/syncStorage';
import { renderWithApi } from '@/testing/renderWithApi';
import { useRecentSearchQueries } from './recentSearchQueries';
import { useSearchSummary } from './search';
import { useNonSuspenseSearchUsers } from './searchUsers';

test('blank searches send nothing, and a search without the viewer has its own entry', async () => {
  const { result, requests } = await renderWithApi(
    () => {
      useSearchSummary({ q: '', maxChannels: 6, maxUsers: 6 });
      return [
        useNonSuspenseSearchUsers({ q: '  ' }).flatData,
        useNonSuspenseSearchUsers({ q: 'a' }).flatData,
        useNonSuspenseSearchUsers({ q: 'a', limit: 20 }).flatData,
        useNonSuspenseSearchUsers({ q: 'a', excludeSelf: true }).flatData,
      ];
    },
    { 'GET /v2/search-users': { body: { result: { users: [{ zun: 2 }] } } } },
  );
  await waitFor(() => expect(result.current.map(users => users?.length)).toEqual([0, 1, 1, 1]));
  expect(requests).toEqual([
    expect.stringContaining('excludeSelf=false'),
    expect.stringContaining('excludeSelf=true'),
  ]);
});

test('recent searches keep the last three distinct texts of each account, and survive a corrupt value', async () => {
  storage.set('recentSearchQueries-1', '{"not');
  const { result, rerender } = await renderHook(useRecentSearchQueries, { initialProps: 1 });
  expect(result.current.getRecentSearchQueries()).toEqual([]);
  await act(() => {
    for (const q of ['a', 'b', 'B', 'd', 'b']) result.current.updateRecentSearchQueries({ q });
  });
  expect(result.current.getRecentSearchQueries()).toEqual(['d', 'B', 'b']);
  await act(() => result.current.clearRecentSearchQuery({ q: 'B' }));
  expect(result.current.getRecentSearchQueries()).toEqual(['d', 'b']);
  await rerender(2);
  expect(result.current.getRecentSearchQueries()).toEqual([]);
});
