/*
 * Lists the wallets a person can choose from and marks the preferred one. It first finds out which
 * outside wallet apps are on the device and shows a loading indicator until it knows. Each offered
 * config then becomes one option, whose press either selects the wallet or opens the store page of
 * an app that isn't installed. Storing the choice is left to the caller through onSelect.
 */
import { useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useGlobalGate } from '@/analytics/GlobalGate';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { Octicons } from '@/components/glyphs/glyphSets';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { WalletLogo } from '@/components/wallet/WalletLogo';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { useWalletGeoRestricted } from '@/state/useWalletGeoRestricted';
import { useOnMount } from '@/utilities/hooks';
import type { OutsideWalletConfig, OutsideWalletType, WalletConfig, WalletType } from '@/wallet/adapter';
import { WALLET_CONFIGS } from '@/wallet/configs';
import { isWalletAppInstalled } from '@/wallet/outside/walletAppClient';

const InstallWallet = () => {
  const { colors } = useTheme();
  return (
    <View style={[styles.install, { backgroundColor: colors.bgElevated }]}>
      <Text2 size="sm" color="faint">
        Install
      </Text2>
      <Octicons name="link-external" size={16} color={colors.textFaint} />
    </View>
  );
};

const PreferredMark = () => (
  <View role="img" aria-label="Preferred">
    <Octicons name="check" size={20} />
  </View>
);

/** Undefined until both wallet apps have been looked for. */
const useInstalledWallets = () => {
  const { trackEvent } = useAnalytics();
  const [installed, setInstalled] = useState<Record<OutsideWalletType, boolean>>();
  // Looks once per mount, so an app installed while the list is open counts only after the list is
  // mounted again.
  useOnMount(async () => {
    const [coinbase, rainbow] = await Promise.all([
      isWalletAppInstalled(WALLET_CONFIGS.coinbase.protocol),
      isWalletAppInstalled(WALLET_CONFIGS.rainbow.protocol),
    ]);
    setInstalled({ coinbase, rainbow });
    // The prompt is logged if at least one app is missing, with both results, so the event also
    // tells which one.
    if (coinbase && rainbow) return;
    trackEvent(MobileAmpEvent.ShowInstallWalletPrompt, {
      coinbaseInstalled: coinbase,
      rainbowInstalled: rainbow,
    });
  });
  return installed;
};

export const PreferredWalletButtonGroup = ({
  preferredWallet,
  onSelect,
}: {
  /**
   * When undefined, no option is marked and a press on an installed wallet always goes through to
   * onSelect.
   */
  preferredWallet?: WalletType;
  onSelect: (type: WalletType) => Promise<unknown>;
}) => {
  const { trackEvent } = useAnalytics();
  const { brimlarkWallet } = useGlobalGate();
  const isRestricted = useWalletGeoRestricted();
  const installed = useInstalledWallets();
  // Must stay below the hooks. It also lets the functions below read installed without checking
  // for undefined.
  if (!installed) return <LoadingIndicator style={styles.loading} />;

  const select = async ({ type, name }: WalletConfig) => {
    // Pressing the wallet that is already preferred does nothing: no event is sent and onSelect
    // isn't called.
    if (type === preferredWallet) return;
    trackEvent(MobileAmpEvent.ClickSetPreferredWallet, { name });
    // A failed selection becomes an event here and isn't thrown on. The same event serves
    // whichever wallet failed, so name is what tells them apart.
    await onSelect(type).catch(error =>
      trackEvent(MobileAmpEvent.CoinbaseWalletEvent, {
        name,
        action: 'initialize_error',
        error: String(error),
      }),
    );
  };

  const install = async ({ name, installUrls }: OutsideWalletConfig) => {
    // Any platform other than Android gets the iOS address.
    const url = Platform.OS === 'android' ? installUrls.android : installUrls.ios;
    // The click is logged only if openAddress resolves to a truthy result, and a rejection goes to
    // trackError.
    if (await openAddress(url).catch(trackError)) trackEvent(MobileAmpEvent.ClickAppStore, { name });
  };

  const toOption = (config: WalletConfig): ButtonGroupOption => {
    const row: ButtonGroupOption = {
      label: config.name,
      iconLeft: ({ size }) => <WalletLogo type={config.type} size={size} />,
    };
    // The embedded wallet isn't an app, so installed has no entry for it and the type has to be
    // checked first. For a missing app the Install mark takes the place of the check mark, even if
    // that wallet is the preferred one.
    if (config.type !== 'brimlark' && !installed[config.type]) {
      return { ...row, icon: () => <InstallWallet />, iconHasText: true, onPress: () => install(config) };
    }
    return {
      ...row,
      icon: config.type === preferredWallet ? () => <PreferredMark /> : undefined,
      onPress: () => select(config),
    };
  };

  // Limits only the embedded wallet. The outside wallets are offered whatever the gate and the
  // region say.
  const offersEmbeddedWallet = brimlarkWallet && !isRestricted;
  const offered = Object.values(WALLET_CONFIGS).filter(
    ({ type }) => type !== 'brimlark' || offersEmbeddedWallet,
  );
  return <ButtonGroup options={offered.map(toOption)} />;
};

const styles = StyleSheet.create({
  loading: { height: 150 },
  install: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s1,
    paddingHorizontal: sizes.s2,
    borderRadius: 6,
  },
});
