/*
 * The base text: it adds the theme's default colour, the font that fits the style, and fixes for
 * browsers.
 */
import type { ComponentProps } from 'react';
import { Platform, Text as PlatformText, StyleSheet } from 'react-native';
import { fontFor } from '@/components/theme/fonts';
import { useTheme } from '@/components/theme/ThemeProvider';
import { clippedLine } from '@/platform/clipped';
import { cutAtStart } from '@/platform/cutAtStart';

export type TextProps = ComponentProps<typeof PlatformText>;

// In a row, browsers keep a text without a minimum width as wide as its longest word.
const { narrow, oneLine } = StyleSheet.create(
  Platform.OS === 'web'
    ? { narrow: { minWidth: 0 }, oneLine: { ...clippedLine, minWidth: 0 } }
    : { narrow: {}, oneLine: {} },
);

/**
 * Only a text that may shrink in its row gets the zero minimum width.
 */
const shrinks = (style: TextProps['style']) => {
  const { flex, flexShrink } = StyleSheet.flatten(style) ?? {};
  return !!(flex || flexShrink);
};

export const Text = ({ style, ...props }: TextProps) => {
  const { atoms } = useTheme();
  // Order matters: the caller's style overrides the default colour, and the font comes last
  // because it is picked from that style.
  const own = {
    ...props,
    style: [
      atoms.colorDefault,
      shrinks(style) && narrow,
      props.numberOfLines === 1 && oneLine,
      style,
      fontFor(style),
    ],
  };
  return (
    <PlatformText suppressHighlighting {...own} {...(props.ellipsizeMode === 'head' && cutAtStart(own))} />
  );
};
