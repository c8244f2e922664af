import { LinearGradient } from 'expo-linear-gradient';
import type { StyleProp, ViewStyle } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';

/** A static placeholder in the shape of the loading content. */
export const SkeletonPlaceholder = ({ style }: { style?: StyleProp<ViewStyle> }) => {
  const { colors } = useTheme();
  return (
    <LinearGradient colors={[colors.bgMuted, colors.bgHover]} start={[0, 0]} end={[1, 0]} style={style} />
  );
};
