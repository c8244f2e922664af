import { useState } from 'react';
import {
  useAddFavoriteFeed,
  useRemoveFavoriteFeed,
  useSetFavoriteFeedPosition,
} from '@/api/feed/favoriteFeeds';
import { useNonSuspenseFeedSummaries, useRefetchFeedSummaries } from '@/api/feed/feedSummaries';
import type { FeedSummary } from '@/api/records/FeedSummary';
import { useRootToast } from '@/components/toasts/useRootToast';
import { favoriteKeysOf, sortFeeds } from './sortFeeds';

const noFeeds: FeedSummary[] = [];

const moveTo = (keys: readonly string[], key: string, position: number) => {
  const others = keys.filter(other => other !== key);
  return [...others.slice(0, position), key, ...others.slice(position)];
};

/** The drawer's feeds by section (empty while loading), and the actions that edit favourites. */
export const useFeedRoutes = () => {
  const { data: feeds = noFeeds, isError } = useNonSuspenseFeedSummaries();
  const refetch = useRefetchFeedSummaries();
  const addFavorite = useAddFavoriteFeed();
  const removeFavorite = useRemoveFavoriteFeed();
  const setPosition = useSetFavoriteFeedPosition();
  const toast = useRootToast();

  // The optimistic order, kept until the backend returns a new list and rolled back on failure.
  const [change, setChange] = useState<{ favoriteKeys: string[]; of: FeedSummary[] }>();
  const favoriteKeys = change?.of === feeds ? change.favoriteKeys : favoriteKeysOf(feeds);
  const apply = async (changedKeys: string[], write: Promise<unknown>) => {
    const changed = { favoriteKeys: changedKeys, of: feeds };
    setChange(changed);
    try {
      await write;
    } catch {
      setChange(current => (current === changed ? change : current));
      toast.show('Failed to update favorites', { type: 'danger' });
    }
  };

  return {
    sections: feeds === noFeeds ? undefined : sortFeeds(feeds, favoriteKeys),
    hasFailed: isError,
    refetch,
    toggleFavorite: (feedKey: string) =>
      favoriteKeys.includes(feedKey)
        ? apply(
            favoriteKeys.filter(key => key !== feedKey),
            removeFavorite({ feedKey }),
          )
        : apply([...favoriteKeys, feedKey], addFavorite({ feedKey })),
    moveFavorite: (feedKey: string, position: number) =>
      apply(moveTo(favoriteKeys, feedKey, position), setPosition({ feedKey, position })),
  };
};
