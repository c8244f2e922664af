import { useTheme } from '@/components/theme/ThemeProvider';

const extraData = { light: [false], dark: [true] };

/** Re-renders a list's rows only when the theme changes. */
export const useCommonFlatListExtraData = () => (useTheme().dark ? extraData.dark : extraData.light);
