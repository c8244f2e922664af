import { StyleSheet, type ViewStyle } from 'react-native';
import { Box } from './Box';
import { type EnteringViewProps, entranceDuration, entranceStart } from './entrance';

/** A fixed class. Reanimated adds and removes a style sheet rule each time, which restyles the whole page twice. */
export const EnteringView = ({ isEntering, style, children }: EnteringViewProps) => (
  <Box style={[style, isEntering && styles.entrance]}>{children}</Box>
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
