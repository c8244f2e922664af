import { View, type ViewProps } from 'react-native';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/** A padded panel. Its own background, padding and corners override the caller's style. */
export const Well = ({ style, ...props }: ViewProps) => {
  const { colors, styles } = useTheme();
  return (
    <View
      {...props}
      style={[style, styles.roundedLg, { backgroundColor: colors.bgElevated, padding: sizes.s4 }]}
    />
  );
};
