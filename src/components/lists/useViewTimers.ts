import { useEffect, useState } from 'react';
import { useLatest } from '@/utilities/hooks';

type View<Item> = { item: Item; isViewable: boolean };

type ViewabilityPair<Item> = {
  viewabilityConfig: { minimumViewTime: number };
  onViewableItemsChanged: (views: { changed: View<Item>[] }) => void;
};

const withTimers = <Item>(
  { viewabilityConfig, onViewableItemsChanged: report }: ViewabilityPair<Item>,
  items: { current: readonly Item[] },
) => {
  const { minimumViewTime } = viewabilityConfig;
  const timers = new Map<number, ReturnType<typeof setTimeout>>();
  const enter = (index: number) => {
    timers.delete(index);
    // A refresh may have replaced the row meanwhile.
    const item = items.current[index];
    if (item !== undefined) report({ changed: [{ item, isViewable: true }] });
  };
  return {
    viewabilityConfig: { ...viewabilityConfig, minimumViewTime: 0 },
    onViewableItemsChanged: ({ changed }: { changed: (View<Item> & { index: number | null })[] }) => {
      for (const { index, item, isViewable } of changed) {
        if (index === null) continue;
        clearTimeout(timers.get(index));
        const wasWaiting = timers.delete(index);
        if (isViewable)
          timers.set(
            index,
            setTimeout(() => enter(index), minimumViewTime),
          );
        else if (!wasWaiting) report({ changed: [{ item, isViewable }] });
      }
    },
    stop: () => timers.forEach(clearTimeout),
  };
};

/**
 * Applies the pairs' `minimumViewTime` with one timer for each row that comes into view; the list itself would start
 * one for every pair on every scroll event. The initial pairs are kept, so their handlers read changing values
 * through refs.
 */
export const useViewTimers = <Item>(pairs: readonly ViewabilityPair<Item>[], items: readonly Item[]) => {
  const latestItems = useLatest(items);
  const [timedPairs] = useState(() => pairs.map(pair => withTimers(pair, latestItems)));
  useEffect(
    () => () => {
      for (const { stop } of timedPairs) stop();
    },
    [timedPairs],
  );
  return timedPairs;
};
