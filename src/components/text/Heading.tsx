import { StyleSheet } from 'react-native';
import { typeScale } from '@/components/theme/typeScale';
import { Text, type TextProps } from './Text';

const styles = StyleSheet.create({ heading: { ...typeScale.xl, fontWeight: '600' } });

export const Heading = ({ style, ...properties }: TextProps) => (
  <Text accessibilityRole="header" {...properties} style={[styles.heading, style]} />
);
