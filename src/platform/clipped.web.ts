import type { ViewStyle } from 'react-native';

/** `hidden` would make the element a scroll container, which the browser has to track in every frame of a scroll. */
export const clipped = { overflow: 'clip' } as unknown as Pick<ViewStyle, 'overflow'>;

/** For a line of text, whose letters reach a little beyond it: the foot of a "j", the arm of a "t". */
export const clippedLine = { ...clipped, overflowClipMargin: '2px' };
