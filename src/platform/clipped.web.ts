import type { ViewStyle } from 'react-native';

/** `hidden` would make the element a scroll container, which the browser has to track in every frame of a scroll. */
export const clipped = { overflow: 'clip' } as unknown as Pick<ViewStyle, 'overflow'>;
