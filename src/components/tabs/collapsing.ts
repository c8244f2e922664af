import { createContext, use } from 'react';
import type { SharedValue } from 'react-native-reanimated';

/** What the header and the tabs' scroll views share on the UI thread. */
export type HeaderMotion = {
  /** The active tab's scroll offset. The header is collapsed by as much, up to its height. */
  scrollY: SharedValue<number>;
  /** The offset that a gesture on the header asks the active tab to scroll to. */
  requestedY: SharedValue<number>;
  /** Counts the pulls to refresh that started on the header. */
  pulls: SharedValue<number>;
  /** The header doesn't snap under a finger. */
  isHeld: SharedValue<boolean>;
};

export type TabLayout = { height: number; headerHeight: number; barHeight: number };

type CollapsibleTab = TabLayout & { motion: HeaderMotion; isActive: boolean; snapThreshold?: number };

export const CollapsibleTabContext = createContext<CollapsibleTab | null>(null);

export const useCollapsibleTab = () => {
  const tab = use(CollapsibleTabContext);
  if (!tab) throw new Error('This component must be rendered in a tab of CollapsibleTabs');
  return tab;
};

export const getCollapsedHeight = (scrollY: number, headerHeight: number) => {
  'worklet';
  return Math.min(Math.max(scrollY, 0), headerHeight);
};

/** Where a tab must be to line up with the header. Under a closed header it keeps its own position. */
export const getAlignedOffset = (offset: number, scrollY: number, headerHeight: number) => {
  'worklet';
  const collapsed = getCollapsedHeight(scrollY, headerHeight);
  // Scroll offsets are rounded to pixels, so a closed header may be short of its height by a fraction.
  return collapsed < headerHeight - 1 ? collapsed : Math.max(offset, collapsed);
};

/** Where a partly collapsed header comes to rest; undefined if it is open or closed already. */
export const getSnapOffset = (scrollY: number, headerHeight: number, threshold: number) => {
  'worklet';
  if (scrollY < 1 || scrollY > headerHeight - 1) return undefined;
  return scrollY < headerHeight * threshold ? 0 : headerHeight;
};
