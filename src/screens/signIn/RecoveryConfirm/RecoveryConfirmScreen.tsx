/*
 * Tells the user to open the emailed recovery link and lets them have it sent again. Resending
 * goes through the same hook as the first request, but success only shows a toast, as the user is
 * already on the right screen.
 */
import { View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { OpenEmailAppButton } from '@/components/onboarding/OpenEmailAppButton';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useRequestRecoveryLink } from '../RecoveryInitiate/useRequestRecoveryLink';

/**
 * The address comes from the route; a missing or an empty one is shown as a dash.
 */
const RecoveryConfirmScreenContent = ({ route: { params } }: ScreenProps<'RecoveryConfirm'>) => {
  const toast = useRootToast();
  // The email given to onSent is the trimmed one that the request used, so the toast names the
  // actual recipient. While a request runs, isSending disables the button and prevents a second
  // email.
  const { send, isSending } = useRequestRecoveryLink({
    onSent: email =>
      toast.show(`Sent confirmation email to ${email}`, { id: 'resend-email', placement: 'top' }),
  });

  return (
    <StepPage>
      <Text2>To recover your account, click the link in the email sent to:</Text2>
      <Text2 weight="bold">{params.email || '–'}</Text2>
      <Text2 color="muted">
        <Text2 weight="bold">Note:</Text2> The link needs to be opened on this device
      </Text2>
      <View style={pageStyles.bottom}>
        <ButtonV2
          title="Resend email"
          variant="secondary"
          disabled={isSending}
          onPress={() => send(params.email)}
        />
        <OpenEmailAppButton />
      </View>
    </StepPage>
  );
};

export const RecoveryConfirmScreen = buildScreen(
  { name: 'RecoveryConfirm', insetBottom: true },
  RecoveryConfirmScreenContent,
);
