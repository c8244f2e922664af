import Animated from 'react-native-reanimated';
import { type EnteringViewProps, entranceDuration, entranceStart } from './entrance';

const entrance = {
  animationName: { from: { opacity: entranceStart.opacity, transform: [{ translateY: entranceStart.y }] } },
  animationDuration: entranceDuration,
  animationTimingFunction: 'ease-out',
} as const;

/** Fades and slides into place when `isEntering` turns on, so it also works in a recycled row. */
export const EnteringView = ({ isEntering, style, children }: EnteringViewProps) => (
  <Animated.View style={[style, isEntering && entrance]}>{children}</Animated.View>
);
