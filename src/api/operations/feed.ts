import type { QuibViewEvent } from '@/analytics/InternalEventBatcher';
import type { FeedItemsResult, FeedSortMode } from '@/api/records/FeedItem';
import type { FeedSummary } from '@/api/records/FeedSummary';
import { bare, post, put } from './operation';

export const feedOperations = {
  getFeedItems: post<
    {
      feedKey: string;
      feedType: string;
      olderThan?: number;
      latestMainQuibTimestamp?: number;
      excludeItemIdPrefixes?: string[];
      quibViewEvents?: QuibViewEvent[];
      updateState?: boolean;
      includeUserSuggestions?: boolean;
      sortMode?: FeedSortMode;
    },
    FeedItemsResult
  >('/v2/feed-items'),
  setFeedSeen: put<{
    feeds: { feedKey: string; feedType: string; latestItemTimestamp?: number; accessTimestamp: number }[];
  }>('/v2/feed-seen'),
  getFeedSummaries: bare.get<{ feedSummaries: FeedSummary[] }>('/v2/feeds'),
};
