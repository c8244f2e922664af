/*
 * Draws the round send button on top of `Press`, which receives the handler, the guard and the
 * disabled and loading states unchanged.
 */
import { StyleSheet } from 'react-native';
import { Press, type PressProps } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { hitSlop } from '@/components/theme/hitSlop';
import { useTheme } from '@/components/theme/ThemeProvider';
import { quickTap } from '@/platform/quickTap';

type SendButtonProps = Pick<PressProps, 'onPress' | 'disabled' | 'loading' | 'guard'> & { diameter: number };

/** Leaves the focus in the field, so that a browser's keyboard stays up. */
export const SendButton = ({ diameter, ...props }: SendButtonProps) => {
  const { colors } = useTheme();
  // Half the diameter as radius makes a circle: 30 gives a radius of 15, and the plane is drawn at
  // 15 too.
  const disc = {
    width: diameter,
    height: diameter,
    borderRadius: diameter / 2,
    backgroundColor: colors.actionPrimary,
  };
  // The order matters: what `quickTap` returns replaces a caller's prop of the same name. Only
  // `disabled` dims the button; `loading` swaps the plane for an indicator.
  return (
    <Press
      {...props}
      {...quickTap()}
      accessibilityLabel="Send"
      hitSlop={hitSlop}
      style={[styles.button, disc, props.disabled && styles.dimmed]}
    >
      {props.loading ? (
        <LoadingIndicator color={colors.textLight} />
      ) : (
        <Octicons name="paper-airplane" size={diameter / 2} color={colors.textLight} style={styles.plane} />
      )}
    </Press>
  );
};

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center' },
  dimmed: { opacity: 0.5 },
  // Optical centring.
  plane: { left: 1 },
});
