/*
 * Draws a rounded bar as tall as a line of text, as a gradient or, when darker, in one flat
 * colour.
 */
import { type DimensionValue, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';
import { type TextSize, typeScale } from '@/components/theme/typeScale';
import { SkeletonPlaceholder } from './SkeletonPlaceholder';

/** A placeholder bar for one line of text. */
export const TextPlaceholder = ({
  width,
  size = 'base',
  variant = 'normal',
}: {
  width: DimensionValue;
  size?: TextSize;
  variant?: 'normal' | 'darker';
}) => {
  const { colors } = useTheme();
  const { fontScale } = useWindowDimensions();
  // Follows the user's font scale as text does: a line height of 20 at scale 1.5 gives a bar of
  // 30.
  const box = [styles.bar, { width, height: typeScale[size].lineHeight * fontScale }];
  if (variant === 'darker') return <View style={[box, { backgroundColor: colors.bgHighlightGray }]} />;
  return <SkeletonPlaceholder style={box} />;
};

const styles = StyleSheet.create({ bar: { borderRadius: 4 } });
