/*
 * Shows a sheet that recommends a wallet app and leads to the platform's store. The prompt reads
 * an optional quib hash from the global prompt data and passes it to the sheet with the function
 * that hides it. With a hash, the sheet also offers to copy the quib's link so that the user can
 * go on at a desktop.
 */
import { setStringAsync } from 'expo-clipboard';
import { Platform, StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { type GlyphProps, Ionicons, Octicons } from '@/components/glyphs/glyphSets';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { showAlert } from '@/platform/showAlert';
import { getQuibURL } from '@/routing/getQuibURL';
import { coinbaseWalletAppStoreUrl, coinbaseWalletPlayStoreUrl } from '@/settings';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { installCoinbaseWalletPromptKey } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';

/** Only Apple's system font has this logo; elsewhere it is an empty box. */
const appleLogo = Platform.OS === 'ios' ? '\uf8ff ' : '';

/**
 * Chosen once when the module loads. Android gets the Play Store, and every other platform gets
 * the App Store title and address; on iOS that title also contains the logo.
 */
const store =
  Platform.OS === 'android'
    ? { title: 'Download in Play Store', url: coinbaseWalletPlayStoreUrl }
    : { title: `Open in ${appleLogo}App Store`, url: coinbaseWalletAppStoreUrl };

const ArrowIcon = (props: GlyphProps) => <Octicons name="arrow-right" {...props} />;

const InstallCoinbaseWalletBottomSheet = ({
  quibHash,
  onClose,
}: {
  /**
   * Without a hash there is no link to copy, so the desktop button is left out.
   */
  quibHash?: string;
  onClose: () => void;
}) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  // Runs on mount and not on every render, so one opening of the sheet is tracked once.
  useOnMount(() => trackEvent(MobileAmpEvent.ShowInstallCoinbaseWalletPrompt, {}));

  // Closes the sheet without waiting for the store to open; a failure to open it goes to
  // trackError and is not shown to the user.
  const openStore = () => {
    trackEvent(MobileAmpEvent.PressInstallCoinbaseWallet, {});
    openAddress(store.url).catch(trackError);
    onClose();
  };
  // The alert depends on the copy having succeeded, since setStringAsync resolves to a boolean.
  // The sheet stays open behind the alert until OK calls onClose.
  const copyLink = async (hash: string) => {
    if (await setStringAsync(getQuibURL({ quibHash: hash })).catch(trackError))
      showAlert('Quib link copied to your clipboard', '', [{ text: 'OK', onPress: onClose }]);
  };
  return (
    <BottomSheetContentContainer style={styles.content}>
      <View style={[styles.logo, { backgroundColor: colors.bgAction }]}>
        <Ionicons name="wallet" size={32} color={colors.textLight} />
      </View>
      <Text2 accessibilityRole="header" size="2xl" weight="bold">
        Get Coinbase Wallet
      </Text2>
      <Text2 color="faint">
        A wallet that supports Mobile Wallet Protocol is needed to interact with frames. We recommend using
        Coinbase Wallet.
      </Text2>
      <ButtonV2 title={store.title} onPress={openStore} />
      {!!quibHash && (
        <ButtonV2
          title="Continue on desktop"
          variant="bare"
          IconRight={ArrowIcon}
          onPress={() => copyLink(quibHash)}
        />
      )}
    </BottomSheetContentContainer>
  );
};

/** Recommends a wallet app to somebody who has none that frames can use. */
export const InstallCoinbaseWalletPrompt = () => {
  // The optional chaining below covers a prompt shown without wallet data, which then simply has
  // no hash.
  const { globalData, hideGlobalPrompt } = useGlobalPrompts();
  return (
    <GlobalPrompt storageKey={installCoinbaseWalletPromptKey} withExtraShadow>
      <InstallCoinbaseWalletBottomSheet
        quibHash={globalData.installCoinbaseWallet?.quibHash}
        onClose={hideGlobalPrompt}
      />
    </GlobalPrompt>
  );
};

/**
 * The 32-point icon centred in the 60-point square leaves 14 points on each side.
 */
const styles = StyleSheet.create({
  content: { gap: sizes.s3 },
  logo: { width: 60, height: 60, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
});
