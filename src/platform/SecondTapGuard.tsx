import type { PropsWithChildren } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { doubleTapDuration } from './doubleTapDuration';

const doubleTapDistance = 40;

let firstTap = { at: Number.NEGATIVE_INFINITY, x: 0, y: 0 };
let hasScreenChanged = false;

/**
 * Call whenever the focused screen changes, a sheet opens or closes, or a press moves what is under the finger.
 */
export const noteScreenChange = () => {
  hasScreenChanged = true;
};

const shouldBlock = ({ nativeEvent: { pageX: x, pageY: y } }: GestureResponderEvent) => {
  const at = Date.now();
  const isSecond =
    at - firstTap.at < doubleTapDuration && Math.hypot(x - firstTap.x, y - firstTap.y) < doubleTapDistance;
  if (!isSecond) hasScreenChanged = false;
  firstTap = { at, x, y };
  return isSecond && hasScreenChanged;
};

/** Stops the second tap of a double tap from landing on what the first tap opened. */
export const SecondTapGuard = ({ children }: PropsWithChildren) => (
  <View style={styles.fill} onStartShouldSetResponderCapture={shouldBlock}>
    {children}
  </View>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });
