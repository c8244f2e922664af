import type { Insets } from 'react-native';

const evenly = (points: number): Insets => ({ left: points, top: points, right: points, bottom: points });

export const hitSlopXs = evenly(4);
export const hitSlopSm = evenly(7);
export const hitSlop = evenly(14);
export const hitSlopLg = evenly(18);
