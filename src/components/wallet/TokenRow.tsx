/*
 * Lays out a token as a row with an icon, a ticker, a subtitle and trailing actions, and supplies
 * two of the parts that can go into it: a copyable contract address and a swap button. The row
 * works in layers. An optional link fills the background, the icon and ticker let touches fall
 * through to it, and the subtitle and the actions keep their own presses.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useGlobalGate } from '@/analytics/GlobalGate';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { TokenEmbed } from '@/api/records/QuibEmbeds';
import { Press } from '@/components/buttons/Press';
import { useCopyText } from '@/components/buttons/useCopyText';
import { Ionicons, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { useWalletGeoRestricted } from '@/state/useWalletGeoRestricted';
import { formatEthAddress } from '@/utilities/text';
import { FungibleTokenIcon } from './FungibleTokenIcon';
import { TokenActionDisc, TokenPressableAction } from './TokenPressableAction';

type TokenProps = { token: TokenEmbed; disabled?: boolean };

/**
 * Used by the row and by the link behind it, so that the link's pressed colour fills the row
 * exactly, corners included.
 */
export const tokenRowShape = { height: 72, borderRadius: 16 };

/** Not upwards: a press in the middle of a row should open the token. */
const belowAddress = { top: 0, right: 4, bottom: 14, left: 4 };

/**
 * Holds the copying apart from its look, so another control can offer it too. The label has the
 * shortened address, but the clipboard gets the full one.
 */
export const useCopyContractAddress = ({ ca, ticker }: TokenEmbed) => {
  const { trackEvent } = useAnalytics();
  const { copy, copied } = useCopyText({ text: ca });
  return {
    copied,
    label: `Copy the contract address ${formatEthAddress(ca)}`,
    // The event goes out before the copy is tried, so it counts presses rather than successful
    // copies.
    copy: () => {
      trackEvent(SharedAmpEvent.CopyCAToClipboard, { ca, ticker });
      return copy();
    },
  };
};

/**
 * The control is only as wide as its content, up to the full width. A press to the right of it
 * therefore falls through to the row's link.
 */
export const CopyableAddress = ({ token, disabled }: TokenProps) => {
  const { colors } = useTheme();
  const { copy, copied, label } = useCopyContractAddress(token);
  return (
    <Press
      accessibilityLabel={label}
      hitSlop={belowAddress}
      disabled={disabled}
      withHaptic
      onPress={copy}
      style={styles.address}
    >
      <Text2 size="sm" color="muted" numberOfLines={1} adjustsFontSizeToFit style={styles.shrinking}>
        {formatEthAddress(token.ca)}
      </Text2>
      <View style={[styles.copy, { backgroundColor: colors.bgMuted }]}>
        <Octicons name={copied ? 'check' : 'copy'} size={10} color={colors.textMuted} />
      </View>
    </Press>
  );
};

/** Renders nothing for users who have no wallet. */
export const SwapAction = ({
  token: { ticker, swapIntent },
  disabled,
  onOpen,
}: TokenProps & { onOpen: () => void }) => {
  const { colors } = useTheme();
  const push = usePush();
  const { brimlarkWallet } = useGlobalGate();
  const isRestricted = useWalletGeoRestricted();
  // Needs the wallet gate to be on and the region to be unrestricted. The check stands below the
  // hooks because React needs them to run in the same order on each render.
  if (!brimlarkWallet || isRestricted) return null;

  // Asks for the swap screen first and then tells the caller, which can use onOpen to put away
  // whatever holds this action.
  const swap = () => {
    push('WalletSwap', { swapIntent });
    onOpen();
  };
  // A token without a swapIntent keeps its button, greyed and disabled, so the action is hidden
  // only by the wallet check above.
  return (
    <TokenPressableAction
      accessibilityLabel={`Swap ${ticker}`}
      disabled={disabled || !swapIntent}
      onPress={swap}
    >
      <TokenActionDisc isAccented={!!swapIntent}>
        <Ionicons name="repeat" size={16} color={swapIntent ? colors.textLink : colors.textFaint} />
      </TokenActionDisc>
    </TokenPressableAction>
  );
};

type TokenRowProps = {
  /**
   * Given without the dollar sign, which the row puts in front: 'ABC' is shown as $ABC.
   */
  ticker: string;
  imageUrl?: string;
  chain?: string;
  /**
   * Not wrapped in an inert view as the ticker is, so it may hold something pressable, such as
   * CopyableAddress.
   */
  subtitle?: ReactNode;
  /** What a press beside the actions does. It lies behind them, so that screen readers reach both. */
  link?: { accessibilityLabel: string; onPress: () => unknown };
};

/** A token's icon and ticker, with a line below the ticker and actions (the children) at the end. */
export const TokenRow = ({
  ticker,
  imageUrl,
  chain,
  subtitle,
  link,
  children,
}: PropsWithChildren<TokenRowProps>) => {
  const { colors } = useTheme();
  return (
    <View style={[styles.row, { backgroundColor: colors.bgFaint }]}>
      {link && (
        <Press
          {...link}
          accessibilityRole="link"
          hitSlop={0}
          style={styles.link}
          pressedStyle={{ backgroundColor: colors.bgHover }}
        />
      )}
      <View style={styles.inert}>
        <FungibleTokenIcon iconUrl={imageUrl} symbol={ticker} chain={chain} diameter={48} />
      </View>
      <View style={styles.words}>
        <View style={styles.inert}>
          <Text2 weight="semibold" numberOfLines={1}>
            ${ticker}
          </Text2>
        </View>
        {subtitle}
      </View>
      {children}
    </View>
  );
};

/**
 * The pointerEvents values make the layers work. With 'none', the icon and ticker pass touches on
 * to the link. With 'box-none', the column of words passes on touches in its empty space while the
 * subtitle can still take its own. The link is positioned absolutely, so the row's padding doesn't
 * inset it, and it must be rendered first to lie beneath the rest.
 */
const styles = StyleSheet.create({
  row: {
    ...tokenRowShape,
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    paddingHorizontal: sizes.s3,
  },
  link: { ...tokenRowShape, position: 'absolute', top: 0, left: 0, right: 0 },
  inert: { pointerEvents: 'none' },
  words: { flex: 1, gap: 2, pointerEvents: 'box-none' },
  address: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 6, maxWidth: '100%' },
  shrinking: { flexShrink: 1 },
  copy: { width: 20, height: 20, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
});
