/*
 * Checks that a tap delivered both as the last response and as an event reaches the listener once,
 * while a newer notification with the same identifier still counts as a tap of its own.
 */
import {
  addNotificationResponseReceivedListener,
  getLastNotificationResponse,
  type NotificationResponse,
} from 'expo-notifications';
import { onNotificationTap } from './notificationTaps';

jest.mock('expo-notifications', () => ({
  addNotificationResponseReceivedListener: jest.fn(),
  clearLastNotificationResponse: jest.fn(),
  getLastNotificationResponse: jest.fn(),
}));

const tapOn = (identifier: string, date: number) =>
  ({ notification: { date, request: { identifier } } }) as NotificationResponse;

test('reports each tap once, also when a notification has replaced the last one', () => {
  jest.mocked(getLastNotificationResponse).mockReturnValue(tapOn('chat', 1));
  const opened: number[] = [];
  onNotificationTap(({ date }) => opened.push(date));
  // `onNotificationTap` has registered its handler by now, so the first recorded call holds it and
  // the test can send events by hand.
  const emit = jest.mocked(addNotificationResponseReceivedListener).mock.calls[0]?.[0];
  emit?.(tapOn('chat', 1));
  emit?.(tapOn('chat', 2));
  expect(opened).toEqual([1, 2]);
});
