import type { TextStyle } from 'react-native';
import { StyleSheet } from 'react-native';

const line = (fontSize: number, lineHeight: number, letterSpacing: number) =>
  ({ fontSize, lineHeight, letterSpacing }) satisfies TextStyle;

export const typeScale = StyleSheet.create({
  '2xs': line(10, 14, 0),
  xs: line(12, 16, 0),
  sm: line(14, 18, -0.25),
  base: line(15, 20, -0.25),
  lg: line(17, 22, -0.25),
  xl: line(20, 26, -0.25),
  '2xl': line(24, 32, -0.5),
  '3xl': line(30, 38, -0.5),
  '4xl': line(36, 44, -0.5),
  '5xl': line(48, 54, -1),
});

export type TextSize = keyof typeof typeScale;

export const bodyFontSize = 14.7;
export const bodyLineHeight = 19.4;
export const directQuibFontSize = 17;
