import type { FeedSummary } from '@/api/records/FeedSummary';

export type FeedSections = Record<'favorites' | 'active' | 'all', FeedSummary[]>;

const favoritePositionOf = ({ viewerContext }: FeedSummary) => viewerContext?.favoritePosition ?? -1;

/** The keys of the favourites, in the user's own order. */
export const favoriteKeysOf = (feeds: readonly FeedSummary[]) =>
  feeds
    .filter(feed => favoritePositionOf(feed) >= 0)
    .sort((a, b) => favoritePositionOf(a) - favoritePositionOf(b))
    .map(({ key }) => key);

/** Puts each feed in one section: favourites, feeds with unread quibs, or the rest. */
export const sortFeeds = (
  feeds: readonly FeedSummary[],
  favoriteKeys: readonly string[] = favoriteKeysOf(feeds),
): FeedSections => {
  const others = feeds.filter(({ key }) => !favoriteKeys.includes(key));
  const isActive = ({ viewerContext }: FeedSummary) => !!viewerContext?.hasUnseenItems;
  const activityRankOf = ({ viewerContext }: FeedSummary) => viewerContext?.activityRank ?? 0;
  return {
    favorites: favoriteKeys.flatMap(favorite => feeds.find(({ key }) => key === favorite) ?? []),
    active: others.filter(isActive).sort((a, b) => activityRankOf(a) - activityRankOf(b)),
    all: others
      .filter(feed => !isActive(feed))
      .sort((a, b) => (a.sectionRank ?? 0) - (b.sectionRank ?? 0) || a.name.localeCompare(b.name)),
  };
};
