/*
 * Draws the swipe that confirms and pays for a key change, with a switch between zints and the
 * store beneath it. The payment object from useKeyPayment carries the state: its way picks the
 * title and icon, a completed swipe calls its confirm, and the switch calls its setPrefersStore.
 * The switch is left out when the change is covered or the way can't be changed.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { SwipeToConfirm } from '@/components/buttons/SwipeToConfirm';
import { useGuardedChange } from '@/components/buttons/useTapGuard';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Zint } from '@/components/glyphs/Zint';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { formatNumber } from '@/utilities/numbers';
import type { KeyPayment } from './useKeyPayment';

/**
 * The keys also define which verbs the control accepts.
 */
const plainTitles = { connect: 'Connect', disconnect: 'Disconnect' };

type PaymentControlProps = { payment: KeyPayment; verb: keyof typeof plainTitles };

const titleOf = ({ payment: { way, zintsPrice, storePrice, isBusy }, verb }: PaymentControlProps) => {
  // The trailing space leads into the muted words that PaymentControl appends, as in "Use 500
  // zints to connect".
  if (way === 'zints') return `Use ${formatNumber(zintsPrice ?? 0)} zints `;
  // A missing store price also falls back to the plain verb, so the title never reads "Pay
  // undefined".
  if (way === 'covered' || !storePrice) return plainTitles[verb];
  return isBusy ? 'Confirming payment...' : `Pay ${storePrice} to ${verb}`;
};

const OtherWay = ({ payment: { way, zintsPrice, isBusy, setPrefersStore } }: { payment: KeyPayment }) => {
  const { colors } = useTheme();
  const isZints = way === 'zints';
  // Only an undefined price counts as insufficient; a price of zero still offers the switch.
  if (zintsPrice === undefined) {
    return (
      <View style={styles.otherWay}>
        <Zint size="base" fill={colors.textMuted} />
        <Text2 color="muted">You have insufficient zints</Text2>
      </View>
    );
  }
  // Names the way not in use. The press passes isZints on: true while paying with zints, which
  // asks for the store, and false the other way round.
  const label = isZints ? 'Use in-app purchase' : 'Use zints';
  return (
    <Press
      accessibilityLabel={label}
      disabled={isBusy}
      style={styles.otherWay}
      onPress={() => setPrefersStore(isZints)}
    >
      {!isZints && <Zint size="base" />}
      <Text2 color="muted">{label}</Text2>
      <Octicons name="arrow-right" size={14} color={colors.textMuted} />
    </Press>
  );
};

/** The swipe that confirms a key change, and the switch between zints and the store. */
export const PaymentControl = ({ payment, verb }: PaymentControlProps) => {
  const { colors } = useTheme();
  const { way, canChangeWay, zintsPrice, isBusy, failureCount, confirm } = payment;
  useGuardedChange(zintsPrice);
  return (
    <View>
      <SwipeToConfirm
        // A completed swipe stays at its end, so each retry needs a new one.
        key={failureCount}
        autoReset={false}
        variant={verb === 'disconnect' ? 'destructive' : 'old'}
        title={
          <Text2 weight="semibold" align="center">
            {titleOf({ payment, verb })}
            {way === 'zints' && <Text2 color="muted">to {verb}</Text2>}
          </Text2>
        }
        iconOverride={way === 'zints' ? <Zint size={24} fill={colors.textLight} /> : undefined}
        disabled={isBusy}
        showsTitleWhenDone={way === 'store'}
        onConfirmed={confirm}
      />
      {way !== 'covered' && canChangeWay && <OtherWay payment={payment} />}
    </View>
  );
};

const styles = StyleSheet.create({
  otherWay: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: sizes.s2,
  },
});
