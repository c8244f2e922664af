/*
 * Checks that a link is compared only with the one just before it, whether that came through
 * `takeLink` or the listener.
 */
import { addEventListener, getLinkingURL } from 'expo-linking';
import { addLinkListener, takeLink } from './incomingLinks';

jest.mock('expo-linking', () => ({
  addEventListener: jest.fn(),
  clearInitialURL: jest.fn(),
  getLinkingURL: jest.fn(),
}));

test('a link that comes twice within a moment is reported once', () => {
  jest.useFakeTimers();
  jest.mocked(getLinkingURL).mockReturnValue('app://one');
  expect(takeLink()).toBe('app://one');
  const opened: string[] = [];
  addLinkListener(url => opened.push(url));
  const hand = (url: string) => jest.mocked(addEventListener).mock.calls[0]?.[1]({ url });
  // The first "one" repeats the taken link and the second "two" its neighbour; the last "one"
  // follows "two", so it counts.
  for (const url of ['app://one', 'app://two', 'app://two', 'app://one']) hand(url);
  expect(opened).toEqual(['app://two', 'app://one']);
  jest.advanceTimersByTime(1000);
  hand('app://one');
  expect(opened).toHaveLength(3);
});
