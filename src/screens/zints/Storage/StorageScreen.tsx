/*
 * Shows the user's storage usage, with a button that leads to buying more.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useStorageUtilizationWithRefreshOnMount } from '@/api/purchases/storage';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Divider } from '@/components/glyphs/Divider';
import { buildScreen } from '@/components/screen/buildScreen';
import { sizes } from '@/components/theme/sizes';
import { useStorageHelpButton } from '@/components/zints/StorageHelpButton';
import { StorageUsage } from '@/components/zints/StorageUsage';
import { usePush } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';

const StorageScreenContent = () => {
  // Comes from the refreshing variant of the hook, whereas the buying screen reads the plain one.
  // No added amount is passed to StorageUsage, as there is no selection to preview here.
  const { storageUtilization } = useStorageUtilizationWithRefreshOnMount().data;
  const { trackEvent } = useAnalytics();
  // A pushed screen goes on top of this one, so going back from buying returns here.
  const push = usePush();
  useStorageHelpButton();
  // Tied to focus rather than to mounting, since this screen stays mounted beneath the one it
  // pushes.
  useOnFocus(() => trackEvent(MobileAmpEvent.ViewStorageScreen, {}));
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <StorageUsage utilization={storageUtilization} />
      <Divider />
      <ButtonV2 title="Buy more storage" onPress={() => push('BuyStorage')} />
    </ScrollView>
  );
};

export const StorageScreen = buildScreen({ name: 'Storage' }, StorageScreenContent);

const styles = StyleSheet.create({ content: { padding: sizes.s4 } });
