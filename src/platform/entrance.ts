import type { PropsWithChildren } from 'react';
import type { ViewStyle } from 'react-native';

export type EnteringViewProps = PropsWithChildren<{ isEntering: boolean; style?: ViewStyle }>;

/** Readable from the first frame on. */
export const entranceStart = { opacity: 0.5, y: 12 };
export const entranceDuration = 200;
