/*
 * Centres its children in a circle, which is a square with a corner radius of half its side: 20
 * for a size of 40. The caller's style comes last, so it can override these values.
 */
import type { PropsWithChildren } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

type CircleProps = PropsWithChildren<{ size: number; style?: StyleProp<ViewStyle> }>;

export const CircleBackgroundContainer = ({ size, style, children }: CircleProps) => (
  <View
    style={[
      { width: size, height: size, borderRadius: size / 2, alignItems: 'center', justifyContent: 'center' },
      style,
    ]}
  >
    {children}
  </View>
);
