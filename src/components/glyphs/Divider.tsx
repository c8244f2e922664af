/*
 * Draws a horizontal line as the bottom border of an empty view, with equal space above and below.
 */
import { View } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';

/**
 * The keys are also the prop's type, so a new spacing needs adding only here.
 */
const margins = { none: 0, slim: 8, normal: 16, spacious: 24 };

export const Divider = ({ marginVertical = 'normal' }: { marginVertical?: keyof typeof margins }) => {
  const { atoms } = useTheme();
  return <View style={[atoms.borderB, { marginVertical: margins[marginVertical] }]} />;
};
