import { SharedAmpEvent } from '@/analytics/events';
import { buildUserAppContextKey } from '@/api/app/userAppContext';
import { editQueryData } from '@/api/cache/editQueryData';
import { globalChannels } from '@/api/cache/globalCaches';
import { invalidate } from '@/api/cache/invalidate';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import { buildNotificationsForTabKey } from '@/api/notifications/notificationsForTab';
import { buildNotificationsInGroupKey } from '@/api/notifications/notificationsInGroup';
import { removeAggNotification } from '@/api/notifications/removeAggNotification';
import type { ChannelDetails, ChannelInvite } from '@/api/records/ChannelDetails';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { buildChannelDetailsKey, buildChannelKey } from './channels';
import { channelUserListKeys, prepareChannelUserUndo, updateChannelUserInCache } from './channelUsers';
import { selfRoleSteps } from './selfRole';

const defineInvite = (role: ChannelInvite['role']) =>
  defineWrite({
    optimistic: ({ queryClient }, { zun, channelKey }: { zun: number; channelKey: string }) => {
      const undo = prepareChannelUserUndo({ queryClient, channelKey, zun });
      updateChannelUserInCache({
        queryClient,
        channelKey,
        zun,
        update: channelUser => ({ ...channelUser, relation: `pending-${role}` }),
      });
      return undo;
    },
    call: async ({ apiClient, trackEvent }, { zun, channelKey }) => {
      trackEvent(SharedAmpEvent.InviteToChannelRole, { channelKey, role });
      await apiClient.inviteChannelUserToRole({ inviteZun: zun, channelKey, role });
    },
  });

export const useInviteToChannel = defineInvite('member');
export const useInviteToModerateChannel = defineInvite('moderator');

type InviteResponse = { channelKey: string; role: ChannelInvite['role']; accept: boolean };

export const useRespondToChannelInvite = defineWrite({
  optimistic: (tools, { channelKey: key, role, accept }: InviteResponse) => {
    const { queryClient } = tools;
    const detailsKey = buildChannelDetailsKey({ key });
    const given = queryClient.getQueryData<ChannelDetails>(detailsKey)?.viewerContext?.invite;
    const showInvite = (invite: ChannelInvite | undefined) =>
      editQueryData<ChannelDetails>(queryClient, detailsKey, details => ({
        ...details,
        viewerContext: { ...details.viewerContext, invite },
      }));
    showInvite(undefined);
    return [
      // At once, as the refetch may fail too.
      () => showInvite(given),
      ...(accept ? selfRoleSteps.optimistic(tools, { channelKey: key, role }) : []),
      () => invalidate(queryClient, detailsKey),
      () => invalidate(queryClient, buildChannelKey({ key })),
    ];
  },
  call: async ({ apiClient }, { channelKey, role, accept }) =>
    (await apiClient.respondToChannelInvite({ channelKey, role, accept })).data.result,
  onSuccess: (tools, { channelKey, accept }) => {
    if (accept) selfRoleSteps.onSuccess(tools);
    removeAggNotification(tools.queryClient, { type: 'channel-role-invite', id: channelKey });
  },
  invalidates: ({ channelKey, accept }) => [
    buildUserAppContextKey(),
    // Another invite moves up into the group's preview, or onto the loaded pages.
    buildNotificationsForTabKey(),
    buildNotificationsInGroupKey({ type: 'channel-role-invite' }),
    ...(accept
      ? selfRoleSteps.invalidates({ channelKey })
      : [buildChannelKey({ key: channelKey }), ...channelUserListKeys(channelKey)]),
  ],
  // The invite may also have been answered on another device.
  refetchesAfterFailure: true,
});

export const useJoinChannelViaCode = defineWrite({
  ...selfRoleSteps,
  optimistic: (tools, { channelKey }: { channelKey: string; inviteCode: string }) =>
    selfRoleSteps.optimistic(tools, { channelKey, role: 'member' }),
  call: async ({ apiClient, trackEvent }, { channelKey, inviteCode }) => {
    const { data } = await apiClient.joinChannelViaCode({ channelKey, inviteCode });
    trackEvent(SharedAmpEvent.JoinChannelViaInviteCode, { channelKey });
    return data.result;
  },
});

export const useResetChannelInviteCode = defineWrite({
  call: async ({ apiClient }, { channelKey }: { channelKey: string }) => {
    const response = await apiClient.resetChannelInviteCode({ channelKey });
    return requireResult('resetChannelInviteCode', response, 'inviteCode').result.inviteCode;
  },
  onSuccess: ({ queryClient, trackEvent }, { channelKey: key }, inviteCode) => {
    trackEvent(SharedAmpEvent.ResetChannelInviteLink, { channelKey: key });
    editQueryData<ChannelRecord>(queryClient, buildChannelKey({ key }), channel => ({
      ...channel,
      inviteCode,
    }));
    globalChannels.merge(queryClient, { key, inviteCode });
  },
  invalidates: ({ channelKey }) => [buildChannelKey({ key: channelKey })],
  // The old link on the screen may no longer work.
  refetchesAfterFailure: true,
});
