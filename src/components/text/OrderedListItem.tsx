/*
 * Lays out a number and its text side by side, with the same text style for both.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { sizes } from '@/components/theme/sizes';
import { Text2 } from './Text2';

/** A numbered list item; `index` is zero-based. */
export const OrderedListItem = ({
  index,
  text,
  textStyle,
}: {
  index: number;
  text: ReactNode;
  textStyle?: StyleProp<TextStyle>;
}) => (
  <View style={styles.item}>
    <Text2 style={[styles.number, textStyle]}>{index + 1}.</Text2>
    <Text2 style={[styles.text, textStyle]}>{text}</Text2>
  </View>
);

/**
 * The minimum width lines up the texts after narrow numbers, and `flex` makes long texts wrap
 * beside the number.
 */
const styles = StyleSheet.create({
  item: { flexDirection: 'row', gap: sizes.s2 },
  number: { minWidth: 15 },
  text: { flex: 1 },
});
