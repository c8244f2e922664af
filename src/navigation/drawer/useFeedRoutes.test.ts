import { act, renderHook } from '@testing-library/react-native';
import type { FeedSummary } from '@/api/records/FeedSummary';
import { useFeedRoutes } from './useFeedRoutes';

const mockFeeds = ['walks', 'kitchen', 'books'].map((key, favoritePosition) => ({
  key,
  name: key,
  viewerContext: { favoritePosition },
})) as FeedSummary[];
const mockSetPosition = jest.fn();
const mockRemove = jest.fn(async (_favorite: object) => {});
const mockShow = jest.fn();

jest.mock('@/api/feed/feedSummaries', () => ({
  useNonSuspenseFeedSummaries: () => ({ data: mockFeeds, isError: false }),
  useRefetchFeedSummaries: () => () => {},
}));
jest.mock('@/api/feed/favoriteFeeds', () => ({
  useAddFavoriteFeed: () => async () => {},
  useRemoveFavoriteFeed: () => mockRemove,
  useSetFavoriteFeedPosition: () => mockSetPosition,
}));
jest.mock('@/components/toasts/useRootToast', () => ({ useRootToast: () => ({ show: mockShow }) }));

const open = async () => {
  const { result } = await renderHook(useFeedRoutes);
  return { result, getOrder: () => result.current.sections?.favorites.map(({ key }) => key).join(' ') };
};

it('the star removes a favourite, and re-adding it puts it last', async () => {
  const { result, getOrder } = await open();
  await act(() => result.current.toggleFavorite('kitchen'));
  expect(getOrder()).toBe('walks books');
  expect(mockRemove).toHaveBeenCalledWith({ feedKey: 'kitchen' });
  await act(() => result.current.toggleFavorite('kitchen'));
  expect(getOrder()).toBe('walks books kitchen');
});

it('rolls back a reorder that the backend rejects', async () => {
  const { result, getOrder } = await open();

  // The backend's list arrives some time after the reorder.
  mockSetPosition.mockResolvedValueOnce(undefined);
  await act(() => result.current.moveFavorite('books', 0));
  expect(getOrder()).toBe('books walks kitchen');

  mockSetPosition.mockRejectedValueOnce(new Error('refused'));
  await act(() => result.current.moveFavorite('books', 2));
  expect(getOrder()).toBe('books walks kitchen');
  expect(mockShow).toHaveBeenCalledWith('Failed to update favorites', { type: 'danger' });
});
