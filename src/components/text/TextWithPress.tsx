import { Text, type TextProps } from './Text';

/** Pressable words in a running text. */
export const TextWithPress = (props: TextProps) => <Text accessibilityRole="link" {...props} />;
