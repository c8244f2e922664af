/*
 * A bullet beside any content; the bullet is hidden from screen readers.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { sizes } from '@/components/theme/sizes';
import { Text2 } from './Text2';

export const UnorderedListItem = ({ children }: PropsWithChildren) => (
  <View style={styles.row}>
    <Text2 weight="bold" aria-hidden style={styles.bullet}>
      •
    </Text2>
    <View style={styles.content}>{children}</View>
  </View>
);

/**
 * Without `flexShrink`, a long text would run out of the row instead of wrapping.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  bullet: { marginHorizontal: sizes.s2 },
  content: { flexShrink: 1 },
});
