import { useWindowDimensions } from 'react-native';
import { topBarHeight } from '@/components/screen/useTopBar';

/** The padding around the text in the home header's tab strip. */
const tabPadding = 26;
const tabTextHeight = 20;

export const getTabStripHeight = (fontScale: number) => tabPadding + tabTextHeight * fontScale;

/** The top inset of a feed under the home header. */
export const useHeaderOffset = () => topBarHeight + getTabStripHeight(useWindowDimensions().fontScale);
