/*
 * Checks how PageView sets up its web view, with the native component replaced by a mock that
 * renders nothing. The tests read the props PageView passed and call its handlers as the system
 * would.
 */
import { act, render } from '@testing-library/react-native';
import { useEffect } from 'react';
import { Linking, Platform } from 'react-native';
import { PageView } from './PageView';

const mockWebView = jest.fn((_props: MockProps) => null);
const mockMount = jest.fn();
/**
 * Jest moves the mock factory above the imports and lets it use only outside variables whose names
 * start with 'mock', hence this alias.
 */
const mockUseEffect = useEffect;
type MockProps = {
  ref: { current: unknown };
  source: { uri: string };
  geolocationEnabled?: boolean;
  onShouldStartLoadWithRequest: (request: { url: string }) => boolean;
  onOpenWindow?: (event: { nativeEvent: { targetUrl: string } }) => void;
  onContentProcessDidTerminate: () => void;
  onRenderProcessGone: () => void;
};
jest.mock('react-native-webview', () => ({
  WebView: (props: MockProps) => {
    // With no dependencies the effect runs once per mount, so its calls count new views rather
    // than renders.
    mockUseEffect(mockMount, []);
    return mockWebView(props);
  },
}));

const onRestart = jest.fn();

const show = async (url: string) => {
  await render(
    <PageView url={url} title="Page" backgroundColor="white" onMessage={() => {}} onRestart={onRestart} />,
  );
  return mockWebView.mock.lastCall![0];
};

test('the page comes from the host that the app shows, however its URL is written', async () => {
  // The escaped pair is a single backslash, which URL parsing treats as a slash in https
  // addresses. The host is thus known.test, and the rest is a path.
  expect((await show('https://known.test\\@other.test')).source.uri).toBe('https://known.test/@other.test');
});

test('a page gets no location, and can’t follow links that other apps or only the system may open', async () => {
  const { geolocationEnabled, onShouldStartLoadWithRequest } = await show('https://known.test');
  expect(geolocationEnabled).toBe(false);
  const urls = ['https://other.test/', 'intent://scan', 'https://vellomire.com/login-mobile?channel-id=c'];
  expect(urls.filter(url => onShouldStartLoadWithRequest({ url }))).toEqual(['https://other.test/']);
});

test("on Android, a page's link to a new window opens only web pages", async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  const { onOpenWindow } = await show('https://known.test');
  for (const targetUrl of ['intent://scan', 'tel:123', 'https://other.test/'])
    onOpenWindow?.({ nativeEvent: { targetUrl } });
  expect(openURL.mock.calls).toEqual([['https://other.test/']]);
  jest.restoreAllMocks();
});

test('a page that the system has ended is loaded again, on Android in a new view', async () => {
  const { ref, onContentProcessDidTerminate, onRenderProcessGone } = await show('https://known.test');
  const reload = jest.fn();
  // The mock never attaches the ref, so the test fills it in.
  ref.current = { reload };
  onContentProcessDidTerminate();
  expect(reload).toHaveBeenCalledTimes(1);
  expect(onRestart).toHaveBeenCalledTimes(1);

  // Clears the first mount, so that the next count covers only the replacement. The count of
  // onRestart isn't cleared and goes on to two.
  mockMount.mockClear();
  await act(onRenderProcessGone);
  expect(mockMount).toHaveBeenCalledTimes(1);
  expect(onRestart).toHaveBeenCalledTimes(2);
});
