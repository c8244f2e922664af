/*
 * Estimates a list's first batch from the height left between the top inset and the tab bar.
 */
import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useBottomTab } from '@/state/BottomTab';

/** How many rows of the given height fill the screen. */
export const useInitialNumToRender = ({ minItemHeight = 100, screenHeightOffset = 0 } = {}) => {
  const { height } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const { bottomTabBarHeight } = useBottomTab();
  // A window of 800 less 100 gives 7 rows; too little height still gives 1.
  return Math.max(1, Math.floor((height - screenHeightOffset - top - bottomTabBarHeight) / minItemHeight));
};
