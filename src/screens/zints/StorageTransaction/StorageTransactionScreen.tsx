/*
 * Shows the progress of a storage rental that has been paid for. The route's parameters go to
 * useStorageRental, and the state it returns picks the title, the text and the analytics event
 * from one table. The way back to the feed appears once the rental has completed or failed.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { sizes } from '@/components/theme/sizes';
import { OnchainStatus } from '@/components/zints/OnchainStatus';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useStorageRental } from './useStorageRental';

/**
 * The keys are also the states passed to OnchainStatus, so a new one needs both an entry here and
 * a place in the mapping to shown.
 */
const views = {
  pending: {
    event: MobileAmpEvent.ViewStorageBroadcasting,
    title: 'Broadcasting',
    text: 'Your storage purchase will be made onchain, and may take up to 60 seconds.',
  },
  completed: {
    event: MobileAmpEvent.ViewStoragePurchased,
    title: 'Purchased',
    text: 'Your limits will be increased shortly.',
  },
  failed: {
    event: MobileAmpEvent.ViewStoragePurchaseFailed,
    title: 'Failed',
    text: 'Please check your email for more details on how to resolve this.',
  },
} as const;

const StorageTransactionScreenContent = ({ route }: ScreenProps<'StorageTransaction'>) => {
  const state = useStorageRental(route.params);
  // Whatever is neither completed nor failed counts as pending, including no state at all.
  const shown = state === 'completed' || state === 'failed' ? state : 'pending';
  const { event, title, text } = views[shown];
  const { trackEvent } = useAnalytics();
  const navigate = useNavigate();
  // Depends on the event, not on the state: moving between two states that both show as pending
  // sends nothing new, while going from pending to completed sends a second event.
  useEffect(() => {
    trackEvent(event, {});
  }, [event, trackEvent]);
  return (
    <View style={styles.screen}>
      <OnchainStatus state={shown} title={title} text={text} style={styles.status} />
      {shown !== 'pending' && <ButtonV2 title="Return to feed" onPress={() => navigate('Feed')} />}
    </View>
  );
};

export const StorageTransactionScreen = buildScreen(
  { name: 'StorageTransaction' },
  StorageTransactionScreenContent,
);

const styles = StyleSheet.create({
  screen: { flex: 1, padding: sizes.s4 },
  status: { flex: 1 },
});
