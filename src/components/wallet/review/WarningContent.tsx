/*
 * Draws the warning step for a transaction: a heading with a tinted badge, a box with the reason
 * if there is one, and the buttons to go on or refuse. The `type` prop picks a row of a lookup
 * table, and the theme turns that row's color names into colors. It keeps no state, so what
 * follows a press is up to the two callbacks.
 */
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ScrolledContent } from './ScrolledContent';

/**
 * Its keys are the allowed values of `type`, so a new row widens that prop too. Without `as
 * const`, the color names would be plain strings and couldn't index the theme's colors.
 */
const looks = {
  WARNING: {
    icon: 'alert',
    color: 'textWarn',
    tint: 'bgLightYellow',
    title: 'Proceed with caution',
    subtitle: 'We believe this transaction might be unsafe.',
  },
  MALICIOUS: {
    icon: 'shield',
    color: 'textDanger',
    tint: 'bgLightRed',
    title: 'High risk transaction',
    subtitle: 'We believe this transaction is malicious and unsafe.',
  },
} as const;

export const ValidationAssertionEthSendTransactionContent = ({
  type,
  message,
  validationFailed,
  onContinue,
  onCancel,
}: {
  type: keyof typeof looks;
  /**
   * May be empty: the `!!` then yields false, so neither a box nor a bare string is drawn.
   */
  message: string;
  /**
   * Replaces the subtitle alone. Title, icon and colors still follow `type`.
   */
  validationFailed: boolean;
  onContinue: () => void;
  onCancel: () => void;
}) => {
  const { colors, atoms } = useTheme();
  const { icon, color, tint, title, subtitle } = looks[type];
  const tinted = { backgroundColor: colors[tint] };
  return (
    <>
      <ScrolledContent>
        <View style={styles.heading}>
          <View style={[styles.badge, tinted]}>
            <Octicons name={icon} size={24} color={colors[color]} />
          </View>
          <Text2 accessibilityRole="header" size="xl" weight="semibold" align="center">
            {title}
          </Text2>
          <Text2 color="muted" align="center">
            {validationFailed ? "We couldn't confirm the safety of this transaction." : subtitle}
          </Text2>
        </View>
        {!!message && (
          <View style={[styles.message, atoms.roundedLg, tinted]}>
            <Text2 size="sm">{message}</Text2>
          </View>
        )}
      </ScrolledContent>
      {/* Cancel comes last, where Confirm was while the scan ran: a late tap then refuses. */}
      <GuardedButton title="Continue anyway" variant="secondary" onPress={onContinue} />
      <ButtonV2 title="Cancel" onPress={onCancel} />
    </>
  );
};

const styles = StyleSheet.create({
  heading: { alignItems: 'center', gap: sizes.s2 },
  badge: { width: 56, height: 56, borderRadius: 28, alignItems: 'center', justifyContent: 'center' },
  message: { padding: sizes.s4, marginVertical: sizes.s1 },
});
