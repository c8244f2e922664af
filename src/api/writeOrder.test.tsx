/*
 * Fires two position writes without waiting in between, and checks that the stubbed server stores
 * them in the order of the calls. The hook names each move after its endpoint, so one test body
 * both picks the move and stubs the request that it sends.
 */
import { act } from '@testing-library/react-native';
import { renderWithApi } from '@/testing/renderWithApi';
import { sleep } from '@/utilities/scheduling';
import { useSetFavoriteFeedPosition } from './feed/favoriteFeeds';
import { useSetUserQuibActionPosition } from './quibs/installedActions';

const useMoves = () => {
  const moveFeed = useSetFavoriteFeedPosition();
  const moveAction = useSetUserQuibActionPosition();
  return {
    'PATCH /v2/favorite-feeds': (position: number) => moveFeed({ feedKey: 'walks', position }),
    'PATCH /v2/user-quib-actions': (position: number) => moveAction({ actionId: 'a1', position }),
  };
};

test.each(['PATCH /v2/favorite-feeds', 'PATCH /v2/user-quib-actions'] as const)(
  '%s arrives in the order of the moves, however slow the first one is',
  async operation => {
    const stored: number[] = [];
    const { result } = await renderWithApi(useMoves, {
      [operation]: async body => {
        const { position } = body as { position: number };
        // Position 1 takes 50 ms to store and position 2 none, so requests sent side by side would
        // end as [2, 1].
        await sleep(position === 1 ? 50 : 0);
        stored.push(position);
        return {};
      },
    });
    const move = result.current[operation];
    await act(() => Promise.all([move(1), move(2)]));
    expect(stored).toEqual([1, 2]);
  },
);
