import { View, type ViewProps } from 'react-native';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/** A padded panel. Its own background, padding and corners override the caller's style. */
export const Well = ({ style, ...props }: ViewProps) => {
  const { colors, atoms } = useTheme();
  return (
    <View
      {...props}
      style={[style, atoms.roundedLg, { backgroundColor: colors.bgElevated, padding: sizes.s4 }]}
    />
  );
};
