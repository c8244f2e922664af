import { pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { Page } from '@/api/operations/operation';
import type { InputOf } from '@/api/operations/operations';
import type { QuibRecord } from '@/api/records/QuibRecord';

/** Ranking parameters; opaque to the client. */
type Tuning = Omit<InputOf<'getAdminFeed'>, keyof Page>;

type Unsent = {
  includeChannelQuibsFromUnfollowedUsers?: boolean;
  separateTrendingQuibs?: boolean;
  /** Change it to reload the feed. */
  updateTimestamp?: number;
};

export const adminFeed = pagedFamily({
  key: (asked: Tuning & Unsent) =>
    compactQueryKey([
      'adminFeed',
      asked.type,
      asked.zun,
      asked.demoteViewedQuibs,
      asked.spreadOutAuthors,
      asked.includeReplies,
      asked.minScoreForMediumDistChannels,
      asked.mutedKeywords,
      asked.includeChannelQuibsFromUnfollowedUsers,
      asked.includeTrendingQuibs,
      asked.separateTrendingQuibs,
      asked.requibsNumRequired,
      asked.followerLikedQuibsMinLikes,
      asked.includeHasReplyByFollowed,
      asked.hasReplyByFollowedMinTotalRepliesEngagement,
      asked.includeBoosted,
      asked.explorationCoefficient,
      asked.ordering,
      asked.updateTimestamp,
    ]),
  fetch: async ({ apiClient, merge }, parameters: Tuning & Unsent & { limit?: number }, cursor) => {
    const {
      includeChannelQuibsFromUnfollowedUsers: _unfollowed,
      separateTrendingQuibs: _trending,
      updateTimestamp: _updated,
      limit = 15,
      ...tuning
    } = parameters;
    const { data } = await apiClient.getAdminFeed({ cursor, limit, ...tuning });
    merge.quibs(data.result.feed.map(entry => entry.quib));
    return data;
  },
  itemsOf: page => page.result.feed,
  idOf: (entry: { quib: QuibRecord }) => entry.quib.hash,
});
