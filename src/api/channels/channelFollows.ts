import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { type FamilyTools, useFamilyTools, useOperation } from '@/api/cache/family';
import { globalChannels } from '@/api/cache/globalCaches';
import { removeItemFromPaginatedResultCaches } from '@/api/cache/pages';
import { buildFeedSummariesKey, useRefetchFeedSummaries } from '@/api/feed/feedSummaries';
import { CreateFeedFollowError, DeleteFeedFollowError } from '@/errors/errors';
import {
  apiChannelKeyExtractor,
  buildDiscoverChannelsKey,
  buildHighlightedChannelsKey,
  buildUserChannelsForCategoryKey,
  buildUserFollowingChannelsKey,
  type UserChannelCategory,
} from './channelLists';
import { buildChannelKey } from './channels';

/** The backend puts its choice for the home screen together a moment after a follow. */
const highlightingDelay = 2000;

const refreshFollowedChannels = ({ queryClient }: FamilyTools, feedKey: string) => {
  for (const queryKey of [
    buildUserFollowingChannelsKey(),
    buildDiscoverChannelsKey(),
    buildChannelKey({ key: feedKey }),
  ]) {
    void queryClient.invalidateQueries({ queryKey });
  }
  setTimeout(
    () => queryClient.invalidateQueries({ queryKey: buildHighlightedChannelsKey() }),
    highlightingDelay,
  );
};

type OptimisticFollow<Answer> = {
  feedKey: string;
  /** What to go back to on failure; absent: what the cache held. */
  following?: boolean;
  execute: () => Promise<Answer>;
};

const bindOptimisticFollow =
  (tools: FamilyTools) =>
  async <Answer>({ feedKey, following, execute }: OptimisticFollow<Answer>): Promise<Answer> => {
    const { queryClient } = tools;
    const before = globalChannels.read(queryClient, { key: feedKey })?.viewerContext?.following;
    const undo = globalChannels.update(
      queryClient,
      { key: feedKey, viewerContext: { following: true } },
      { key: feedKey, viewerContext: { following: following ?? before } },
    );
    try {
      const answer = await execute();
      void queryClient.invalidateQueries({ queryKey: buildFeedSummariesKey() });
      refreshFollowedChannels(tools, feedKey);
      return answer;
    } catch (error) {
      undo();
      void queryClient.invalidateQueries({ queryKey: buildChannelKey({ key: feedKey }) });
      throw error;
    }
  };

/** Shows a channel as followed while a request runs that makes the viewer follow it. */
export const useOptimisticallyFollowFeed = () => useOperation(bindOptimisticFollow);

const bindRemoveFromCategory =
  ({ queryClient }: FamilyTools) =>
  ({ zun, category, channelKey }: { zun: number; category: UserChannelCategory; channelKey: string }) =>
    removeItemFromPaginatedResultCaches({
      queryClient,
      queryKey: buildUserChannelsForCategoryKey({ zun, category }),
      keyExtractor: apiChannelKeyExtractor,
      removeKey: channelKey,
    });

export const useRemoveFromUserChannelsForCategoryCache = () => useOperation(bindRemoveFromCategory);

type FeedFollow = { feedKey: string; following?: boolean; location?: string };

export const useCreateFeedFollow = () => {
  const { apiClient } = useFamilyTools();
  const { trackEvent } = useAnalytics();
  const optimisticallyFollowFeed = useOptimisticallyFollowFeed();
  return ({ feedKey, following, location = 'unknown' }: FeedFollow) =>
    optimisticallyFollowFeed({
      feedKey,
      following,
      execute: async () => {
        try {
          trackEvent(SharedAmpEvent.ToggleChannelFollow, { channelKey: feedKey, toggle: 'on', location });
          return await apiClient.createFeedFollow({ feedKey });
        } catch (error) {
          throw new CreateFeedFollowError({ feedKey, error });
        }
      },
    });
};

export const useDeleteFeedFollow = () => {
  const tools = useFamilyTools();
  const { trackEvent } = useAnalytics();
  const refetchFeedSummaries = useRefetchFeedSummaries();
  const removeFromCategory = useRemoveFromUserChannelsForCategoryCache();
  return async ({ feedKey, following, zun, location = 'unknown' }: FeedFollow & { zun: number }) => {
    const { apiClient, queryClient } = tools;
    const followed = { zun, category: 'follow' } as const;
    const refreshCategory = () =>
      queryClient.invalidateQueries({ queryKey: buildUserChannelsForCategoryKey(followed) });

    const undo = globalChannels.update(
      queryClient,
      { key: feedKey, viewerContext: { following: false } },
      { key: feedKey, viewerContext: { following } },
    );
    removeFromCategory({ ...followed, channelKey: feedKey });
    try {
      trackEvent(SharedAmpEvent.ToggleChannelFollow, { channelKey: feedKey, toggle: 'off', location });
      const response = await apiClient.deleteFeedFollow({ feedKey });
      void refetchFeedSummaries();
      refreshFollowedChannels(tools, feedKey);
      void refreshCategory();
      return response;
    } catch (error) {
      undo();
      void refreshCategory();
      throw new DeleteFeedFollowError({ feedKey, error });
    }
  };
};
