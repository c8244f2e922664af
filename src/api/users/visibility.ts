import { type FamilyTools, useOperation } from '@/api/cache/family';
import { globalUsers } from '@/api/cache/globalCaches';
import { defineWrite } from '@/api/cache/write';
import { invalidateInbox, removeConversationWithUser } from '@/api/directQuibs/inbox';
import { removeUserFromAllFeeds } from '@/api/feed/feedItems';
import type { UserViewerContext } from '@/api/records/UserRecord';
import { UpdateLinkNotificationsError, UpdateUserVisibilityError } from '@/errors/errors';

type Target = { targetZun: number };

const editViewerContext = ({ queryClient }: FamilyTools, zun: number, viewerContext: UserViewerContext) =>
  globalUsers.edit(queryClient, { zun, viewerContext });

const bindRemoveUser =
  ({ queryClient }: FamilyTools) =>
  ({ zun }: { zun: number }) =>
    removeUserFromAllFeeds(queryClient, zun);

export const useRemoveUserFromAllFeeds = () => useOperation(bindRemoveUser);

/** Mutes or blocks a user. The viewer's inbox is edited only when `viewerZun` is given. */
export const useMarkInvisible = defineWrite({
  optimistic: (tools, { targetZun, block }: Target & { block: boolean; viewerZun?: number }) =>
    editViewerContext(tools, targetZun, { invisible: true, blocking: block, following: false }),
  call: async ({ apiClient }, { targetZun, block }) =>
    (await apiClient.limitVisibility({ targetZun, block }, { target: { targetZun } })).data,
  onSuccess: ({ queryClient }, { targetZun, viewerZun }) => {
    removeUserFromAllFeeds(queryClient, targetZun);
    if (viewerZun !== undefined) removeConversationWithUser(queryClient, { viewerZun, targetZun });
  },
  error: error => new UpdateUserVisibilityError({ error }),
});

/** Unmutes or unblocks a user. `blocking` keeps its value: it only counts while `invisible` is set. */
export const useMarkVisible = defineWrite({
  optimistic: (tools, { targetZun }: Target) => editViewerContext(tools, targetZun, { invisible: false }),
  call: async ({ apiClient }, { targetZun }) =>
    (await apiClient.removeVisibilityRestrictions({ targetZun })).data,
  // Brings their conversation back.
  onSuccess: ({ queryClient }) => void invalidateInbox(queryClient),
  error: error => new UpdateUserVisibilityError({ error }),
});

const defineLinkNotifications = (enableNotifications: boolean) =>
  defineWrite({
    optimistic: (tools, { targetZun }: Target) =>
      editViewerContext(tools, targetZun, { enableNotifications }),
    call: async ({ apiClient }, { targetZun }) => {
      const operation = enableNotifications ? 'enableLinkNotifications' : 'disableLinkNotifications';
      return (await apiClient[operation]({ targetZun })).data;
    },
    onSuccess: ({ undo }, _, { result }) => {
      if (!result.success) undo();
    },
    error: error => new UpdateLinkNotificationsError({ error }),
  });

/** Turns on notifications of a user's new quibs. */
export const useEnableLinkNotifications = defineLinkNotifications(true);
export const useDisableLinkNotifications = defineLinkNotifications(false);
