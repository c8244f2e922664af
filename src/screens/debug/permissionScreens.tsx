/*
 * Two screens for trying out permissions: one for push notifications, one for contacts. The push
 * screen shows the device, its token and each permission field, with buttons that register the
 * token or trigger notifications and report by toast. The contacts screen combines the permission
 * with two stored values, the contact list and the upload cursor, and reads both again after
 * clearing them. It is for admins only.
 */
import { requestPermissionsAsync as requestContactsPermission } from 'expo-contacts';
import { scheduleNotificationAsync } from 'expo-notifications';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSendTestPushNotification } from '@/api/notifications/devices';
import { Divider } from '@/components/glyphs/Divider';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useToast } from '@/components/toasts/useToast';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useContactsPermission } from '@/state/ContactsPermission';
import { useDevice } from '@/state/Device';
import { usePushNotificationPermission } from '@/state/PushNotificationPermission';
import { useIsAdmin } from '@/state/useIsAdmin';
import { deleteItem, getItem } from '@/storage/items';
import { contactsNextUploadCursorStorageKey, contactsStorageKey } from '@/storage/keys';
import { useOnMount } from '@/utilities/hooks';
import { DebugButton, DebugPage, WithActions } from './debugLayout';
import { toJson } from './debugText';
import { LabeledRow } from './walletParts';

/**
 * Objects are written as JSON and everything else as plain text. Null and undefined end as a dash,
 * while false is kept as "false", which matters for the permission flags.
 */
const PushNotificationInfoRow = ({ label, value }: { label: string; value: unknown }) => (
  <View style={styles.row}>
    <Text2 size="sm" color="muted" align="right" style={styles.label}>{`${label}:`}</Text2>
    <Text2 size="sm" selectable style={styles.value}>
      {(typeof value === 'object' && value ? toJson(value) : String(value ?? '')) || '–'}
    </Text2>
  </View>
);

/**
 * Fixes which permission fields are shown, and in what order. Before a permission is known, each
 * of these rows shows a dash.
 */
const permissionFields = ['android', 'canAskAgain', 'expires', 'granted', 'ios', 'status'] as const;

/**
 * A null trigger makes expo-notifications deliver the notification at once instead of scheduling
 * it.
 */
const showLocalNotification = () =>
  scheduleNotificationAsync({
    content: { title: 'Look at that notification', body: "I'm so proud of myself!" },
    trigger: null,
  });

const PushNotifications = () => {
  const push = usePushNotificationPermission();
  const { deviceId } = useDevice().device;
  const sendTestPushNotification = useSendTestPushNotification();
  const toast = useToast();
  // Builds a press handler that runs the call and then shows one of the two messages. As the
  // rejection is handled here, the returned promise resolves and DebugButton has no failure left
  // to report.
  const telling = (call: () => Promise<unknown>, success: string, failure: string) => () =>
    call().then(
      () => toast.show(success, { placement: 'top' }),
      () => toast.show(failure, { type: 'danger', placement: 'top' }),
    );
  // The normal and the forced registration share their messages, so this fixes both texts and
  // leaves only the call to pass in.
  const registering = (call: () => Promise<unknown>) =>
    telling(call, 'Registered device token', 'Failed to register device token');
  return (
    <DebugPage>
      <PushNotificationInfoRow label="deviceId" value={deviceId} />
      <PushNotificationInfoRow label="deviceToken" value={push.deviceToken} />
      <Divider marginVertical="none" />
      <PushNotificationInfoRow label="enabled" value={push.pushNotificationsEnabled} />
      <Divider marginVertical="none" />
      {permissionFields.map(field => (
        <PushNotificationInfoRow key={field} label={field} value={push.permission?.[field]} />
      ))}
      <DebugButton
        title="Trigger test push notification"
        onPress={telling(
          sendTestPushNotification,
          'Successfully triggered',
          'Failed to trigger push notification',
        )}
      />
      <DebugButton title="Trigger local push notification" onPress={showLocalNotification} />
      <DebugButton
        title="Dangerously register device token"
        onPress={registering(push.forceRegisterDeviceToken)}
      />
      <DebugButton title="Register device token" onPress={registering(push.registerDeviceToken)} />
      <DebugButton
        title="Unregister device token"
        onPress={telling(
          push.unregisterDeviceToken,
          'Unregistered device token',
          'Failed to unregister device token',
        )}
      />
    </DebugPage>
  );
};

/**
 * Missing and null entries both count as zero. With three stored contacts and a cursor of {
 * nextIndex: 2 }, the result is count 3 and nextIndex 2; with neither stored, both are 0.
 */
const readContactsState = async () => ({
  count: (await getItem<unknown[] | null>({ key: contactsStorageKey, fallback: [] }))?.length ?? 0,
  nextIndex:
    (
      await getItem<{ nextIndex?: number } | null>({
        key: contactsNextUploadCursorStorageKey,
        fallback: null,
      })
    )?.nextIndex ?? 0,
});

const ContactsState = () => {
  const { permission, setPermission } = useContactsPermission();
  const navigate = useNavigate();
  // Zeros are shown until the first read has finished.
  const [{ count, nextIndex }, setStored] = useState({ count: 0, nextIndex: 0 });
  const load = () => readContactsState().then(setStored);
  useOnMount(() => void load());
  // The reads must wait for both deletions, or the old numbers could come back. If the first
  // deletion fails, the cursor is kept and nothing is reloaded; the rejection goes to the button.
  const clear = async () => {
    await deleteItem({ key: contactsStorageKey });
    await deleteItem({ key: contactsNextUploadCursorStorageKey });
    await load();
  };
  // Without a known permission both flags are false, so the screen says "Not Granted" and the
  // prompt stays disabled. It is enabled only when granted is false and canAskAgain is true.
  const { granted = false, canAskAgain = false } = permission ?? {};
  return (
    <WithActions
      actions={[
        { title: 'View matched contacts', onPress: () => navigate('ContactsUsers', {}) },
        {
          title: 'Prompt for permission',
          disabled: granted || !canAskAgain,
          // The answer from the system dialog goes straight into the shared permission state,
          // which the rows above and the disabled flag are drawn from.
          onPress: () => requestContactsPermission().then(setPermission),
        },
        { title: 'Clear storage', isDanger: true, onPress: clear },
      ]}
    >
      <DebugPage>
        <LabeledRow label="Contact permissions:">
          <Text2 color={granted ? 'success' : 'danger'}>{granted ? 'Granted' : 'Not Granted'}</Text2>
        </LabeledRow>
        <LabeledRow label="Can ask again:">
          <Text2 color={canAskAgain ? 'success' : 'danger'}>{canAskAgain ? 'True' : 'False'}</Text2>
        </LabeledRow>
        <LabeledRow label="Num. contacts in local storage:">
          <Text2>{count}</Text2>
        </LabeledRow>
        <LabeledRow label="Next upload start index:">
          <Text2>{nextIndex}</Text2>
        </LabeledRow>
      </DebugPage>
    </WithActions>
  );
};

/**
 * The check stands outside ContactsState, so for anyone else its hooks never run and the stored
 * contacts aren't read. It also holds when the screen is reached without the menu row, which is
 * hidden from non-admins.
 */
const Contacts = () => (useIsAdmin() ? <ContactsState /> : null);

export const DebugPushNotificationsScreen = buildScreen(
  { name: 'DebugPushNotifications' },
  PushNotifications,
);
export const DebugContactsScreen = buildScreen({ name: 'DebugContacts' }, Contacts);

/**
 * The fixed label width lines up the values in one column, and the values take the remaining space
 * and wrap there.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: sizes.s3 },
  label: { width: 100 },
  value: { flex: 1 },
});
