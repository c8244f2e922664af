/*
 * Ends a recovery that was denied: the user can write to support through a mailto link, or press
 * Continue to clear the recovery from the store. RecoveryScreen renders this in its own place when
 * the view is denied, so it has no route of its own.
 */
import { View } from 'react-native';
import { useRecoveryStore } from '@/account/RecoveryStore';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { openAddress } from '@/platform/openAddress';
import { useOnFocus } from '@/routing/useOnFocus';
import { supportEmail } from '@/settings';

export const RecoveryDenied = () => {
  const { reset } = useRecoveryStore();
  const { trackEvent } = useAnalytics();
  // Being shown inside the Recovery screen, this view needs an event of its own to be told apart
  // from the others.
  useOnFocus(() => trackEvent(MobileAmpEvent.ViewRecoveryDenied));
  return (
    <StepPage>
      <Text2 size="lg" weight="bold">
        Recovery denied
      </Text2>
      <Text2>Please reach out to:</Text2>
      <Link title={supportEmail} onPress={() => openAddress(`mailto:${supportEmail}`)} />
      <View style={pageStyles.bottom}>
        <ButtonV2 title="Continue" onPress={reset} />
      </View>
    </StepPage>
  );
};
