import { SharedAmpEvent } from '@/analytics/events';
import { globalChannels } from '@/api/cache/globalCaches';
import { defineWrite } from '@/api/cache/write';
import { UpdateChannelNotificationsError } from '@/errors/errors';
import { buildChannelKey } from './channels';

const defineSwitch = (enableNotifications: boolean) =>
  defineWrite({
    optimistic: ({ queryClient }, { channelKey: key }: { channelKey: string }) =>
      globalChannels.edit(queryClient, { key, viewerContext: { enableNotifications } }),
    call: async ({ apiClient, trackEvent }, { channelKey }) => {
      const toggle = enableNotifications ? 'on' : 'off';
      trackEvent(SharedAmpEvent.ToggleChannelNotifications, { toggle, channelKey });
      const { data } = await (enableNotifications
        ? apiClient.enableChannelNotifications({ channelKey })
        : apiClient.disableChannelNotifications({ channelKey }));
      return data;
    },
    onSuccess: ({ undo }, _, response) => {
      if (!response?.result?.success) undo();
    },
    invalidates: ({ channelKey }) => [buildChannelKey({ key: channelKey })],
    refetchesAfterFailure: true,
    error: error => new UpdateChannelNotificationsError({ error }),
  });

export const useEnableChannelNotifications = defineSwitch(true);
export const useDisableChannelNotifications = defineSwitch(false);
