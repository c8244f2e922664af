/*
 * Tests push registration, the choice of which foreground pushes to show, and the location opt-in.
 * The registration and location tests render the real hooks inside their providers, while the
 * platform services are mocks that a test can steer and inspect. Backend requests are answered
 * from a table of stubs and recorded in order. Sign-out listeners gather in a shared set, which
 * the tests call themselves in place of the wallet.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { Notification, NotificationPermissionsStatus } from 'expo-notifications';
import { trackError } from '@/errors/trackError';
import { positionService } from '@/platform/positionService';
import { pushService } from '@/platform/pushService';
import { LocationPermissionProvider, useLocationPermission } from '@/state/LocationPermission';
import {
  PushNotificationPermissionProvider,
  useLeaveFormerPushes,
  usePushNotificationPermission,
  usePushNotificationsTokensChangedListeners,
} from '@/state/PushNotificationPermission';
import { getItem, setItem } from '@/storage/items';
import { deviceTokenStorageKey, lastEnsuredUpToDateDeviceTokenAtKey } from '@/storage/keys';
import { disownLeftovers } from '@/storage/leftovers';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { sleep } from '@/utilities/scheduling';
import { milesBetween } from './knownPoint';
import { shouldPresentPush } from './shouldPresentPush';

/**
 * Jest lifts `jest.mock` calls above the imports and lets their factories refer to outer variables
 * only if the names start with `mock`. The factories read them inside functions, by which time
 * they are initialised.
 */
const mockSignOutListeners = new Set<() => Promise<void>>();
const mockWallet = {
  addBeforeCleanAuthOnSignOutListener: (listener: () => Promise<void>) => {
    mockSignOutListeners.add(listener);
    // The set is shared by the tests here, so a hook that unmounts needs this function to take its
    // listener out again.
    return () => void mockSignOutListeners.delete(listener);
  },
};
jest.mock('@/errors/trackError');
jest.mock('@/account/signedIn', () => ({ useCurrentUser: () => ({ zun: 1 }) }));
jest.mock('@/account/Wallet', () => ({ useWallet: () => mockWallet }));
jest.mock('@/account/AuthToken', () => ({ useAuthToken: () => ({ authToken: { secret: 'bearer' } }) }));
jest.mock('@/platform/secureStore', () => require('@/testing/fakeSecureStore'));
jest.mock('@/platform/pushService', () => ({
  pushService: {
    isPhysicalDevice: true,
    readPermission: async () => ({ granted: true }),
    fetchToken: jest.fn(),
    unregister: jest.fn(async () => {}),
    prepareChannel: jest.fn(async () => {}),
    onTokenChange: jest.fn(),
  },
}));
jest.mock('@/platform/positionService', () => ({
  positionService: { requestPermission: async () => 'granted', watch: jest.fn() },
}));

describe('push registration', () => {
  // Renders the provider with a token already in storage. An empty `token` makes the system's
  // fetch reject, as when the phone is offline.
  const start = async ({ tokenAgeInHours = 1, token = 'fresh-token' } = {}) => {
    jest.mocked(pushService.fetchToken).mockImplementation(async () => {
      // The delay gives the stored token time to be loaded first, so a request wrongly sent with
      // it would show up.
      await sleep(50);
      return token || Promise.reject(new Error('offline'));
    });
    await setItem({ key: deviceTokenStorageKey, value: 'stored-token' });
    await setItem({
      key: lastEnsuredUpToDateDeviceTokenAtKey,
      value: Date.now() - tokenAgeInHours * 3_600_000,
    });
    // Tests get this same object back, so they can make a request fail after a successful start.
    const responses: StubResponses = { 'PUT /v2/devices': {}, 'DELETE /v2/devices': {} };
    const { result, requests, unmount } = await renderWithApi(
      () => {
        usePushNotificationsTokensChangedListeners();
        return usePushNotificationPermission();
      },
      responses,
      children => <PushNotificationPermissionProvider>{children}</PushNotificationPermissionProvider>,
    );
    const grant = (granted: boolean) =>
      act(() => result.current.setPermission({ granted } as NotificationPermissionsStatus));
    const expectLast = (pattern: RegExp) => waitFor(() => expect(requests.at(-1)).toMatch(pattern));
    // Waits until the fresh token has taken the place of the stored one. With an empty token there
    // is no fresh one to wait for.
    if (token) await waitFor(() => expect(result.current.deviceToken).toBe(token));
    return { result, responses, requests, unmount, grant, expectLast };
  };

  test('a token that changed while the app was closed replaces the stored one', async () => {
    const { requests, expectLast } = await start();
    await expectLast(/^PUT.*fresh-token/);
    // Requests may overtake each other, so the old token is never sent.
    expect(requests.join()).not.toContain('stored-token');
    expect(await getItem({ key: deviceTokenStorageKey, fallback: '' })).toBe('fresh-token');
    expect(pushService.prepareChannel).toHaveBeenCalled();
  });

  test('a stored token is used for a day while the system gives none', async () => {
    // The limit is 24 hours, so a token checked 23 hours ago is still used and one checked 25
    // hours ago is not.
    const recent = await start({ tokenAgeInHours: 23, token: '' });
    await recent.expectLast(/^PUT.*stored-token/);
    const old = await start({ tokenAgeInHours: 25, token: '' });
    // Once the permission is known the provider has done some work, so the missing token below
    // isn't just a matter of checking too early.
    await waitFor(() => expect(old.result.current.permission).toBeDefined());
    expect(old.result.current.deviceToken).toBeUndefined();
  });

  test('follows the permission with the token announced last, and unregisters on sign-out', async () => {
    const { grant, expectLast } = await start();
    // The mock is shared between tests, so the last call is the one that holds this render's
    // listener.
    await act(async () => jest.mocked(pushService.onTokenChange).mock.lastCall?.[0]('new-token'));
    await grant(false);
    await expectLast(/^DELETE.*new-token/);
    await grant(true);
    await expectLast(/^PUT.*new-token/);
    for (const listener of mockSignOutListeners) await listener();
    await expectLast(/^DELETE.*new-token/);
  });

  test('a failure is reported without the token', async () => {
    const { result, responses } = await start();
    // Changed only after the start, so that the first registration succeeds and the explicit one
    // below is refused.
    responses['PUT /v2/devices'] = { status: 400 };
    await expect(result.current.registerDeviceToken()).rejects.toThrow('Error registering device push token');
    expect(trackError).toHaveBeenCalled();
    expect(JSON.stringify(jest.mocked(trackError).mock.calls)).not.toContain('fresh-token');
  });

  test('a sign-out without its unregistration ends the delivery at the next signed-out screen', async () => {
    // Plays a sign-out followed by the signed-out screen, and returns how often that screen ended
    // the delivery. `unregister` stands for what the sign-out listeners do; by default they don't
    // run.
    const signOut = async (unregister = async () => {}) => {
      const app = await start();
      await unregister();
      await app.unmount();
      disownLeftovers();
      // Forgets the calls made so far, so that only those of the signed-out screen are counted.
      jest.mocked(pushService.unregister).mockClear();
      await renderHook(useLeaveFormerPushes);
      return jest.mocked(pushService.unregister).mock.calls.length;
    };
    expect(await signOut()).toBe(1);
    // A function, because the set has to be read after the second `start` has added its listeners.
    const listeners = () => [...mockSignOutListeners].map(listener => listener());
    expect(await signOut(async () => void (await Promise.all(listeners())))).toBe(0);
  });

  test('a sign-out that the backend does not hear of ends the delivery on the phone', async () => {
    const { responses } = await start();
    // The backend refuses the unregistration, so the phone has to unregister itself and drop the
    // stored token.
    responses['DELETE /v2/devices'] = { status: 503 };
    for (const listener of mockSignOutListeners) await listener();
    await waitFor(() => expect(pushService.unregister).toHaveBeenCalledTimes(1));
    expect(await getItem({ key: deviceTokenStorageKey, fallback: '' })).toBe('');
  });
});

test.each([
  ['the open conversation', { conversationId: '1-2' }, false],
  ['another conversation', { conversationId: '1-3' }, true],
  ['another type', { conversationId: '1-2', type: 'view-quib' }, true],
  ['no title', { title: '' }, false],
  ['signed out', { isSignedIn: false }, false],
])('a push in the foreground: %s', (_, changes, isShown) => {
  // Separates the title and the sign-in state from the rest, which becomes the push's data.
  // `changes` comes last so that a row can override the defaults.
  const { title, isSignedIn, ...data } = {
    title: 'Hi',
    isSignedIn: true,
    type: 'unread-direct-quibs',
    ...changes,
  };
  const notification = { request: { content: { title, data } } } as unknown as Notification;
  // Only the first row matches both this conversation and the type. The last two rows carry no
  // conversation and would be shown, were it not for the missing title or the sign-out.
  const focusedScreen = { name: 'PlaintextDirectQuibsConversation', params: { conversationId: '1-2' } };
  expect(shouldPresentPush(notification, { isSignedIn, focusedScreen })).toBe(isShown);
});

test('the known point moves only over 100 miles, and opting out stops a watch that is still starting', async () => {
  const stop = jest.fn();
  let finishStarting = () => {};
  const watch = jest.mocked(positionService.watch);
  // The promise stays pending until `finishStarting` is called, so the test can opt out before the
  // watch has handed over its stop function.
  watch.mockReturnValue(new Promise(resolve => (finishStarting = () => resolve(stop))));
  const { result } = await renderWithApi(useLocationPermission, {}, children => (
    <LocationPermissionProvider>{children}</LocationPermissionProvider>
  ));
  // Nothing is stored yet, so the confirmed point falls back to zero for both coordinates.
  await waitFor(() => expect(result.current.locationInfo).toEqual({ latitude: 0, longitude: 0 }));
  await act(async () => result.current.saveLocationEnabled(true));
  await waitFor(() => expect(watch).toHaveBeenCalledTimes(1));

  // One degree of latitude is about 69.2 miles. From 0, 1.4 degrees is about 97 miles and changes
  // nothing, while 2 degrees is about 138 and moves the point. From there, 3 is only 69 miles
  // away, so the point stays at 2.
  for (const latitude of [1.4, 2, 3]) await act(() => watch.mock.lastCall?.[0]({ latitude, longitude: 0 }));
  expect(result.current.locationInfo?.latitude).toBe(2);
  // For equal points, rounding can lift the cosine above 1, where `Math.acos` gives NaN. NaN would
  // fail this comparison.
  expect(milesBetween({ latitude: 8, longitude: 1 }, { latitude: 8, longitude: 1 })).toBeLessThan(0.01);

  await act(async () => result.current.saveLocationEnabled(false));
  await waitFor(() => expect(result.current.locationEnabled).toBe(false));
  // The stop function arrives only now, after the opt-out, and still has to be called or the watch
  // would go on running.
  finishStarting();
  await waitFor(() => expect(stop).toHaveBeenCalledTimes(1));
});
