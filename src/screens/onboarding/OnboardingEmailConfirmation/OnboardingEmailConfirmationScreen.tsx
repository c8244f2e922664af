import { StyleSheet, View } from 'react-native';
import { useWallet } from '@/account/Wallet';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { useSendVerificationEmail } from '@/api/onboarding/signUpSteps';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Octicons } from '@/components/glyphs/glyphSets';
import { OpenEmailAppButton } from '@/components/onboarding/OpenEmailAppButton';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { useRecoverAccount } from '@/components/onboarding/useRecoverAccount';
import { useWaitForState } from '@/components/onboarding/useWaitForState';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';

const useResendEmail = (email: string) => {
  const { colors } = useTheme();
  const { signMessage } = useWallet();
  const sendVerificationEmail = useSendVerificationEmail();
  const toast = useRootToast();
  const place = { id: 'resend-email', placement: 'top' } as const;

  return async () => {
    try {
      await sendVerificationEmail({ email, invalidateOnboardingStateAfterUpdate: false, signMessage });
      toast.show(`Email verification sent to ${email}`, {
        ...place,
        type: 'generic',
        data: { icon: <Octicons name="check-circle" color={colors.textSuccess} /> },
      });
    } catch {
      toast.show('Error resending verification email', { ...place, type: 'danger' });
    }
  };
};

const RecoveryHint = () => {
  const { atoms } = useTheme();
  return (
    <Text2 size="sm" color="muted">
      If you created an account with this email, try{' '}
      <TextWithPress style={atoms.colorLink} onPress={useRecoverAccount()}>
        recovering your account
      </TextWithPress>
      .
    </Text2>
  );
};

const OnboardingEmailConfirmationScreenContent = () => {
  useOnboardingScreen({ title: 'Confirm email address', noBackWarning: true });
  useWaitForState({
    routeName: 'OnboardingEmailConfirmation',
    step: 'email_verification',
    isDone: ({ hasConfirmedEmail }) => hasConfirmedEmail,
    how: 'replace',
    wait: 3000,
  });
  const { email = '' } = useCachedOnboardingState().result.state;
  const resendEmail = useResendEmail(email);

  return (
    <StepPage>
      <View style={styles.address}>
        <Text2>Click the link in the email sent to:</Text2>
        <Text2 weight="semibold">{email || '–'}</Text2>
      </View>
      <RecoveryHint />
      <View style={pageStyles.bottom}>
        <ButtonV2 title="Resend email" variant="tertiary" onPress={resendEmail} />
        <OpenEmailAppButton />
      </View>
    </StepPage>
  );
};

export const OnboardingEmailConfirmationScreen = buildScreen(
  { name: 'OnboardingEmailConfirmation', insetBottom: true },
  OnboardingEmailConfirmationScreenContent,
);

const styles = StyleSheet.create({ address: { gap: sizes.s1 } });
