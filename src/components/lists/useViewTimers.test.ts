import { renderHook } from '@testing-library/react-native';
import { useViewTimers } from './useViewTimers';

test('a row is reported once it has stayed in view, as it is then, and its leaving only after that', async () => {
  const reports: unknown[] = [];
  const pair = {
    viewabilityConfig: { minimumViewTime: 500 },
    onViewableItemsChanged: ({ changed }: { changed: unknown[] }) => reports.push(...changed),
  };
  const { result, rerender, unmount } = await renderHook((items: string[]) => useViewTimers([pair], items), {
    initialProps: ['cached', 'passed', 'last'],
  });
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'queueMicrotask', 'nextTick'] });
  const change = (index: number, item: string, isViewable: boolean) =>
    result.current[0]?.onViewableItemsChanged({ changed: [{ index, item, isViewable }] });

  change(0, 'cached', true);
  change(1, 'passed', true);
  jest.advanceTimersByTime(499);
  change(1, 'passed', false);
  await rerender(['fresh', 'passed', 'last']);
  expect(reports).toEqual([]);

  jest.advanceTimersByTime(1);
  change(0, 'fresh', false);
  change(2, 'last', true);
  await unmount();
  jest.advanceTimersByTime(500);
  jest.useRealTimers();
  expect(reports).toEqual([
    { item: 'fresh', isViewable: true },
    { item: 'fresh', isViewable: false },
  ]);
});
