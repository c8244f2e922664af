/*
 * Checks whether an address goes to the system, to the in-app browser or nowhere. Both receivers
 * are mocks, and their recorded calls are compared as whole lists, so an address that reached the
 * wrong one fails the test too.
 */
import { openBrowserAsync } from 'expo-web-browser';
import { Linking, Platform } from 'react-native';
import { onNotice } from './notice';
import { openAddress, openInAppBrowser } from './openAddress';

jest.mock('expo-web-browser', () => ({ openBrowserAsync: jest.fn() }));

test.each([
  ['ios', 'https://vellomire.com/help', 'the system'],
  ['android', 'https://vellomire.com/help', 'a browser'],
  ['android', 'https://example.org/help', 'the system'],
  ['android', 'vellomire://user/ana', 'the system'],
  ['android', 'intent://scan', undefined],
] as const)('on %s, %s goes to %s', async (system, address, receiver) => {
  // `wouldReopenApp` reads `Platform.OS` at each call, so replacing it after the import still
  // takes effect.
  jest.replaceProperty(Platform, 'OS', system);
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  expect(await openAddress(address)).toBe(receiver !== undefined);
  expect(openURL.mock.calls).toEqual(receiver === 'the system' ? [[address]] : []);
  expect(jest.mocked(openBrowserAsync).mock.calls).toEqual(receiver === 'a browser' ? [[address]] : []);
});

test('the system gets the URL that was checked, however it is written', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  await openAddress('https://known.test\\@vellomire.com/signed-key-request?token=t');
  expect(openURL).toHaveBeenCalledWith('https://known.test/@vellomire.com/signed-key-request?token=t');
});

test('a link that pairs a device is refused, since the system would bring it back as its own', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  const refuse = jest.fn();
  onNotice(refuse);
  const address = 'https://api.vellomire.com/deeplinks/login-mobile?channel-id=c&key=k';
  // Both functions are entry points for callers, so each has to refuse by itself, and each refusal
  // gives a notice of its own.
  expect([await openAddress(address), await openInAppBrowser(address)]).toEqual([false, false]);
  expect(refuse).toHaveBeenCalledTimes(2);
  expect([openURL, openBrowserAsync].flatMap(open => jest.mocked(open).mock.calls)).toEqual([]);
});

afterEach(() => {
  // This undoes the spies and the replaced `Platform.OS`; the next line empties the calls of
  // `openBrowserAsync`, which belongs to the module mock and must not carry them into the next
  // test.
  jest.restoreAllMocks();
  jest.clearAllMocks();
});
