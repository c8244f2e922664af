import type { ComponentProps } from 'react';
import { Text as PlatformText, StyleSheet } from 'react-native';
import { faceOfWeight } from '@/components/theme/fonts';
import { useTheme } from '@/components/theme/ThemeProvider';

export type TextProps = ComponentProps<typeof PlatformText>;

export const Text = ({ style, ...properties }: TextProps) => {
  const { styles } = useTheme();
  const { fontFamily, fontWeight } = StyleSheet.flatten(style) ?? {};
  const face = fontFamily ? undefined : faceOfWeight(fontWeight);
  return <PlatformText suppressHighlighting {...properties} style={[styles.colorDefault, style, face]} />;
};
