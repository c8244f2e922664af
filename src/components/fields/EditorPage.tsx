/*
 * Wraps an editor's fields in a scroll view whose content fills at least its height, and whose
 * buttons respond while the keyboard is open.
 */
import type { PropsWithChildren } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { sizes } from '@/components/theme/sizes';

/** The padded, scrolling body of an editor screen. */
export const EditorPage = ({ children }: PropsWithChildren) => (
  <ScrollView contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({ page: { flexGrow: 1, padding: sizes.s4, gap: sizes.s3 } });
