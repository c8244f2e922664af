/*
 * Picks between two fixed text styles with the same letter spacing; the objects are shared, so
 * their identity is stable between renders.
 */
import { StyleSheet } from 'react-native';
import { bodyFontSize, bodyLineHeight, directQuibFontSize, typeScale } from '@/components/theme/typeScale';

const { letterSpacing } = typeScale.base;

const styles = StyleSheet.create({
  inList: { fontSize: bodyFontSize, lineHeight: bodyLineHeight, letterSpacing },
  large: { fontSize: directQuibFontSize, lineHeight: 21.25, letterSpacing },
});

export const useQuibBodyTextStyle = (large?: boolean) => (large ? styles.large : styles.inList);
