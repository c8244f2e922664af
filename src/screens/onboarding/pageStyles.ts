import { StyleSheet } from 'react-native';
import { sizes } from '@/components/theme/sizes';

/** A step under its large title: what it says and asks on top, its buttons at the bottom. */
export const pageStyles = StyleSheet.create({
  page: { flex: 1, gap: sizes.s4, paddingHorizontal: sizes.s4, paddingBottom: sizes.s4 },
  bottom: { gap: sizes.s3, marginTop: 'auto' },
});
