/*
 * Lays out a banner as a padded row within a frame, with text that takes the free width.
 */
import { StyleSheet } from 'react-native';
import { sizes } from '@/components/theme/sizes';

export const bannerStyles = StyleSheet.create({
  frame: { paddingHorizontal: sizes.s3, paddingTop: sizes.s2, paddingBottom: sizes.s1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48, padding: sizes.s3 },
  text: { flex: 1 },
});
