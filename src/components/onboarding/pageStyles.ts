import { StyleSheet } from 'react-native';
import { sizes } from '@/components/theme/sizes';

/** A step under its large title: what it says and asks on top, its buttons at the bottom. */
export const pageStyles = StyleSheet.create({
  page: { flexGrow: 1, gap: sizes.s4, paddingHorizontal: sizes.s4, paddingBottom: sizes.s4 },
  /** Gives the older kind of button the measures of the newer one. */
  button: { minHeight: 48, borderRadius: 12 },
  bottom: { gap: sizes.s3, marginTop: 'auto' },
});
