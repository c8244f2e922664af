/*
 * Shows the user's zint balance as a line of text and decides, from the amount required, what a
 * press on it does. With enough zints the line opens the `Zints` screen; with too few it starts a
 * purchase, or stays plain text for a user who can't access zints. The line itself knows nothing
 * of the required amount, so it can also be used without the comparison.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePushOrNavigateInActiveTab } from '@/routing/useNavigationMethods';
import { useCanAccessZints } from '@/state/useCanAccessZints';
import { formatNumber } from '@/utilities/numbers';
import { useBuyZints } from './useBuyZints';

/**
 * `onPress` is required but has no effect without an `action`.
 */
type BalanceLineProps = { balance: number; action?: 'view' | 'buy'; onPress: () => unknown };

/** Pressable only with an `action`. */
export const BalanceLine = ({ balance, action, onPress }: BalanceLineProps) => {
  const { colors, atoms } = useTheme();
  // Built once for both the plain and the pressable form. Only 'buy' ends the sentence with a full
  // stop, because a link follows it.
  const text = (
    <Text2 size="sm" color="faint">
      You have{' '}
      <Text2 size="sm" color="muted" weight="semibold">
        {formatNumber(balance)}
      </Text2>
      {action === 'buy' ? ' zints. ' : ' zints'}
      {action === 'buy' && (
        <Text2 size="sm" style={atoms.colorLink}>
          Buy zints
        </Text2>
      )}
    </Text2>
  );
  if (!action) return <View style={styles.line}>{text}</View>;
  return (
    <Press hitSlop={0} onPress={onPress} style={styles.line} pressedStyle={atoms.opacity75}>
      {text}
      <Octicons name="arrow-right" size={14} color={action === 'buy' ? colors.textLink : colors.textFaint} />
    </Press>
  );
};

/** The line under a price: leads to the ledger, or offers to buy the zints that are missing. */
export const ZintsBalanceForPayment = ({
  balanceAmount,
  requiredAmount,
}: {
  balanceAmount: number;
  requiredAmount: number;
}) => {
  const canBuy = useCanAccessZints();
  const { run: buyZints } = useBuyZints();
  const open = usePushOrNavigateInActiveTab();

  // An exact match is enough: 100 zints against 100 gives 'view', while 99 gives 'buy', or no
  // action when `canBuy` is false. The handler is passed in that last case too, but the line
  // ignores it.
  return balanceAmount >= requiredAmount ? (
    <BalanceLine balance={balanceAmount} action="view" onPress={() => open('Zints')} />
  ) : (
    <BalanceLine balance={balanceAmount} action={canBuy ? 'buy' : undefined} onPress={buyZints} />
  );
};

const styles = StyleSheet.create({
  line: { minHeight: 44, flexDirection: 'row', alignItems: 'center', alignSelf: 'center', gap: sizes.s1 },
});
