import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useUserByZun } from '@/api/users/users';
import { AvatarWithGradientBorder } from '@/components/images/AvatarWithGradientBorder';
import { StepView } from '@/components/onboarding/StepView';
import { Text2 } from '@/components/text/Text2';
import { RegistrationButtons } from './RegistrationButtons';
import { inviterHandle } from './registrationView';
import type { ZunRegistration } from './useOnboardingRegisterZun';

/** Shown when an inviter has paid for the registration. */
export const OnboardingInvitationWithZun = ({
  registration,
  inviterZun,
}: {
  registration: ZunRegistration;
  inviterZun: number;
}) => {
  const inviter = useUserByZun({ zun: inviterZun }).data?.result.user;
  const { trackEvent } = useAnalytics();
  const start = () => {
    trackEvent(MobileAmpEvent.ClickRegisterPaidInvite);
    registration.startZunRegistration();
  };
  return (
    <>
      <StepView>
        {inviter && (
          <>
            <AvatarWithGradientBorder pfpUrl={inviter.pfp?.url} diameter={64} />
            <Text2 size="lg" align="center">
              <Text2 size="lg" weight="semibold">
                {inviterHandle(inviter)}
              </Text2>{' '}
              invited you to join Brimlark
            </Text2>
          </>
        )}
      </StepView>
      <RegistrationButtons registration={registration} onPress={start} />
    </>
  );
};
