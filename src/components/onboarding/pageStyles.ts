import { StyleSheet } from 'react-native';
import { sizes } from '@/components/theme/sizes';

/** A step's layout: content at the top, buttons at the bottom. */
export const pageStyles = StyleSheet.create({
  page: { flexGrow: 1, gap: sizes.s4, paddingHorizontal: sizes.s4, paddingBottom: sizes.s4 },
  /** Sizes the legacy button to match the new one. */
  button: { minHeight: 48, borderRadius: 12 },
  bottom: { gap: sizes.s3, marginTop: 'auto' },
});
