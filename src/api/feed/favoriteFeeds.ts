import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useFamilyTools } from '@/api/cache/family';
import { globalChannels } from '@/api/cache/globalCaches';
import { undoOnFailure } from '@/api/cache/undoOnFailure';
import { useRefetchFeedSummaries } from './feedSummaries';

const noFavorite = -1;
/** Behind all others, until the backend says where the new favourite stands. */
const lastPosition = 1000;

/** The backend orders the favourites a moment after a change. */
const refetchDelay = { ofChange: 1000, ofOrder: 3000 };

const useChangeFavorite = () => {
  const { queryClient } = useFamilyTools();
  const { trackEvent } = useAnalytics();
  const refetchFeedSummaries = useRefetchFeedSummaries();
  return (key: string, { from, to, call }: { from: number; to: number; call: () => Promise<unknown> }) =>
    undoOnFailure(
      async () => {
        const toggle = to === noFavorite ? 'off' : 'on';
        trackEvent(SharedAmpEvent.ToggleChannelFavorite, { toggle, channelKey: key });
        await call();
        setTimeout(refetchFeedSummaries, refetchDelay.ofChange);
      },
      globalChannels.update(
        queryClient,
        { key, viewerContext: { favoritePosition: to } },
        { key, viewerContext: { favoritePosition: from } },
      ),
    );
};

export const useAddFavoriteFeed = () => {
  const { apiClient } = useFamilyTools();
  const changeFavorite = useChangeFavorite();
  return ({ feedKey }: { feedKey: string }) =>
    changeFavorite(feedKey, {
      from: noFavorite,
      to: lastPosition,
      call: () => apiClient.addFavoriteFeed({ feedKey }),
    });
};

export const useRemoveFavoriteFeed = () => {
  const { apiClient } = useFamilyTools();
  const changeFavorite = useChangeFavorite();
  return ({ feedKey, favoritePosition }: { feedKey: string; favoritePosition: number }) =>
    changeFavorite(feedKey, {
      from: favoritePosition,
      to: noFavorite,
      call: () => apiClient.removeFavoriteFeed({ feedKey }),
    });
};

export const useSetFavoriteFeedPosition = () => {
  const { apiClient } = useFamilyTools();
  const refetchFeedSummaries = useRefetchFeedSummaries();
  return async (move: { feedKey: string; position: number; moveCurrentToPosition?: boolean }) => {
    await apiClient.setFavoriteFeedPosition(move);
    setTimeout(refetchFeedSummaries, refetchDelay.ofOrder);
  };
};
