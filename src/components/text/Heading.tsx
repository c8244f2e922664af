/*
 * A semibold `xl` text with the header role; the caller's props and style come later and win.
 */
import { StyleSheet } from 'react-native';
import { typeScale } from '@/components/theme/typeScale';
import { Text, type TextProps } from './Text';

const styles = StyleSheet.create({ heading: { ...typeScale.xl, fontWeight: '600' } });

export const Heading = ({ style, ...props }: TextProps) => (
  <Text accessibilityRole="header" {...props} style={[styles.heading, style]} />
);
