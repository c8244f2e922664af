import { useTheme } from '@/components/theme/ThemeProvider';

const extraData = { light: [false], dark: [true] };

/** Makes the rows of a list redraw when the theme changes, and for nothing else. */
export const useCommonFlatListExtraData = () => (useTheme().dark ? extraData.dark : extraData.light);
