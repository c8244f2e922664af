import { waitFor } from '@testing-library/react-native';
import { secureStore } from '@/platform/secureStore';
import { formerDevicesStorageKey } from '@/storage/keys';
import { renderWithApi } from '@/testing/renderWithApi';
import { isStillNeeded, removeAtSignOut, useRemoveFormerDevices } from './formerDevices';

let mockAddress = '';
jest.mock('@/platform/secureStore', () => require('@/testing/fakeSecureStore'));
jest.mock('./Wallet', () => ({ useWallet: () => ({ getAddress: () => mockAddress }) }));

beforeEach(() => secureStore.removeItem(formerDevicesStorageKey));

const token = { secret: 'bearer' };
const device = { ...token, address: '0xa', deviceId: 'phone', deviceToken: 'push' };

test('a registration that is removed during the sign-out leaves no secret', async () => {
  await removeAtSignOut(device, async () => expect(await isStillNeeded(token)).toBe(true));
  expect(await isStillNeeded(token)).toBe(false);
  expect(await secureStore.getItem(formerDevicesStorageKey)).not.toContain('bearer');
});

const removesDevice = 'DELETE /v2/devices {"deviceId":"phone","deviceToken":"push"}';
const removesToken = 'DELETE /v2/auth {}';

test.each([
  ['signed out', '', 200, [removesDevice, removesToken], false],
  ['with another account', '0xb', 200, [removesDevice, removesToken], false],
  ['with the same account again, whose new registration stays', '0xa', 200, [removesToken], false],
  ['with an expired token', '', 401, [removesDevice], false],
  ['while the backend is down', '', 503, [removesDevice], true],
  ['behind a proxy that refuses it', '', 403, [removesDevice], true, {}],
])('after an offline sign-out, the next start %s', async (...example) => {
  const [, address, status, expected, isKept, body = { errors: [] }] = example;
  await expect(removeAtSignOut(device, () => Promise.reject(new Error('offline')))).rejects.toThrow();
  expect(await isStillNeeded(token)).toBe(true);

  mockAddress = address;
  const { requests } = await renderWithApi(() => useRemoveFormerDevices(undefined), {
    'DELETE /v2/devices': { status, body },
    'DELETE /v2/auth': { status, body },
  });
  await waitFor(async () => {
    expect(requests).toEqual(expected);
    expect(await isStillNeeded(token)).toBe(isKept);
  });
});
