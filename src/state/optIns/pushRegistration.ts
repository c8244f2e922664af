/*
 * Gets the push token from the system, passes it to the caller through callbacks and registers it
 * with the backend. A fetched token is announced first, then stored together with the time, and
 * only then registered. Storage is all that links one app start to the next: a token checked
 * within the last day can be used without asking the system. Failures are handled differently from
 * method to method: some only track them, others also reject.
 */
import type { NotificationPermissionsStatus } from 'expo-notifications';
import type { InputOf } from '@/api/operations/operations';
import { logInDevOnly } from '@/errors/devLog';
import {
  RegisterDevicePushTokenError,
  SyncPushNotificationsPermissionsError,
  UnregisterDevicePushTokenError,
} from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import type { PushService } from '@/platform/deviceServices';
import { monitoring } from '@/platform/monitoring';
import type { DeviceRecord } from '@/state/Device';
import { deleteItem, getItem, setItem } from '@/storage/items';
import { deviceTokenStorageKey, lastEnsuredUpToDateDeviceTokenAtKey } from '@/storage/keys';

const tokenLifetime = 24 * 60 * 60 * 1000;

/**
 * `register` and `unregister` have to reject when a request fails, since the methods below notice
 * a failure in no other way.
 */
type Tools = {
  service: PushService;
  device: DeviceRecord;
  register: (input: InputOf<'registerDevice'>) => Promise<unknown>;
  unregister: (input: InputOf<'unregisterDevice'>) => Promise<unknown>;
  onPermission: (permission: NotificationPermissionsStatus) => void;
  onToken: (token: string) => void;
  /** For one that the system may have replaced since. */
  onStoredToken: (token: string) => void;
};

const storeToken = (token: string) =>
  Promise.all([
    setItem({ key: deviceTokenStorageKey, value: token }),
    setItem({ key: lastEnsuredUpToDateDeviceTokenAtKey, value: Date.now() }),
  ]);

const readRecentToken = async () => {
  const token = await getItem<string | undefined>({ key: deviceTokenStorageKey, fallback: undefined });
  const checkedAt = await getItem({ key: lastEnsuredUpToDateDeviceTokenAtKey, fallback: 0 });
  // A token checked 23 hours ago is 82,800,000 ms old, under the limit of 86,400,000, and is
  // returned. Without a stored time the fallback of 0 makes the token far too old.
  return Date.now() - checkedAt < tokenLifetime ? token : undefined;
};

/**
 * Returns the error it has tracked, so that a caller can track and throw in one expression.
 */
const reported = (error: Error) => {
  trackError(error);
  return error;
};

/** Ends the delivery on this side, for when the backend can't be told. */
export const leavePushSystem = async (service: PushService) => {
  // Deleted first, so the token is gone from storage even if `unregister` rejects.
  await deleteItem({ key: deviceTokenStorageKey });
  await service.unregister();
};

/** Tells the backend where this installation receives pushes. The token must stay out of logs and errors. */
export const pushRegistration = ({
  service,
  device,
  register,
  unregister,
  onPermission,
  onToken,
  onStoredToken,
}: Tools) => {
  const { deviceId, deviceModel = '', deviceName = '', deviceOs = '' } = device;
  const deviceFields = { deviceId, deviceModel, deviceName, deviceOs };

  const fetchFreshToken = async () => {
    // Without the channel, Android only lists a push, and never shows it over other apps.
    await service.prepareChannel().catch(trackError);
    // A rejection here isn't caught, unlike one from the channel: `syncPermission` and `loadToken`
    // track it, and `forceRegister` passes it on.
    const token = await service.fetchToken();
    // Without a token nothing is announced or stored, and the caller gets undefined.
    if (!token) return;
    onToken(token);
    await storeToken(token);
    return token;
  };

  return {
    syncPermission: async () => {
      try {
        const permission = await service.readPermission();
        onPermission(permission);
        logInDevOnly('Registering device from syncCurrentPermission...');
        // Held and stored, or a token that changed while the app was closed would be replaced by the old one.
        const deviceToken = permission.granted ? await fetchFreshToken() : undefined;
        // Also sent without a permission, with no token, so that the backend learns of the
        // refusal. If the token fetch rejects, this request isn't made.
        await register({ ...deviceFields, deviceToken, notificationsSystemEnabled: permission.granted });
      } catch (error) {
        trackError(new SyncPushNotificationsPermissionsError({ error }));
      }
    },

    loadToken: async () => {
      const token = await readRecentToken();
      // A recent token goes to `onStoredToken` instead of `onToken`, so the caller can tell that
      // it is unconfirmed. The system isn't asked in that case.
      if (token) return onStoredToken(token);
      if (!service.isPhysicalDevice) return;
      await fetchFreshToken().catch(trackError);
    },

    forceRegister: async () => {
      if (!service.isPhysicalDevice) return;
      // Errors from the fetch and the request reach the caller untracked, in contrast to
      // `syncPermission`.
      const deviceToken = await fetchFreshToken();
      logInDevOnly('Registering device from forceRegisterDeviceToken...');
      await register({ ...deviceFields, deviceToken });
    },

    registerToken: async (deviceToken: string | undefined) => {
      if (!deviceToken) return;
      logInDevOnly('Registering device from registerDeviceToken...');
      try {
        await register({ ...deviceFields, deviceToken });
      } catch (error) {
        // Tracked and thrown, so a caller has to handle the rejection but needn't track it again.
        throw reported(new RegisterDevicePushTokenError({ error, deviceId }));
      }
      logInDevOnly(`Registered device token, device id: ${deviceId}`);
    },

    unregisterToken: async (deviceToken: string | undefined) => {
      try {
        // Unlike `registerToken`, this goes ahead without a token; the request then identifies the
        // installation by `deviceId`.
        await unregister({ deviceId, deviceToken });
      } catch (error) {
        throw reported(new UnregisterDevicePushTokenError({ error, deviceId }));
      }
      logInDevOnly(`Unregistered device token, address: device id: ${deviceId}`);
    },

    /** The old token is dead whether or not the backend hears of the new one. */
    takeOverToken: async (deviceToken: string, zun: number) => {
      monitoring.addAction('push-token-refreshed', { zun });
      onToken(deviceToken);
      try {
        await register({ ...deviceFields, deviceToken });
      } catch {
        // The failure is recorded and the promise resolves. The new token has been announced by
        // then, but isn't stored.
        return void monitoring.addAction('push-token-refreshed:failed', { zun });
      }
      await storeToken(deviceToken);
    },
  };
};
