import type { ComponentProps } from 'react';
import { Text as PlatformText } from 'react-native';
import { fontFor } from '@/components/theme/fonts';
import { useTheme } from '@/components/theme/ThemeProvider';

export type TextProps = ComponentProps<typeof PlatformText>;

export const Text = ({ style, ...props }: TextProps) => {
  const { styles } = useTheme();
  return (
    <PlatformText suppressHighlighting {...props} style={[styles.colorDefault, style, fontFor(style)]} />
  );
};
