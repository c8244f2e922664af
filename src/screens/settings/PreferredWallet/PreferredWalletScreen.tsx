/*
 * Shows the wallet choice and passes each selection straight to the setter from
 * useSelectPreferredWallet, so the screen keeps no state of its own.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { PreferredWalletButtonGroup } from '@/components/wallet/choice/PreferredWalletButtonGroup';
import { useSelectPreferredWallet } from '@/components/wallet/choice/SelectPreferredWallet';

const PreferredWalletScreenContent = () => {
  const { preferredWallet, setPreferredWallet } = useSelectPreferredWallet();
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <Text2 color="muted">
        We'll use this wallet whenever you start an onchain transaction from Brimlark.
      </Text2>
      <PreferredWalletButtonGroup preferredWallet={preferredWallet} onSelect={setPreferredWallet} />
    </ScrollView>
  );
};

export const PreferredWalletScreen = buildScreen({ name: 'PreferredWallet' }, PreferredWalletScreenContent);

/**
 * The component above may use these styles although they are declared later, because it reads them
 * on render, after the module has loaded.
 */
const styles = StyleSheet.create({ content: { padding: sizes.s4, gap: sizes.s4 } });
