import { Easing } from 'react-native-reanimated';

/** The curve of fades and sheets. */
export const easing = Easing.bezier(0.25, 0.1, 0.25, 1);
