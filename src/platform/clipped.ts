import type { ViewStyle } from 'react-native';

/** Cuts off what reaches beyond a view. */
export const clipped: Pick<ViewStyle, 'overflow'> = { overflow: 'hidden' };

export const clippedLine = clipped;
