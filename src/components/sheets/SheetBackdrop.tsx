import type { BottomSheetBackdropProps } from '@gorhom/bottom-sheet';
import { useEffect, useRef } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import Animated, { interpolate, useAnimatedStyle } from 'react-native-reanimated';
import { useTheme } from '@/components/theme/ThemeProvider';
import { doubleTapDuration } from '@/platform/doubleTapDuration';

/** Dims what lies behind a sheet and catches its touches. */
export const SheetBackdrop = ({
  animatedIndex,
  opacity,
  onPress,
}: Pick<BottomSheetBackdropProps, 'animatedIndex'> & { opacity: number; onPress: () => void }) => {
  const { colors } = useTheme();
  const shownAt = useRef(Number.POSITIVE_INFINITY);
  // Not the time of the first render, which can take a slow phone longer than a double tap.
  useEffect(() => {
    shownAt.current = Date.now();
  }, []);
  // Ignore the second tap of a double tap that opened the sheet.
  const press = () => {
    if (Date.now() - shownAt.current > doubleTapDuration) onPress();
  };
  const fade = useAnimatedStyle(() => ({
    opacity: interpolate(animatedIndex.get(), [-1, 0], [0, opacity], 'clamp'),
  }));
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: colors.textDark }, fade]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="Close"
        onPress={press}
        style={StyleSheet.absoluteFill}
      />
    </Animated.View>
  );
};
