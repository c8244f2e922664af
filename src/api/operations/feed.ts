import { bare, post, put } from './operation';

export const feedOperations = {
  getFeedItems: post<{
    feedKey: string;
    feedType: string;
    olderThan?: number;
    latestMainQuibTimestamp?: number;
    excludeItemIdPrefixes?: string[];
    quibViewEvents?: unknown[];
    updateState?: boolean;
    includeUserSuggestions?: boolean;
    sortMode?: string;
  }>('/v2/feed-items'),
  setFeedSeen: put<{
    feeds: { feedKey: string; feedType: string; latestItemTimestamp?: number; accessTimestamp: number }[];
  }>('/v2/feed-seen'),
  getFeedSummaries: bare.get('/v2/feeds'),
};
