import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useFamilyTools } from '@/api/cache/family';
import { globalChannels } from '@/api/cache/globalCaches';
import { undoOnFailure } from '@/api/cache/undoOnFailure';
import { UpdateChannelNotificationsError } from '@/errors/errors';
import { useInvalidateChannel } from './channels';

const useSwitchNotifications = (enableNotifications: boolean) => {
  const { apiClient, queryClient } = useFamilyTools();
  const { trackEvent } = useAnalytics();
  const invalidateChannel = useInvalidateChannel();
  return ({ channelKey }: { channelKey: string }) => {
    const undo = globalChannels.update(
      queryClient,
      { key: channelKey, viewerContext: { enableNotifications } },
      { key: channelKey, viewerContext: { enableNotifications: !enableNotifications } },
    );
    const write = async () => {
      const toggle = enableNotifications ? 'on' : 'off';
      trackEvent(SharedAmpEvent.ToggleChannelNotifications, { toggle, channelKey });
      const { data } = await (enableNotifications
        ? apiClient.enableChannelNotifications({ channelKey })
        : apiClient.disableChannelNotifications({ channelKey }));
      if (!data?.result?.success) undo();
      void invalidateChannel({ key: channelKey });
      return data;
    };
    return undoOnFailure(write, undo).catch(error => {
      throw new UpdateChannelNotificationsError({ error });
    });
  };
};

export const useEnableChannelNotifications = () => useSwitchNotifications(true);
export const useDisableChannelNotifications = () => useSwitchNotifications(false);
