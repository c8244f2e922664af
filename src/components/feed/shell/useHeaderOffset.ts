import { useWindowDimensions } from 'react-native';
import { topBarHeight } from '@/components/screen/useTopBar';

/** What the tab strip of the home header needs beside its text. */
const tabPadding = 26;
const tabTextHeight = 20;

export const getTabStripHeight = (fontScale: number) => tabPadding + tabTextHeight * fontScale;

/** The room that a feed below the home header leaves free at its top. */
export const useHeaderOffset = () => topBarHeight + getTabStripHeight(useWindowDimensions().fontScale);
