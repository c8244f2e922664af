import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { CoinInfo, TokenInfo } from '@/api/records/TokenInfo';
import { useTokenLinks } from '@/api/wallet/tokens';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { TokenActionDisc, TokenPressableAction } from '@/components/wallet/TokenPressableAction';
import { CopyableAddress, SwapAction, TokenRow, tokenRowShape } from '@/components/wallet/TokenRow';
import { usePrefetchSwapIntentOnFocus } from '@/components/wallet/usePrefetchSwapIntentOnFocus';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { usePush } from '@/routing/useNavigationMethods';
import { DexScreenerLogo, useOpenChart } from '../chart';
import { largestTokens, shortDollars } from '../figures';
import { NoTokensFound } from '../NoTokensFound';

/** Lets the button spring back before another app covers it. */
const leaveDelay = 300;

const useOverviewLink = (accessibilityLabel: string, { chain, ca }: { chain?: string; ca?: string }) => {
  const push = usePush();
  return chain && ca
    ? { accessibilityLabel, onPress: () => push('TokenOverview', { chain, ca }) }
    : undefined;
};

const Coin = ({ coin }: { coin: CoinInfo }) => {
  const { ticker, url, imageUrl } = coin;
  const link = useOverviewLink(`Coin ${ticker}`, coin);
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const openPriceSite = () => {
    trackEvent(SharedAmpEvent.PressOpenCoinGecko, { ticker, url });
    setTimeout(() => openAddress(url).catch(trackError), leaveDelay);
  };
  return (
    <TokenRow link={link} ticker={ticker} imageUrl={imageUrl}>
      <TokenPressableAction accessibilityLabel={`Open the price page of ${ticker}`} onPress={openPriceSite}>
        <TokenActionDisc>
          <Octicons name="link-external" size={14} color={colors.textMuted} />
        </TokenActionDisc>
      </TokenPressableAction>
    </TokenRow>
  );
};

const Token = ({ token }: { token: TokenInfo }) => {
  const { ticker, name, imageUrl, chain, ca, pair, marketCap, swapIntent } = token;
  const { trackEvent } = useAnalytics();
  const link = useOverviewLink(`Token ${name}`, token);
  const openChart = useOpenChart(token);
  const size = marketCap ? shortDollars(marketCap) : '';
  usePrefetchSwapIntentOnFocus(swapIntent);
  return (
    <TokenRow
      link={link}
      ticker={ticker}
      imageUrl={imageUrl}
      chain={chain}
      subtitle={<CopyableAddress token={token} />}
    >
      <TokenPressableAction
        accessibilityLabel={`Open the chart of ${name}${size && `, market cap ${size}`}`}
        onPress={openChart}
      >
        {!!size && (
          <Text2 size="sm" weight="semibold" color="faint">
            {size}
          </Text2>
        )}
        <TokenActionDisc>
          <DexScreenerLogo />
        </TokenActionDisc>
      </TokenPressableAction>
      <SwapAction
        token={token}
        onOpen={() => trackEvent(SharedAmpEvent.PressSwapOnTokens, { ca, pair, ticker })}
      />
    </TokenRow>
  );
};

const TokenPlaceholder = () => {
  const { colors } = useTheme();
  return (
    <LinearGradient
      colors={[colors.bgElevated, colors.bgFaint]}
      start={[0, 0]}
      end={[1, 1]}
      style={tokenRowShape}
    />
  );
};

export const TokensLoading = () => (
  <View role="progressbar" aria-label="Loading tokens" style={styles.rows}>
    <TokenPlaceholder />
    <TokenPlaceholder />
    <TokenPlaceholder />
  </View>
);

export const Tokens = ({ ticker }: { ticker: string }) => {
  const { tokens, coins } = useTokenLinks({ ticker }).data;
  return (
    <View style={styles.rows}>
      {coins.map(coin => (
        <Coin key={coin.url} coin={coin} />
      ))}
      {largestTokens(tokens).map(token => (
        <Token key={`${token.chain}:${token.ca}`} token={token} />
      ))}
      {!coins.length && !tokens.length && <NoTokensFound ticker={ticker} />}
    </View>
  );
};

const styles = StyleSheet.create({ rows: { gap: sizes.s2, padding: sizes.s3 } });
