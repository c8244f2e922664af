import { StyleSheet, View } from 'react-native';
import type { TokenInfo } from '@/api/records/TokenInfo';
import { Press, type PressProps } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { FungibleTokenIcon } from '@/components/wallet/FungibleTokenIcon';
import { useCopyContractAddress } from '@/components/wallet/TokenRow';
import { formatEthAddress } from '@/utilities/text';
import { DexScreenerLogo, useOpenChart } from '../chart';
import { isNativeAsset } from '../figures';
import { MissingData } from '../NoTokensFound';
import { TokenStatsTiles } from './TokenStats';

const Pill = (props: PressProps) => {
  const { colors, atoms } = useTheme();
  return (
    <Press
      {...props}
      withHaptic
      pressedStyle={atoms.opacity75}
      style={[styles.pill, atoms.border, { backgroundColor: colors.bgFaint }]}
    />
  );
};

const Pills = ({ token }: { token: TokenInfo }) => {
  const { colors } = useTheme();
  const { copy, copied, label } = useCopyContractAddress(token);
  const openChart = useOpenChart(token);
  return (
    <View style={styles.pills}>
      <Pill accessibilityLabel={label} onPress={copy}>
        <Text2 size="sm" color="muted" numberOfLines={1}>
          {formatEthAddress(token.ca)}
        </Text2>
        <Octicons name={copied ? 'check' : 'copy'} size={12} color={colors.textMuted} />
      </Pill>
      <Pill accessibilityLabel="Open the chart" onPress={openChart}>
        <DexScreenerLogo />
      </Pill>
    </View>
  );
};

export const TokenHeader = ({ token }: { token: TokenInfo }) => {
  const { name, ticker, imageUrl, chain } = token;
  const isNative = isNativeAsset(token);
  return (
    <View style={styles.header}>
      <View style={styles.identity}>
        <FungibleTokenIcon
          iconUrl={imageUrl}
          symbol={ticker}
          chain={chain}
          diameter={64}
          chainImageSize={24}
          imageBordered
        />
        <View style={styles.words}>
          <Text2 size="xl" weight="semibold" numberOfLines={1}>
            {name}
          </Text2>
          {!isNative && <Pills token={token} />}
        </View>
      </View>
      {isNative ? (
        <MissingData subject={{ ticker }}>
          <Text2 color="muted" align="center">
            Data unavailable at this time.
          </Text2>
        </MissingData>
      ) : (
        <TokenStatsTiles token={token} />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  header: { gap: sizes.s3 },
  identity: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
  words: { flex: 1, gap: sizes.s1 },
  pills: { flexDirection: 'row', gap: sizes.s2 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    height: 32,
    paddingHorizontal: 10,
    borderRadius: 16,
  },
});
