/*
 * Shows the step to an account that owes nothing, whether no payment is required or it has paid
 * already. A press records an event and starts the registration, whose phase then sets the
 * button's title and busy state in RegistrationButtons.
 */
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { PersonCircleFillIcon } from '@/components/onboarding/icons';
import { StepView } from '@/components/onboarding/StepView';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { RegistrationButtons } from './RegistrationButtons';
import type { ZunRegistration } from './useOnboardingRegisterZun';

export const OnboardingNoPaymentNeeded = ({ registration }: { registration: ZunRegistration }) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  // Not awaited, as a failure is handled by the registration: it shows a toast and changes the
  // button's title to 'Try again', and the next press runs this again.
  const start = () => {
    trackEvent(MobileAmpEvent.ClickRegisterNoPaymentNeeded);
    registration.startZunRegistration();
  };
  return (
    <>
      <StepView>
        <PersonCircleFillIcon size={64} color={colors.actionPrimary} />
        <Text2 size="2xl" weight="semibold" align="center" accessibilityRole="header">
          Create your profile
        </Text2>
        <Text2 color="muted" align="center">
          Press 'Continue' to register your account, select a username and create a profile
        </Text2>
      </StepView>
      <RegistrationButtons registration={registration} onPress={start} />
    </>
  );
};
