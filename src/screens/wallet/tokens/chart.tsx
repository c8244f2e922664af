import Svg, { Path } from 'react-native-svg';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { TokenInfo } from '@/api/records/TokenInfo';
import { useTheme } from '@/components/theme/ThemeProvider';
import { chartSiteOrigin } from '@/settings';
import { openPage } from './openPage';

/** Stands for the outside chart site: two candles of a price chart. */
export const DexScreenerLogo = () => {
  const { colors } = useTheme();
  return (
    <Svg width={14} height={18} viewBox="0 0 14 18" fill={colors.textMuted} aria-hidden>
      <Path d="M2.8 5h1.4v2.5H6v7H4.2V17H2.8v-2.5H1v-7h1.8zM9.8 1h1.4v2.5H13v8h-1.8V14H9.8v-2.5H8v-8h1.8z" />
    </Svg>
  );
};

export const useOpenChart = ({ ca, pair, ticker, chain }: TokenInfo) => {
  const { trackEvent } = useAnalytics();
  return () => {
    const url = `${chartSiteOrigin}/${encodeURIComponent(chain)}/${encodeURIComponent(pair)}`;
    trackEvent(SharedAmpEvent.PressOpenDexScreener, { ca, pair, ticker, url });
    return openPage(url);
  };
};
