import { Text, type TextProps } from './Text';

/** Pressable words in a running text. */
export const TextWithPress = (properties: TextProps) => <Text accessibilityRole="link" {...properties} />;
