/*
 * Runs the hook against a stub list whose rows have known heights, calling the layout callback by
 * hand. Both tests check that the focused quib, the second row, ends up at the top with an offset
 * of one row height.
 */
import type { FlashListRef } from '@shopify/flash-list';
import { act, renderHook } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { makeQuib } from '@/testing/makeQuib';
import type { ThreadListItem } from './threadList';
import { useFocusedQuibAtTop } from './useFocusedQuibAtTop';

const rowHeight = 300;

/**
 * The quib with the hash "focused" is the focused one.
 */
const rows = (...hashes: string[]) =>
  hashes.map((hash): ThreadListItem => {
    const wrappedQuib = { quib: makeQuib({ hash }), isFocused: hash === 'focused', omitReplyingTo: true };
    return { type: 'quib', wrappedQuib };
  });

test('on Android, a thread whose ancestors load later stays at its focused quib', async () => {
  jest.useFakeTimers();
  jest.replaceProperty(Platform, 'OS', 'android');
  let offset = 0;
  // Three rows of 300 in a window of 300: enough content below the focused quib, so no padding is
  // needed.
  const list = {
    getLayout: (index: number) => ({ y: index * rowHeight }),
    getChildContainerDimensions: () => ({ height: 3 * rowHeight }),
    getWindowSize: () => ({ height: rowHeight }),
    scrollToOffset: (target: { offset: number }) => {
      offset = target.offset;
    },
  };
  const { result, rerender } = await renderHook(useFocusedQuibAtTop, { initialProps: rows('focused') });
  result.current.ref.current = list as unknown as FlashListRef<ThreadListItem>;
  // Places the focused quib alone at offset 0, which becomes the anchor.
  await act(() => result.current.onCommitLayoutEffect());
  await rerender(rows('ancestor', 'focused', 'reply'));
  // The focused quib now lies at 300, which differs from the anchor, so the hook scrolls there
  // and, on Android, sets a timer to repeat it.
  await act(() => result.current.onCommitLayoutEffect());
  // The native list lays out the ancestor after it has scrolled, and moves down by its height.
  offset += rowHeight;
  // The offset is 600 by now; the repeated scroll brings it back to 300.
  await act(() => jest.runAllTimers());
  expect(offset).toBe(rowHeight);
  jest.restoreAllMocks();
  jest.useRealTimers();
});

test('a thread whose replies are shorter than estimated is scrolled again once there is room below', async () => {
  // The reply is first taken to be 600 high, which makes the content 1200 high in a window of 600.
  let [offset, spaceBelow, replyHeight] = [0, 0, 2 * rowHeight];
  const heightOfRows = () => 2 * rowHeight + replyHeight;
  const list = {
    getLayout: (index: number) => ({ y: index * rowHeight }),
    getChildContainerDimensions: () => ({ height: heightOfRows() }),
    getWindowSize: () => ({ height: 2 * rowHeight }),
    scrollToOffset: (target: { offset: number }) => {
      // Like a real list, the stub can't scroll beyond its content and padding.
      offset = Math.min(target.offset, heightOfRows() + spaceBelow - 2 * rowHeight);
    },
  };
  const { result, rerender } = await renderHook(
    (items: ThreadListItem[]) => {
      const thread = useFocusedQuibAtTop(items);
      // Updated during render, so the hook's layout effect already finds the new padding in the
      // stub.
      spaceBelow = thread.spaceBelow;
      return thread;
    },
    { initialProps: rows('focused') },
  );
  result.current.ref.current = list as unknown as FlashListRef<ThreadListItem>;
  await rerender(rows('ancestor', 'focused', 'reply'));
  // The ancestor is still cut off here, so the focused quib is measured at 0 and nothing scrolls.
  await act(() => result.current.onCommitLayoutEffect());
  // The reply shrinks to 100 and the content to 700. The first scroll to 300 stops at 100; the 200
  // of padding then set by the hook makes room for the second to reach 300.
  replyHeight = rowHeight / 3;
  await act(() => result.current.onCommitLayoutEffect());
  expect(offset).toBe(rowHeight);
});
