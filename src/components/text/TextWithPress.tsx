import { Text, type TextProps } from './Text';

/** An inline pressable link. */
export const TextWithPress = (props: TextProps) => <Text accessibilityRole="link" {...props} />;
