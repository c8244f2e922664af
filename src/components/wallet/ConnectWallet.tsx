import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useConnectionStatus } from '@/account/ConnectionStatus';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { SkeletonPlaceholder } from '@/components/states/SkeletonPlaceholder';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useOnFocus } from '@/routing/useOnFocus';
import { useWalletGeoRestricted } from '@/state/useWalletGeoRestricted';
import { useEmbeddedWallet } from '@/wallet/embedded/EmbeddedWallet';
import { FungibleTokenPositionsListPlaceholder } from './FungibleTokenPosition';

/** Shown until the embedded wallet has an address. Tries again at each focus and when connectivity changes. */
export const ConnectWallet = () => {
  const { colors, atoms } = useTheme();
  const { connect } = useEmbeddedWallet();
  const { isDeviceConnected } = useConnectionStatus();
  const { trackEvent } = useAnalytics();
  // The wallet tab also shows this while it loads, before its notice about the region.
  const isRestricted = useWalletGeoRestricted();
  const [hasFailed, setHasFailed] = useState(false);
  const track = (type: string) => trackEvent(SharedAmpEvent.EmbeddedWalletEvent, { type });

  useOnFocus(() => track('viewed wallet connecting'));
  const tryToConnect = () => {
    setHasFailed(false);
    connect().catch(() => {
      track('viewed wallet connecting failed');
      setHasFailed(true);
    });
  };
  useOnFocus(tryToConnect, String(isDeviceConnected));

  if (hasFailed && !isRestricted)
    return (
      <View style={[styles.page, styles.failure]}>
        <Text2 role="alert" weight="medium">
          Unable to load your wallet
        </Text2>
        <ButtonV2 title="Retry" variant="secondary" height="sm" onPress={tryToConnect} />
      </View>
    );
  return (
    <View style={styles.page}>
      <View style={styles.balance}>
        <SkeletonPlaceholder style={[atoms.rounded, { width: 240, height: 40 }]} />
        <SkeletonPlaceholder style={[atoms.rounded, { width: 240, height: 26 }]} />
      </View>
      <FungibleTokenPositionsListPlaceholder rows={12} />
      <View style={[styles.box, atoms.roundedLg, atoms.shadow, { backgroundColor: colors.bgSheet }]}>
        <LoadingIndicator />
        <Text2 weight="medium">Loading your wallet...</Text2>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden' },
  failure: { alignItems: 'center', justifyContent: 'center', gap: sizes.s3 },
  balance: { alignItems: 'center', gap: sizes.s3, paddingTop: sizes.s16, paddingBottom: sizes.s10 },
  box: {
    position: 'absolute',
    top: '33%',
    alignSelf: 'center',
    alignItems: 'center',
    gap: sizes.s3,
    padding: sizes.s6,
  },
});
