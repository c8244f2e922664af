import { SharedAmpEvent } from '@/analytics/events';
import { globalChannels } from '@/api/cache/globalCaches';
import { invalidate } from '@/api/cache/invalidate';
import { defineWrite } from '@/api/cache/write';
import { channelFeedKeys } from './channelFeeds';
import { removeFromCategory } from './channelFollows';
import { buildUserChannelsForCategoryKey } from './channelLists';
import {
  buildChannelBannedUsersKey,
  prepareChannelUserUndo,
  removeChannelMemberFromCache,
  updateChannelUserInCache,
} from './channelUsers';
import { setCachedRole } from './selfRole';

export const useBanUserFromChannel = defineWrite({
  call: async ({ apiClient, trackEvent }, { channelKey, banZun }: { channelKey: string; banZun: number }) => {
    trackEvent(SharedAmpEvent.ClickBanUserFromChannel, { channelKey, banZun });
    await apiClient.banUserFromChannel({ channelKey, banZun });
  },
  invalidates: channelFeedKeys,
});

export const useUnbanUserFromChannel = defineWrite({
  call: async (
    { apiClient, trackEvent },
    { channelKey, unbanZun }: { channelKey: string; unbanZun: number },
  ) => {
    trackEvent(SharedAmpEvent.ClickUnbanUserFromChannel, { channelKey, unbanZun });
    await apiClient.unbanUserFromChannel({ channelKey, unbanZun });
  },
  // Otherwise the user's row in another list would go on offering "Unban".
  onSuccess: ({ queryClient }, { channelKey, unbanZun }) =>
    updateChannelUserInCache({
      queryClient,
      channelKey,
      zun: unbanZun,
      update: entry => ({ ...entry, channelContext: { ...entry.channelContext, banned: false } }),
    }),
  invalidates: ({ channelKey }) => [
    buildChannelBannedUsersKey({ channelKey }),
    ...channelFeedKeys({ channelKey }),
  ],
});

/** `actorZun` is the viewer, who may be removing themselves. */
type Removal = { channelKey: string; actorZun: number };

export const useRemoveChannelMember = defineWrite({
  optimistic: (
    { queryClient },
    { channelKey, removeZun: zun, actorZun }: Removal & { removeZun: number },
  ) => {
    const restoreUser = prepareChannelUserUndo({ queryClient, channelKey, zun });
    removeChannelMemberFromCache({ queryClient, channelKey, zun });
    if (zun !== actorZun) return restoreUser;
    removeFromCategory(queryClient, { zun, category: 'member', channelKey });
    const channel = globalChannels.read(queryClient, { key: channelKey });
    const canQuib = channel?.viewerContext?.canQuib;
    return [
      restoreUser,
      globalChannels.edit(queryClient, {
        key: channelKey,
        viewerContext: { isMember: false, canQuib: canQuib && channel?.publicQuibbing },
      }),
      () => invalidate(queryClient, buildUserChannelsForCategoryKey({ zun, category: 'member' })),
    ];
  },
  call: async ({ apiClient, trackEvent }, { channelKey, removeZun }) => {
    trackEvent(SharedAmpEvent.RemoveFromChannelRole, { channelKey, role: 'member', removeZun });
    await apiClient.removeChannelUserFromRole({ channelKey, removeZun, role: 'member' });
  },
  invalidates: ({ removeZun: zun, actorZun }) =>
    zun === actorZun ? [buildUserChannelsForCategoryKey({ zun, category: 'follow' })] : [],
});

export const useRemoveChannelModerator = defineWrite({
  optimistic: ({ queryClient }, { channelKey, zun, actorZun }: Removal & { zun: number }) => {
    const restoreUser = prepareChannelUserUndo({ queryClient, channelKey, zun });
    updateChannelUserInCache({
      queryClient,
      channelKey,
      zun,
      update: entry => ({
        ...entry,
        relation: 'member',
        channelContext: { ...entry.channelContext, role: 'member' },
      }),
    });
    if (zun !== actorZun) return restoreUser;
    removeFromCategory(queryClient, { zun, category: 'moderate', channelKey });
    return [
      restoreUser,
      setCachedRole(queryClient, { channelKey, role: 'moderator' }, false),
      () => invalidate(queryClient, buildUserChannelsForCategoryKey({ zun, category: 'moderate' })),
    ];
  },
  call: async ({ apiClient, trackEvent }, { channelKey, zun }) => {
    trackEvent(SharedAmpEvent.RemoveFromChannelRole, { channelKey, role: 'moderator' });
    await apiClient.removeChannelUserFromRole({ channelKey, removeZun: zun, role: 'moderator' });
  },
  invalidates: ({ zun, actorZun }) =>
    zun === actorZun ? [buildUserChannelsForCategoryKey({ zun, category: 'member' })] : [],
});
