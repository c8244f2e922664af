/*
 * Shows the welcome page of the wallet, with a single button that leads on to it. The button
 * selects the preferred wallet and then saves a preference that turns the intro off. Nothing here
 * navigates, so moving on depends on whoever reads that preference.
 */
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useSetUserPreferences } from '@/api/settings/userPreferences';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useSelectPreferredWallet } from '@/components/wallet/choice/SelectPreferredWallet';
import { WalletLogo } from '@/components/wallet/WalletLogo';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useOnFocus } from '@/routing/useOnFocus';

export const WalletIntro = () => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const { setPreferredWallet } = useSelectPreferredWallet();
  const setPreferences = useSetUserPreferences();
  const reportFailure = useFailureToast();
  // Tracked on focus rather than on mount, so coming back to the page counts as another view.
  useOnFocus(() => trackEvent(SharedAmpEvent.ViewWalletIntro));

  const { run, isBusy } = useAsyncAction(
    async () => {
      // Not awaited: a failure here goes to trackError alone and doesn't hold up or cancel the
      // preference update.
      setPreferredWallet('brimlark').catch(trackError);
      // This is the awaited step, so the button shows its loading state until it settles, and a
      // failure reaches the user through the toast. The intro preference then isn't confirmed as
      // saved, and the button can be pressed again.
      await setPreferences({ preferences: { showWalletIntro: false } });
    },
    { onError: reportFailure },
  );

  return (
    <View style={styles.page}>
      <View style={styles.welcome}>
        <View style={[styles.tile, { backgroundColor: colors.bgLightPurple }]}>
          <WalletLogo type="brimlark" size={53} label="Transaction with the Brimlark Wallet" />
        </View>
        <Text2 accessibilityRole="header" style={styles.headline}>
          {'Welcome to\n'}
          <Text2 style={[styles.headline, { color: colors.actionPrimary }]}>Brimlark Wallet</Text2>
        </Text2>
        <Text2 size="lg" color="muted">
          Earn rewards, swap and send tokens and use frames, without having to leave the app.
        </Text2>
      </View>
      <ButtonV2 title="Go to your Wallet" width="full" textSize="lg" loading={isBusy} onPress={run} />
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, padding: sizes.s4 },
  welcome: { flex: 1, justifyContent: 'center', gap: sizes.s4, paddingHorizontal: sizes.s2 },
  tile: { alignSelf: 'flex-start', padding: sizes.s4, borderRadius: 20 },
  headline: { fontSize: 42, lineHeight: 51, fontWeight: '800', letterSpacing: -1 },
});
