import { StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

/** A fixed class, which the compositor animates. Reanimated would keep the main thread busy in every frame. */
export const BlinkingView = ({ style }: Pick<ViewProps, 'style'>) => (
  <View style={[style, styles.blinking]} />
);

const styles = StyleSheet.create({
  blinking: {
    animationKeyframes: [{ '30%': { opacity: 0, animationTimingFunction: 'cubic-bezier(0.9, 0, 0.1, 1)' } }],
    animationDuration: '1000ms',
    animationTimingFunction: 'ease-in-out',
    animationIterationCount: 'infinite',
  } as ViewStyle,
});
