import { StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useRecoveryAddressChange } from '@/api/users/recoveryAddress';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useOnFocus } from '@/routing/useOnFocus';

const BroadcastingScreenContent = ({
  route: { params },
}: ScreenProps<'BroadcastingChangeRecoveryAddress'>) => {
  const { recoveryAddressChangeId } = params;
  const { data } = useRecoveryAddressChange({ recoveryAddressChangeId }, { refetchInterval: 1_000 });
  const { completedAt, failedAt } = data.result.recoveryAddressChange;
  const { trackEvent } = useAnalytics();
  const navigateAfterWork = useNavigateAfterWork();

  useOnFocus(() =>
    trackEvent(MobileAmpEvent.ViewRecoveryAddressChangeBroadcasting, { recoveryAddressChangeId }),
  );
  useOnFocus(() => {
    if (!completedAt && !failedAt) return;
    const outcome = completedAt
      ? { succeededRecoveryAddressChangeId: recoveryAddressChangeId }
      : { failedRecoveryAddressChangeId: recoveryAddressChangeId };
    void navigateAfterWork(({ navigate }) => navigate('EditRecoveryAddress', outcome));
  }, completedAt ?? failedAt);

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
