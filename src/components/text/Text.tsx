import type { ComponentProps } from 'react';
import { Platform, Text as PlatformText, StyleSheet } from 'react-native';
import { fontFor } from '@/components/theme/fonts';
import { useTheme } from '@/components/theme/ThemeProvider';
import { clipped } from '@/platform/clipped';
import { cutAtStart } from '@/platform/cutAtStart';

export type TextProps = ComponentProps<typeof PlatformText>;

// Without a minimum width of its own, a clipped text wouldn't shrink in a row.
const { oneLine } = StyleSheet.create({ oneLine: Platform.OS === 'web' ? { ...clipped, minWidth: 0 } : {} });

export const Text = ({ style, ...props }: TextProps) => {
  const { styles } = useTheme();
  const own = {
    ...props,
    style: [styles.colorDefault, props.numberOfLines === 1 && oneLine, style, fontFor(style)],
  };
  return (
    <PlatformText suppressHighlighting {...own} {...(props.ellipsizeMode === 'head' && cutAtStart(own))} />
  );
};
