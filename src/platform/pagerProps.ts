import type { ReactNode, RefObject } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export type PagerMethods = { setPage: (page: number, isAnimated?: boolean) => void };

/** "dragging" while a finger moves the pages, "settling" while they come to rest by themselves. */
export type PageScrollState = 'idle' | 'dragging' | 'settling';

export type PagerProps = {
  /** One element for each page. */
  children: ReactNode;
  initialPage?: number;
  /** How many pages on each side of the current one are kept drawn by the system. */
  offscreenPageLimit?: number;
  scrollEnabled?: boolean;
  style?: StyleProp<ViewStyle>;
  pagerRef?: RefObject<PagerMethods | null>;
  onPageSelected?: (page: number) => void;
  /** The place between the pages while they move: 1.5 is half-way from the second to the third. */
  onPageScroll?: (position: number) => void;
  onPageScrollStateChanged?: (state: PageScrollState) => void;
};
