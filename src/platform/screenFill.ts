import type { ViewStyle } from 'react-native';

/** Makes a screen's frame fill its place. */
export const screenFill: ViewStyle = { flex: 1 };
