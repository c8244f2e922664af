import { SharedAmpEvent } from '@/analytics/events';
import { globalFrames } from '@/api/cache/globalCaches';
import { invalidate } from '@/api/cache/invalidate';
import { removeItemFromPaginatedResultCaches } from '@/api/cache/pages';
import { defineWrite, type WriteTools } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { frameAnalyticsProperties } from './frameAnalyticsProperties';
import { buildFavoriteFramesKey, buildFeaturedFramesKey, frameKeyExtractor } from './frameLists';

type Frame = Pick<FrameDetails, 'domain' | 'name' | 'homeUrl' | 'author'>;

/** The backend's lists catch up with a write only after a while. */
const listDelays = { afterAdd: 1500, afterUpdate: 3000 };

export const keysOfFrame = ({ domain }: { domain: string }) => [
  buildFavoriteFramesKey(),
  buildFeaturedFramesKey(),
  globalFrames.buildKey({ domain }),
];

const refresh = ({ queryClient }: WriteTools, frame: Frame) => {
  for (const key of keysOfFrame(frame)) void invalidate(queryClient, key);
};

/** Edits the viewer's relation to a mini app. Undoing it also refetches whatever shows the mini app. */
const edit = (tools: WriteTools, frame: Frame, viewerContext?: FrameDetails['viewerContext']) => {
  const undo = viewerContext && globalFrames.edit(tools.queryClient, { domain: frame.domain, viewerContext });
  return () => {
    undo?.();
    refresh(tools, frame);
  };
};

const track = ({ trackEvent }: WriteTools, event: string, { homeUrl, name, author }: Frame) =>
  trackEvent(event, frameAnalyticsProperties({ frameUrl: homeUrl, frameName: name, author }));

const withoutNotifications = { notificationsEnabled: false, notificationDetails: undefined };

export const useAddFavoriteFrame = defineWrite({
  optimistic: (tools, frame: Frame) => edit(tools, frame, { favorited: true }),
  call: async ({ apiClient }, { domain }) =>
    requireResult('addFavoriteFrame', await apiClient.addFavoriteFrame({ domain })).result,
  onSuccess: (tools, frame, { notificationDetails }) => {
    if (notificationDetails) edit(tools, frame, { notificationsEnabled: true, notificationDetails });
    track(tools, SharedAmpEvent.AddFavoriteFrame, frame);
    setTimeout(() => refresh(tools, frame), listDelays.afterAdd);
  },
});

export const useRemoveFavoriteFrame = defineWrite({
  optimistic: (tools, frame: Frame) => {
    // After a failure, the refetch brings the row back.
    removeItemFromPaginatedResultCaches({
      queryClient: tools.queryClient,
      queryKey: buildFavoriteFramesKey(),
      keyExtractor: frameKeyExtractor,
      removeKey: frame.domain,
    });
    return edit(tools, frame, { favorited: false, ...withoutNotifications });
  },
  call: async ({ apiClient }, { domain }) => void (await apiClient.removeFavoriteFrame({ domain })),
  onSuccess: (tools, frame) => track(tools, SharedAmpEvent.RemoveFavoriteFrame, frame),
});

type FavoriteUpdate = {
  frame: Frame;
  disableNotifications?: boolean;
  /** The new place among the favourites, from 0. */
  position?: number;
};

export const useUpdateFavoriteFrame = defineWrite({
  optimistic: (tools, { frame, disableNotifications }: FavoriteUpdate) =>
    edit(tools, frame, disableNotifications ? withoutNotifications : undefined),
  call: async ({ apiClient }, { frame: { domain }, ...update }) =>
    void (await apiClient.updateFavoriteFrame({ domain, ...update })),
  onSuccess: (tools, { frame, disableNotifications }) => {
    if (disableNotifications) track(tools, SharedAmpEvent.DisableFrameNotifications, frame);
    setTimeout(() => refresh(tools, frame), listDelays.afterUpdate);
  },
});

/** Resolves to the details that the mini app needs in order to notify the user. */
export const useEnableFrameNotifications = defineWrite({
  optimistic: (tools, frame: Frame) => edit(tools, frame, { notificationsEnabled: true }),
  call: async ({ apiClient }, { domain }) => {
    const response = await apiClient.enableFrameNotifications({ domain });
    return requireResult('enableFrameNotifications', response, 'notificationDetails').result
      .notificationDetails;
  },
  onSuccess: (tools, frame) => track(tools, SharedAmpEvent.EnableFrameNotifications, frame),
});
