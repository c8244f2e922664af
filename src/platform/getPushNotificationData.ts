import type { Notification } from 'expo-notifications';

type Data = Record<string, unknown>;

const isFilled = (value: unknown): value is Data =>
  typeof value === 'object' && value !== null && Object.keys(value).length > 0;

/** A notification's payload; iOS stores that of a remote push in a different field. */
export const getPushNotificationData = ({
  request: { content, trigger },
}: Pick<Notification, 'request'>): Data | undefined => {
  if (isFilled(content.data)) return content.data;
  const payload = trigger && 'payload' in trigger ? trigger.payload : undefined;
  const { aps } = isFilled(payload) ? payload : {};
  const { data } = isFilled(aps) ? aps : {};
  return isFilled(data) ? data : undefined;
};
