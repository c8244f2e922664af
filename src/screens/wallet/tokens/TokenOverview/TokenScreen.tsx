import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useToken } from '@/api/wallet/tokens';
import { Button } from '@/components/buttons/Button';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { typeScale } from '@/components/theme/typeScale';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { usePush } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import { useEmbeddedWallet } from '@/wallet/embedded/EmbeddedWallet';
import { overviewPlan } from '../figures';
import { TickerHeaderLeft } from '../TickerHeaderLeft';
import { TokenHeader } from './TokenHeader';
import { TokenHolders } from './TokenHolders';

const TokenOverview = ({ route }: ScreenProps<'TokenOverview'>) => {
  const { chain, ca } = route.params;
  const navigation = useNavigation();
  const push = usePush();
  const { trackEvent } = useAnalytics();
  const { token } = useToken({ chain, ca }).data;
  const { showsHolders, swapIntent } = overviewPlan(token, useEmbeddedWallet().address);

  useOnFocus(() => trackEvent(SharedAmpEvent.ViewToken, { chain, ca }), `${chain}:${ca}`);
  useLayoutEffect(() => {
    navigation.setOptions({ headerLeft: () => <TickerHeaderLeft ticker={token.ticker} /> });
  }, [navigation, token.ticker]);

  const header = (
    <View style={styles.header}>
      <TokenHeader token={token} />
      {showsHolders && (
        <Text2 weight="semibold" color="muted" accessibilityRole="header">
          Holders
        </Text2>
      )}
    </View>
  );
  return (
    <>
      <View style={styles.body}>
        {showsHolders ? <TokenHolders token={token} ListHeaderComponent={header} /> : header}
      </View>
      {swapIntent && (
        <View style={styles.bar}>
          <ClearOfToasts />
          <Button
            title="Swap"
            size="md"
            textStyle={typeScale.lg}
            onPress={() => push('WalletSwap', { swapIntent })}
          />
        </View>
      )}
    </>
  );
};

/** One token of one chain: its figures, its holders, and a way to buy it. */
export const TokenScreen = buildScreen({ name: 'TokenOverview' }, TokenOverview);

const styles = StyleSheet.create({
  body: { flex: 1 },
  header: { gap: sizes.s6, paddingHorizontal: sizes.s4, paddingTop: sizes.s3, paddingBottom: sizes.s1 },
  bar: { paddingHorizontal: sizes.s4, paddingVertical: sizes.s3 },
});
