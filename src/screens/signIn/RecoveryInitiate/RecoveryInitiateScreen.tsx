/*
 * Takes the email address of the account to recover and requests a link for it. Both the button
 * and the keyboard's submit call the same function, and success moves on to the confirmation
 * screen with the address that was used.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { EmailField } from '@/components/onboarding/EmailField';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { isEmailValid } from '@/utilities/isEmailValid';
import { useRequestRecoveryLink } from './useRequestRecoveryLink';

const RecoveryInitiateScreenContent = ({ route }: ScreenProps<'RecoveryInitiate'>) => {
  // The route's email, given when an expired link sends the user back here, is only the initial
  // value; after that the field owns the text.
  const [email, setEmail] = useState(route.params.email ?? '');
  const canContinue = isEmailValid(email);
  const { trackEvent } = useAnalytics();
  const navigateAfterWork = useNavigateAfterWork();
  const { send, isSending } = useRequestRecoveryLink({
    // Runs only after the request succeeds, so a failed one leaves the user here with the address
    // still in the field.
    onSent: recipient => {
      trackEvent(MobileAmpEvent.SubmitRequestRecoveryLink, { email: recipient });
      void navigateAfterWork(({ push }) => push('RecoveryConfirm', { email: recipient }));
    },
  });
  const submit = () => send(email);

  return (
    <StepPage>
      <EmailField
        value={email}
        onChange={setEmail}
        onSubmit={canContinue && !isSending ? submit : undefined}
      />
      <View style={pageStyles.bottom}>
        <ButtonV2 title="Continue" disabled={!canContinue} loading={isSending} onPress={submit} />
      </View>
    </StepPage>
  );
};

export const RecoveryInitiateScreen = buildScreen(
  { name: 'RecoveryInitiate', avoidKeyboard: true, insetBottom: true },
  RecoveryInitiateScreenContent,
);
