/*
 * Shows a spinner while a recovery address change is broadcast, and leaves by itself once the
 * change has ended. The change id from the route drives both effects: it goes to analytics when
 * the screen gains focus, and it is polled until the change has completed or failed. The user is
 * then sent to the editor along with the outcome.
 */
import { StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useOnFocus } from '@/routing/useOnFocus';
import { useReturnWithOutcome } from './useChangeProgress';

const BroadcastingScreenContent = ({
  route: { params },
}: ScreenProps<'BroadcastingChangeRecoveryAddress'>) => {
  const { recoveryAddressChangeId } = params;
  const { trackEvent } = useAnalytics();
  // Polls once a second and navigates when `completedAt` or `failedAt` is set, so the content
  // below needs no button and no outcome state.
  useReturnWithOutcome(recoveryAddressChangeId);

  useOnFocus(() =>
    trackEvent(MobileAmpEvent.ViewRecoveryAddressChangeBroadcasting, { recoveryAddressChangeId }),
  );

  return (
    <View style={styles.page}>
      <Text2 accessibilityRole="header" size="xl" weight="semibold">
        Broadcasting
      </Text2>
      <LoadingIndicator size="large" style={styles.spinner} />
      <Text2 color="muted">This may take up to 60 seconds.</Text2>
      <Text2 color="muted">Please keep your app open.</Text2>
    </View>
  );
};

export const BroadcastingChangeRecoveryAddressScreen = buildScreen(
  { name: 'BroadcastingChangeRecoveryAddress' },
  BroadcastingScreenContent,
);

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: sizes.s4 },
  spinner: { marginVertical: sizes.s6 },
});
