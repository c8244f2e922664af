import { StyleSheet, View } from 'react-native';
import type { WalletPosition } from '@/api/records/Wallet';
import { Press } from '@/components/buttons/Press';
import { SkeletonPlaceholder } from '@/components/states/SkeletonPlaceholder';
import { TextPlaceholder } from '@/components/states/TextPlaceholder';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { formatDecimal } from '@/utilities/dollars';
import { ETHER_DECIMALS, formatTokenQuantity } from '@/wallet/tokenAmounts';
import { FungibleTokenIcon } from './FungibleTokenIcon';

type Props = {
  position: WalletPosition;
  onPress?: (position: WalletPosition) => void;
};

export const FungibleTokenPosition = ({ position, onPress }: Props) => {
  const { iconUrl, chain, symbol, name, quantity, decimals, value } = position;
  const amount = formatTokenQuantity({ quantity: quantity.int, decimals: decimals ?? ETHER_DECIMALS });
  return (
    <Press withHaptic style={styles.row} onPress={() => onPress?.(position)}>
      <FungibleTokenIcon iconUrl={iconUrl} chain={chain} symbol={symbol} diameter={46} chainImageSize={16} />
      <View style={styles.texts}>
        <Text2 weight="medium" numberOfLines={1}>
          {name ?? '?'}
        </Text2>
        <Text2 size="sm" color="muted" numberOfLines={1} ellipsizeMode="head">
          {symbol ? `${amount} ${symbol}` : amount}
        </Text2>
      </View>
      {typeof value === 'number' && <Text2 weight="medium">{formatDecimal(value)}</Text2>}
    </Press>
  );
};

const FungibleTokenPositionListItemPlaceholder = ({ hideValue = false }: { hideValue?: boolean }) => (
  <View style={styles.row}>
    <SkeletonPlaceholder style={styles.disc} />
    <View style={styles.texts}>
      <TextPlaceholder width={74} size="sm" />
      <TextPlaceholder width={74} size="xs" />
    </View>
    {!hideValue && <TextPlaceholder width={74} size="sm" />}
  </View>
);

export const FungibleTokenPositionsListPlaceholder = ({
  rows = 5,
  hideValue,
}: {
  rows?: number;
  hideValue?: boolean;
}) => (
  <View accessible accessibilityRole="progressbar" accessibilityLabel="Loading">
    {[...Array(rows).keys()].map(row => (
      <FungibleTokenPositionListItemPlaceholder key={row} hideValue={hideValue} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 64,
    paddingHorizontal: sizes.s4,
    paddingVertical: sizes.s2,
  },
  texts: { flex: 1, gap: 2 },
  disc: { width: 40, height: 40, borderRadius: 20, margin: sizes.s1 },
});
