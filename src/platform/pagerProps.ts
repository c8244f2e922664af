import type { ReactNode, RefObject } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export type PagerMethods = { setPage: (page: number, isAnimated?: boolean) => void };

/** "dragging" during a swipe, "settling" while the pages animate into place. */
export type PageScrollState = 'idle' | 'dragging' | 'settling';

export type PagerProps = {
  /** One element for each page. */
  children: ReactNode;
  initialPage?: number;
  /** How many pages stay rendered on each side of the current one. */
  offscreenPageLimit?: number;
  scrollEnabled?: boolean;
  style?: StyleProp<ViewStyle>;
  pagerRef?: RefObject<PagerMethods | null>;
  onPageSelected?: (page: number) => void;
  /** The fractional page position while scrolling: 1.5 is halfway between the second and third pages. */
  onPageScroll?: (position: number) => void;
  onPageScrollStateChanged?: (state: PageScrollState) => void;
};
