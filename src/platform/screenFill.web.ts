import type { ViewStyle } from 'react-native';

/**
 * A browser lays out a change from the nearest box whose size can't depend on its content. Without one in the screen,
 * every message or digit lays out the whole page, inactive screens included. A flex item doesn't count as one.
 */
export const screenFill = {
  position: 'absolute',
  top: 0,
  right: 0,
  bottom: 0,
  left: 0,
  contain: 'size layout',
} as ViewStyle;
