import { openBrowserAsync } from 'expo-web-browser';
import { Linking, Platform } from 'react-native';
import { openAddress } from './openAddress';

jest.mock('expo-web-browser', () => ({ openBrowserAsync: jest.fn() }));

test.each([
  ['ios', 'https://vellomire.com/help', 'the system'],
  ['android', 'https://vellomire.com/help', 'a browser'],
  ['android', 'https://example.org/help', 'the system'],
  ['android', 'vellomire://user/ana', 'the system'],
  ['android', 'intent://scan', undefined],
] as const)('on %s, %s goes to %s', async (system, address, receiver) => {
  jest.replaceProperty(Platform, 'OS', system);
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  expect(await openAddress(address)).toBe(receiver !== undefined);
  expect(openURL.mock.calls).toEqual(receiver === 'the system' ? [[address]] : []);
  expect(jest.mocked(openBrowserAsync).mock.calls).toEqual(receiver === 'a browser' ? [[address]] : []);
});

afterEach(() => {
  jest.restoreAllMocks();
  jest.clearAllMocks();
});
