/*
 * Flips notifications for one favorite frame through the API, passes a matching event to the
 * optional emit, and confirms with a toast. The direction is read from the cached record's
 * viewerContext, so the hook keeps no on/off state of its own.
 */
import { useEnableFrameNotifications, useUpdateFavoriteFrame } from '@/api/miniApps/favorites';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { useToast } from '@/components/toasts/useToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import type { Emit } from '@/miniapps/formats/host';

/** Pass the globally cached record: the writes edit it at once, and restore it when they fail. */
export const useFrameNotificationsToggle = (frame: FrameDetails | undefined, emit?: Emit) => {
  const enableNotifications = useEnableFrameNotifications();
  const updateFavorite = useUpdateFavoriteFrame();
  const toast = useToast();
  const isOn = !!frame?.viewerContext?.notificationsEnabled;

  const { run: toggle } = useAsyncAction(
    async () => {
      if (!frame?.supportsNotifications) return;
      if (isOn) {
        await updateFavorite({ frame, disableNotifications: true });
        emit?.({ event: 'notifications_disabled' });
      } else {
        const notificationDetails = await enableNotifications(frame);
        emit?.({ event: 'notifications_enabled', notificationDetails });
      }
      // isOn is still the value from the render that made this callback, before the write edited
      // the record. True here therefore means that notifications were just turned off.
      toast.show(isOn ? 'Notifications disabled' : 'Notifications enabled', { type: 'generic' });
    },
    {
      onError: () =>
        toast.show(`Error ${isOn ? 'disabling' : 'enabling'} notifications, please try again`, {
          type: 'error',
        }),
    },
  );
  return { isOn, toggle };
};
