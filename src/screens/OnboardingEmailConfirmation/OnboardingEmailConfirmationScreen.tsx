/*
 * Asks the person to follow the link in the e-mail, while useWaitForConfirmation watches in the
 * background and leaves the screen once that has happened. The address comes from the cached
 * onboarding state, so the text and the resend button use the same one. The buttons only help the
 * person along: neither moves the onboarding on.
 */
import { StyleSheet, View } from 'react-native';
import { useWallet } from '@/account/Wallet';
import { useCachedOnboardingState } from '@/api/onboardingState';
import { useSendVerificationEmail } from '@/api/signUpSteps';
import { AmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { openMailApp } from '@/platform/openMailApp';
import { usePush } from '@/routing/useNavigationMethods';
import { pageStyles } from '../onboarding/pageStyles';
import { StepPage } from '../onboarding/StepPage';
import { useOnboardingScreen } from '../onboarding/useOnboardingScreen';
import { useWaitForConfirmation } from './useWaitForConfirmation';

/**
 * Returns the press handler for sending the e-mail again. Success and failure both end in a toast,
 * so the caller has no rejection to handle.
 */
const useResendEmail = (email: string) => {
  const { colors } = useTheme();
  const { signMessage } = useWallet();
  const sendVerificationEmail = useSendVerificationEmail();
  const toast = useRootToast();

  return async () => {
    try {
      // The state needn't be invalidated here, since the screen's own polling keeps refreshing it.
      await sendVerificationEmail({ email, invalidateOnboardingStateAfterUpdate: false, signMessage });
      toast.show(`Email verification sent to ${email}`, {
        type: 'generic',
        placement: 'top',
        data: { icon: <Octicons name="check-circle" color={colors.textSuccess} /> },
      });
    } catch {
      toast.show('Error resending verification email', { type: 'danger', placement: 'top' });
    }
  };
};

/**
 * The link is a text within the text, so it wraps with the sentence. A press is tracked first and
 * then pushes the recovery screen on top, without passing the address along.
 */
const RecoveryHint = () => {
  const { styles: atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const push = usePush();
  const recover = () => {
    trackEvent(AmpEvent.ClickLostRecoveryPhrase);
    push('RecoveryInitiate');
  };
  return (
    <Text2 size="sm" color="muted">
      If you created an account with this email, try{' '}
      <TextWithPress style={atoms.colorLink} onPress={recover}>
        recovering your account
      </TextWithPress>
      .
    </Text2>
  );
};

export const OnboardingEmailConfirmationScreen = buildScreen(
  { name: 'OnboardingEmailConfirmation', insetBottom: true },
  () => {
    useOnboardingScreen({ title: 'Confirm email address', noBackWarning: true });
    useWaitForConfirmation();
    // Without a cached address the screen still renders and shows a dash in its place.
    const { email = '' } = useCachedOnboardingState().result.state;
    const resendEmail = useResendEmail(email);
    const toast = useRootToast();
    const openInbox = async () => {
      // A falsy result from openMailApp is the sign that nothing was opened. Only then does a
      // toast appear.
      if (!(await openMailApp())) toast.show('No email app found', { type: 'danger' });
    };

    return (
      <StepPage>
        <View style={styles.address}>
          <Text2>Click the link in the email sent to:</Text2>
          <Text2 weight="semibold">{email || '–'}</Text2>
        </View>
        <RecoveryHint />
        <View style={pageStyles.bottom}>
          <ButtonV2 title="Resend email" variant="tertiary" onPress={resendEmail} />
          <ButtonV2 title="Open email app" onPress={openInbox} />
        </View>
      </StepPage>
    );
  },
);

const styles = StyleSheet.create({ address: { gap: sizes.s1 } });
