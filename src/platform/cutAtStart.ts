import type { TextProps } from 'react-native';

/** The props that make `ellipsizeMode="head"` work. Phones need none. */
export const cutAtStart = (_: TextProps): TextProps | undefined => undefined;
