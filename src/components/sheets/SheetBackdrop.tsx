import type { BottomSheetBackdropProps } from '@gorhom/bottom-sheet';
import { Pressable, StyleSheet } from 'react-native';
import Animated, { interpolate, useAnimatedStyle } from 'react-native-reanimated';
import { useTheme } from '@/components/theme/ThemeProvider';

/** Dims what lies behind a sheet and catches its touches. */
export const SheetBackdrop = ({
  animatedIndex,
  opacity,
  onPress,
}: Pick<BottomSheetBackdropProps, 'animatedIndex'> & { opacity: number; onPress: () => void }) => {
  const { colors } = useTheme();
  const fade = useAnimatedStyle(() => ({
    opacity: interpolate(animatedIndex.get(), [-1, 0], [0, opacity], 'clamp'),
  }));
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: colors.textDark }, fade]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="Close"
        onPress={onPress}
        style={StyleSheet.absoluteFill}
      />
    </Animated.View>
  );
};
