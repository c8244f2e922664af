/*
 * Draws a border with a horizontal colour gradient by laying a filled, rounded view over a
 * slightly larger gradient.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { PropsWithChildren } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';

/**
 * Each colour belongs to the entry of locations at the same index, so both lists need the same
 * length.
 */
const colorStops = ['#6944BA', '#A479D3', '#DEAEEB'] as const;

export const ViewWithGradientBorder = ({
  innerStyle,
  children,
}: PropsWithChildren<{ innerStyle?: StyleProp<ViewStyle> }>) => {
  const { colors } = useTheme();
  return (
    <LinearGradient
      colors={colorStops}
      locations={[0, 0.44, 1]}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 0 }}
      style={styles.outer}
    >
      <View style={[styles.inner, { backgroundColor: colors.bgAppStart }, innerStyle]}>{children}</View>
    </LinearGradient>
  );
};

/**
 * The outer padding is the border's width. The inner radius is the outer one less that width, 12 -
 * 2 = 10, which keeps the corners evenly thick.
 */
const styles = StyleSheet.create({ outer: { padding: 2, borderRadius: 12 }, inner: { borderRadius: 10 } });
