/*
 * Wraps the platform's spinner with an accessible role and label. It takes the theme's colour
 * unless `color` is given, and is small unless `size` says otherwise.
 */
import { ActivityIndicator, type ColorValue, type StyleProp, type ViewStyle } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';

export const LoadingIndicator = ({
  color,
  size = 'small',
  style,
}: {
  color?: ColorValue;
  size?: 'small' | 'large' | number;
  style?: StyleProp<ViewStyle>;
}) => {
  const { colors } = useTheme();
  return (
    <ActivityIndicator
      accessibilityRole="progressbar"
      accessibilityLabel="Loading"
      color={color ?? colors.loadingIndicator}
      size={size}
      style={style}
    />
  );
};
