import { StyleSheet } from 'react-native';
import { Text, type TextProps } from './Text';

/** An inline pressable link. It is heavier than the text around it, so that color isn't its only cue. */
export const TextWithPress = ({ style, ...props }: TextProps) => (
  <Text accessibilityRole="link" {...props} style={[styles.link, style]} />
);

const styles = StyleSheet.create({ link: { fontWeight: '500' } });
