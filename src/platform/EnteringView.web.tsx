import { StyleSheet, View, type ViewStyle } from 'react-native';
import { type EnteringViewProps, entranceDuration, entranceStart } from './entrance';

/** A fixed class. Reanimated adds and removes a style sheet rule each time, which restyles the whole page twice. */
export const EnteringView = ({ isEntering, style, children }: EnteringViewProps) => (
  <View style={[style, isEntering && styles.entrance]}>{children}</View>
);

const styles = StyleSheet.create({
  entrance: {
    animationKeyframes: [
      { from: { opacity: entranceStart.opacity, transform: `translateY(${entranceStart.y}px)` } },
    ],
    animationDuration: `${entranceDuration}ms`,
    animationTimingFunction: 'ease-out',
  } as ViewStyle,
});
