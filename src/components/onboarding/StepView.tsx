import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { sizes } from '@/components/theme/sizes';

/** A step's centred content, above its buttons. */
export const StepView = ({ children }: PropsWithChildren) => <View style={styles.middle}>{children}</View>;

const styles = StyleSheet.create({
  middle: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: sizes.s3,
    paddingHorizontal: sizes.s4,
  },
});
