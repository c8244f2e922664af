/*
 * Gives header buttons a common shape: `Press` takes the label and the press props, and an inner
 * view draws the border around the children.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

type HeaderActionProps = PropsWithChildren<{ label: string; onPress: () => unknown; withHaptic?: boolean }>;

/** An outlined button inside a full-size touch target, whose padding spaces the buttons. */
export const HeaderAction = ({ label, children, ...pressProps }: HeaderActionProps) => {
  const { atoms } = useTheme();
  return (
    <Press {...pressProps} accessibilityLabel={label} style={styles.target}>
      <View style={[styles.outline, atoms.border, atoms.rounded]}>{children}</View>
    </Press>
  );
};

/**
 * The outline is at least 32 high but its target at least 44, so a press slightly above or below
 * the border still counts.
 */
const styles = StyleSheet.create({
  target: { minHeight: 44, justifyContent: 'center', paddingHorizontal: sizes.s1 },
  outline: {
    minWidth: 36,
    minHeight: 32,
    paddingHorizontal: sizes.s2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
