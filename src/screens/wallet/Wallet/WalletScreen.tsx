/*
 * Puts a chain of gates in front of the wallet: a region restriction comes first, then the intro,
 * then a missing address, and past those the tabs for tokens, activity and collectibles. The
 * account to show is worked out once, so the header and the three tabs agree on it. Next to the
 * wallet sits a component without any output, whose mounting starts the verification of the
 * embedded wallet.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useUserPreferences } from '@/api/settings/userPreferences';
import { ScreenTitle } from '@/components/feed/ScreenTitle';
import { buildScreen } from '@/components/screen/buildScreen';
import { topBarHeight, useTopBar } from '@/components/screen/useTopBar';
import { CollapsibleTabs } from '@/components/tabs/CollapsibleTabs';
import { ConnectWallet } from '@/components/wallet/ConnectWallet';
import { DebugWalletButton, WalletNotAvaiableInRegion } from '@/components/wallet/WalletNotAvaiableInRegion';
import { trackError } from '@/errors/trackError';
import { useOnFocus } from '@/routing/useOnFocus';
import { useIsAdmin } from '@/state/useIsAdmin';
import { useWalletGeoRestricted } from '@/state/useWalletGeoRestricted';
import { useWalletAddressOverwrite } from '@/state/walletFlags';
import { setWalletTabNudged } from '@/storage/syncStorage';
import { useOnMount } from '@/utilities/hooks';
import { formatEthAddress } from '@/utilities/text';
import { useEmbeddedWallet } from '@/wallet/embedded/EmbeddedWallet';
import { useVerifyEmbeddedWallet } from '@/wallet/useVerifyEmbeddedWallet';
import { WalletNftCollections } from '../collectibles/WalletNftCollections';
import { WalletActivity } from './activity/WalletActivity';
import { WalletHeader } from './WalletHeader';
import { WalletIntro } from './WalletIntro';
import { WalletTokens } from './WalletTokens';

const AutomaticVerification = () => {
  const verifyWallet = useVerifyEmbeddedWallet();
  // Mounting is the trigger, so leaving this component out of the tree is what switches the
  // verification off. A failure is tracked and changes nothing on the screen.
  useOnMount(() => void verifyWallet().catch(trackError));
  return null;
};

const Wallet = ({ address: ownAddress }: { address: string }) => {
  const { trackEvent } = useAnalytics();
  const [overwrite] = useWalletAddressOverwrite();
  // The overwrite counts only for an admin; for others the own address stays in use even when one
  // is stored. The hook stands left of && so that it runs on each render, as React requires.
  const readOnly = useIsAdmin() && !!overwrite;
  const address = (readOnly && overwrite) || ownAddress;
  const [index, setIndex] = useState(0);
  const subtitle = `${formatEthAddress(address)}${readOnly ? ' (Overwritten)' : ''}`;
  const { topBar } = useTopBar({
    title: <ScreenTitle title="Wallet" subtitle={subtitle} />,
    rightIcon: <DebugWalletButton />,
  });
  useOnFocus(() => trackEvent(SharedAmpEvent.ViewWallet));

  return (
    <View style={styles.page}>
      {topBar}
      <CollapsibleTabs
        header={<WalletHeader address={address} readOnly={readOnly} />}
        tabs={[
          { name: 'Tokens', content: <WalletTokens address={address} /> },
          { name: 'Activity', content: <WalletActivity address={address} /> },
          { name: 'Collectibles', content: <WalletNftCollections address={address} /> },
        ]}
        index={index}
        onIndexChange={setIndex}
        snapThreshold={0.5}
      />
    </View>
  );
};

const WalletScreenBody = () => {
  const { preferences } = useUserPreferences().data.result;
  const isRestricted = useWalletGeoRestricted();
  const { address } = useEmbeddedWallet();
  // Stands above the early returns, so a focus counts as a visit even when a gate hides the
  // wallet.
  useOnFocus(() => setWalletTabNudged({ nudged: true }));

  // The order matters: a restricted user gets the region notice even if the intro is still due,
  // and the intro shows before an address exists.
  if (isRestricted) return <WalletNotAvaiableInRegion />;
  if (preferences.showWalletIntro) return <WalletIntro />;
  if (!address) return <ConnectWallet />;
  // Only an explicit true in the preference stops the verification; an unset value leaves it on.
  return (
    <>
      <Wallet address={address} />
      {preferences.disableBrimlarkWalletAutoVerification !== true && <AutomaticVerification />}
    </>
  );
};

export const WalletScreen = buildScreen(
  { name: 'Wallet', insetTop: true, customLoadingIndicator: <ConnectWallet /> },
  WalletScreenBody,
);

const styles = StyleSheet.create({ page: { flex: 1, paddingTop: topBarHeight } });
