import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { ChainNativeAsset } from '@/api/records/Wallet';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useOnMount } from '@/utilities/hooks';
import { ETHER_DECIMALS, formatTokenQuantity } from '@/wallet/tokenAmounts';

type Props = { feeAsset?: ChainNativeAsset; fee?: bigint; feeShortfall?: bigint; action: string };

const whatIsNeeded = (symbol: string | undefined, shortfall: string | false, fee: string | false) => {
  if (!symbol) return 'gas tokens';
  if (shortfall) return `${shortfall} more ${symbol}`;
  return `${fee || 'more'} ${symbol}`;
};

export const InsufficientFundsForGas = ({ feeAsset, fee, feeShortfall, action }: Props) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const decimals = feeAsset?.decimals ?? ETHER_DECIMALS;
  const format = (quantity: bigint | undefined) =>
    quantity !== undefined && formatTokenQuantity({ quantity, decimals, strategy: 'round' });
  const amounts = { shortfall: format(feeShortfall), fee: format(fee) };

  useOnMount(() => {
    trackEvent(SharedAmpEvent.TransactionPreviewInsufficientFunds, { action, ...amounts });
  });

  return (
    <View role="alert" style={[styles.box, { backgroundColor: colors.bgLightYellow }]}>
      <Ionicons name="alert-circle-outline" size={20} color={colors.textWarn} />
      <Text2 size="sm" color="warn" style={styles.text}>
        {`You need ${whatIsNeeded(feeAsset?.symbol, amounts.shortfall, amounts.fee)} to complete this transaction.`}
      </Text2>
    </View>
  );
};

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, padding: sizes.s3, borderRadius: 12 },
  text: { flex: 1 },
});
