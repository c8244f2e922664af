import { StyleSheet } from 'react-native';
import { Text, type TextProps } from './Text';

const styles = StyleSheet.create({ heading: { fontSize: 20, fontWeight: '600', letterSpacing: -0.25 } });

export const Heading = ({ style, ...properties }: TextProps) => (
  <Text accessibilityRole="header" {...properties} style={[styles.heading, style]} />
);
