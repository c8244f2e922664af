import { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';

/** Spread `pressProps` into a `Press`, and give `scaled` to an animated view inside it. */
export const usePressScale = (pressedScale: number) => {
  const scale = useSharedValue(1);
  return {
    scaled: useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] })),
    pressProps: {
      pressedStyle: null,
      onPressIn: () => scale.set(withSpring(pressedScale)),
      onPressOut: () => scale.set(withSpring(1)),
    },
  };
};
