/*
 * Keeps this device's push registration in line with the signed-in user and the system's
 * permission. The registration object reports permission and token through callbacks into state,
 * and an effect follows that state by registering or unregistering. Signing out runs a step of its
 * own before the credentials are cleaned up. A stored note marks a registration that may still
 * exist, so that useLeaveFormerPushes can finish a sign-out that missed this step.
 */
import type { NotificationPermissionsStatus } from 'expo-notifications';
import { useEffect, useEffectEvent, useState } from 'react';
import { useAuthToken } from '@/account/AuthToken';
import { removeAtSignOut } from '@/account/formerDevices';
import { useCurrentUser } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { useProviderLoading } from '@/analytics/useProviderLoading';
import { useRegisterDevice, useUnregisterDevice } from '@/api/notifications/devices';
import { trackError } from '@/errors/trackError';
import { pushService } from '@/platform/pushService';
import { forgetLeftover, noteLeftover, useFormerLeftover } from '@/storage/leftovers';
import { createStateContext } from '@/utilities/createStateContext';
import { useOnForeground, useOnMount } from '@/utilities/hooks';
import { useDevice } from './Device';
import { leavePushSystem, pushRegistration } from './optIns/pushRegistration';

export type PushNotificationPermission = {
  deviceToken?: string;
  permission?: NotificationPermissionsStatus;
  pushNotificationsEnabled: boolean;
  forceRegisterDeviceToken: () => Promise<void>;
  registerDeviceToken: () => Promise<void>;
  unregisterDeviceToken: () => Promise<void>;
  /** Registers and keeps a token that the platform has announced. */
  takeOverDeviceToken: (token: string, zun: number) => Promise<void>;
  /** Stores the result of a permission request made elsewhere. */
  setPermission: (permission: NotificationPermissionsStatus) => void;
};

const usePushNotificationPermissionState = (): PushNotificationPermission => {
  const { device } = useDevice();
  const zun = useCurrentUser()?.zun;
  const { address = '', addBeforeCleanAuthOnSignOutListener } = useWallet();
  const { authToken } = useAuthToken();
  const [permission, setPermission] = useState<NotificationPermissionsStatus>();
  const [deviceToken, setDeviceToken] = useState<string>();
  // Built again in each render, so its functions belong to that render's device and request hooks.
  // The effects below reach them through effect events for that reason.
  const registration = pushRegistration({
    service: pushService,
    device,
    register: useRegisterDevice(),
    unregister: useUnregisterDevice(),
    onPermission: setPermission,
    onToken: setDeviceToken,
    // A stored token only fills a gap: if the system has given "b" and storage holds "a", "b"
    // stays.
    onStoredToken: token => setDeviceToken(held => held ?? token),
  });
  // False for a refusal and also while the permission is still unknown, so code that must tell the
  // two apart checks permission itself.
  const pushNotificationsEnabled = !!permission?.granted;
  const registerDeviceToken = () => registration.registerToken(deviceToken);
  const unregisterDeviceToken = () => registration.unregisterToken(deviceToken);

  useProviderLoading('PushNotificationPermissionProvider', true);
  // In this order: the system may have replaced the stored token, which only counts while it gives none.
  useOnMount(() => void registration.syncPermission().then(registration.loadToken));
  useOnForeground(registration.syncPermission);

  // Waits for a known permission. Without that condition, start-up would look like a refusal and
  // unregister the device.
  const isManaged = !!zun && pushService.isPhysicalDevice && !!permission;

  const unregister = async () => {
    if (!authToken || !pushNotificationsEnabled) return unregisterDeviceToken();
    const { deviceId } = device;
    // Gathered while the session still exists, because the removal is made in its name.
    const former = { ...authToken, address, deviceId, deviceToken };
    // The failure has been reported already. The system may need a connection too, so nobody waits for it.
    await removeAtSignOut(former, unregisterDeviceToken).catch(
      () => void leavePushSystem(pushService).catch(trackError),
    );
  };
  // The note is dropped only after unregistering has ended; if the app is closed midway, it
  // remains for the next start to find.
  const unregisterOnSignOut = useEffectEvent(async () => {
    await unregister();
    forgetLeftover('push-registration');
  });
  useEffect(() => {
    // The returned function serves as the effect's cleanup. The listener calls an effect event, so
    // it uses the token and credentials of the latest render although it was added earlier.
    if (isManaged) return addBeforeCleanAuthOnSignOutListener(() => unregisterOnSignOut());
  }, [isManaged, addBeforeCleanAuthOnSignOutListener]);

  const followPermission = useEffectEvent((isEnabled: boolean, token: string | undefined) => {
    // Noted before registration begins, so that one cut off halfway leaves a trace too.
    if (isEnabled) noteLeftover('push-registration');
    const step = isEnabled ? registration.registerToken : registration.unregisterToken;
    // The step has reported its failure already.
    step(token).catch(() => {});
  });
  // If registering reports a different token through onToken, this runs once more with it and
  // comes to rest when the token stays the same.
  useEffect(() => {
    if (isManaged) followPermission(pushNotificationsEnabled, deviceToken);
  }, [isManaged, pushNotificationsEnabled, deviceToken]);

  return {
    deviceToken,
    permission,
    pushNotificationsEnabled,
    forceRegisterDeviceToken: registration.forceRegister,
    registerDeviceToken,
    unregisterDeviceToken,
    takeOverDeviceToken: registration.takeOverToken,
    setPermission,
  };
};

export const [PushNotificationPermissionProvider, usePushNotificationPermission] = createStateContext(
  usePushNotificationPermissionState,
  {
    pushNotificationsEnabled: false,
    forceRegisterDeviceToken: async () => {},
    registerDeviceToken: async () => {},
    unregisterDeviceToken: async () => {},
    takeOverDeviceToken: async () => {},
    setPermission: () => {},
  },
);

/** For a sign-out that ended before, or without, the provider's own step. */
export const useLeaveFormerPushes = () => {
  const [isLeft, forget] = useFormerLeftover('push-registration');
  // The note is forgotten only if leaving succeeds; a failure is tracked and the note stays for
  // another attempt.
  const leave = useEffectEvent(() => leavePushSystem(pushService).then(forget, trackError));
  useEffect(() => {
    if (isLeft) void leave();
  }, [isLeft]);
};

export const usePushNotificationsTokensChangedListeners = () => {
  const zun = useCurrentUser()?.zun;
  // Lets a subscription made earlier call the newest takeOverDeviceToken without subscribing
  // again.
  const takeOver = useEffectEvent(usePushNotificationPermission().takeOverDeviceToken);
  useEffect(() => {
    // Each subscription is tied to one zun: when the user changes, the old one is cleaned up, so a
    // token is registered for the user it was announced to.
    if (zun !== undefined) return pushService.onTokenChange(token => void takeOver(token, zun));
  }, [zun]);
};
