import type { ComponentProps } from 'react';
import { Text as PlatformText } from 'react-native';
import { fontFor } from '@/components/theme/fonts';
import { useTheme } from '@/components/theme/ThemeProvider';
import { cutAtStart } from '@/platform/cutAtStart';

export type TextProps = ComponentProps<typeof PlatformText>;

export const Text = ({ style, ...props }: TextProps) => {
  const { styles } = useTheme();
  const own = { ...props, style: [styles.colorDefault, style, fontFor(style)] };
  return (
    <PlatformText suppressHighlighting {...own} {...(props.ellipsizeMode === 'head' && cutAtStart(own))} />
  );
};
