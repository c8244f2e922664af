import type { PressableProps } from 'react-native';

/** No props: on phones a button acts when the finger lifts, and takes no focus. */
export const quickTap = (_props?: Pick<PressableProps, 'onPressOut'>): object => ({});
