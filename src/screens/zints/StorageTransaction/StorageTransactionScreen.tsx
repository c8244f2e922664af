import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useStorageRental } from './useStorageRental';

const views = {
  pending: {
    event: MobileAmpEvent.ViewStorageBroadcasting,
    title: 'Broadcasting',
    text: 'Your storage purchase will be made onchain, and may take up to 60 seconds.',
    icon: undefined,
    fill: 'bgMuted',
  },
  completed: {
    event: MobileAmpEvent.ViewStoragePurchased,
    title: 'Purchased',
    text: 'Your limits will be increased shortly.',
    icon: 'check',
    fill: 'textSuccess',
  },
  failed: {
    event: MobileAmpEvent.ViewStoragePurchaseFailed,
    title: 'Failed',
    text: 'Please check your email for more details on how to resolve this.',
    icon: 'alert',
    fill: 'actionDanger',
  },
} as const;

const StorageTransactionScreenContent = ({ route }: ScreenProps<'StorageTransaction'>) => {
  const state = useStorageRental(route.params);
  const { event, title, text, icon, fill } =
    views[state === 'completed' || state === 'failed' ? state : 'pending'];
  const { trackEvent } = useAnalytics();
  const { colors } = useTheme();
  const navigate = useNavigate();
  useEffect(() => {
    trackEvent(event, {});
  }, [event, trackEvent]);
  return (
    <View style={styles.screen}>
      <View style={styles.status} aria-live="polite">
        <View style={[styles.badge, { backgroundColor: colors[fill] }]}>
          {icon ? <Octicons name={icon} size={32} color={colors.textLight} /> : <LoadingIndicator />}
        </View>
        <Text2 size="2xl" weight="semibold" accessibilityRole="header">
          {title}
        </Text2>
        <Text2 color="muted" align="center">
          {text}
        </Text2>
      </View>
      {icon && <ButtonV2 title="Return to feed" onPress={() => navigate('Feed')} />}
    </View>
  );
};

export const StorageTransactionScreen = buildScreen(
  { name: 'StorageTransaction' },
  StorageTransactionScreenContent,
);

const styles = StyleSheet.create({
  screen: { flex: 1, padding: sizes.s4 },
  status: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: sizes.s3 },
  badge: { width: 72, height: 72, borderRadius: 36, alignItems: 'center', justifyContent: 'center' },
});
