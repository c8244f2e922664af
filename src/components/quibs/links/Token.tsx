import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useGlobalGate } from '@/analytics/GlobalGate';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { TokenEmbed } from '@/api/records/QuibEmbeds';
import { Press } from '@/components/buttons/Press';
import { useCopyText } from '@/components/buttons/useCopyText';
import { Ionicons, Octicons } from '@/components/glyphs/glyphSets';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { useWalletGeoRestricted } from '@/state/useWalletGeoRestricted';
import { formatEthAddress } from '@/utilities/text';

type TokenRowProps = { token: TokenEmbed; disabled: boolean };

const TokenPicture = ({ token: { imageUrl, ticker } }: Pick<TokenRowProps, 'token'>) => {
  const { colors } = useTheme();
  return (
    <View style={[own.picture, { backgroundColor: colors.bgMuted }]}>
      {imageUrl ? (
        <SimplerRemoteImage uri={imageUrl} width={48} height={48} />
      ) : (
        <Text2 size="lg" weight="semibold" color="muted">
          {ticker.charAt(0).toUpperCase()}
        </Text2>
      )}
    </View>
  );
};

const CopyAddress = ({ token: { ca, ticker }, disabled }: TokenRowProps) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const { copy: copyAddress, copied: isCopied } = useCopyText({ text: ca });

  const copy = async () => {
    trackEvent(SharedAmpEvent.CopyCAToClipboard, { ca, ticker });
    await copyAddress();
  };
  return (
    <Press
      accessibilityLabel="Copy the contract address"
      disabled={disabled}
      withHaptic
      onPress={copy}
      style={own.address}
    >
      <Text2 size="sm" color="muted" numberOfLines={1}>
        {formatEthAddress(ca)}
      </Text2>
      <View style={[own.copy, { backgroundColor: colors.bgMuted }]}>
        <Octicons name={isCopied ? 'check' : 'copy'} size={10} color={colors.textMuted} />
      </View>
    </Press>
  );
};

const SwapButton = ({ token: { ca, ticker, swapIntent }, disabled }: TokenRowProps) => {
  const { colors } = useTheme();
  const push = usePush();
  const { trackEvent } = useAnalytics();
  const swap = () => {
    if (!swapIntent) return;
    trackEvent(SharedAmpEvent.PressSwapOnFeed, { ca, ticker });
    push('WalletSwap', { swapIntent });
  };
  return (
    <Press
      accessibilityLabel={`Swap ${ticker}`}
      disabled={disabled || !swapIntent}
      withHaptic
      hitSlop={hitSlop}
      onPress={swap}
      style={[
        own.swap,
        swapIntent
          ? { backgroundColor: colors.bgLightPurple, borderWidth: 1, borderColor: colors.borderActionPrimary }
          : { backgroundColor: colors.bgMuted },
      ]}
    >
      <Ionicons name="repeat" size={16} color={swapIntent ? colors.textLink : colors.textFaint} />
    </Press>
  );
};

/** A token's image, ticker and address, with its actions. */
export const Token = ({ token, disabled }: TokenRowProps) => {
  const { colors } = useTheme();
  const { brimlarkWallet } = useGlobalGate();
  const isRestricted = useWalletGeoRestricted();
  return (
    <View style={[own.row, { backgroundColor: colors.bgFaint }]}>
      <TokenPicture token={token} />
      <View style={own.words}>
        <Text2 weight="semibold" numberOfLines={1}>
          ${token.ticker}
        </Text2>
        <CopyAddress token={token} disabled={disabled} />
      </View>
      {brimlarkWallet && !isRestricted && <SwapButton token={token} disabled={disabled} />}
    </View>
  );
};

const own = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    height: 72,
    paddingHorizontal: sizes.s3,
    borderRadius: 16,
  },
  picture: {
    width: 48,
    height: 48,
    borderRadius: 24,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 2 },
  address: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 6 },
  copy: { width: 20, height: 20, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  swap: { width: 30, height: 30, borderRadius: 15, alignItems: 'center', justifyContent: 'center' },
});
