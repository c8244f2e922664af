/*
 * Shows who invited the user, above a button that registers without a payment. The inviter is
 * looked up by zun, but the button doesn't use the result, so a missing user doesn't prevent the
 * registration. RegistrationButtons shows the progress that the registration object reports.
 */
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useUserByZun } from '@/api/users/users';
import { AvatarWithGradientBorder } from '@/components/images/AvatarWithGradientBorder';
import { StepView } from '@/components/onboarding/StepView';
import { OptionalSection } from '@/components/screen/OptionalSection';
import { Text2 } from '@/components/text/Text2';
import { RegistrationButtons } from './RegistrationButtons';
import { inviterHandle } from './registrationView';
import type { ZunRegistration } from './useOnboardingRegisterZun';

const Inviter = ({ zun }: { zun: number }) => {
  const inviter = useUserByZun({ zun }).data?.result.user;
  // Covers both a lookup without data so far and one without a user: the invitation text is then
  // left out.
  if (!inviter) return null;
  return (
    <>
      <AvatarWithGradientBorder pfpUrl={inviter.pfp?.url} diameter={64} />
      <Text2 size="lg" align="center">
        <Text2 size="lg" weight="semibold">
          {inviterHandle(inviter)}
        </Text2>{' '}
        invited you to join Brimlark
      </Text2>
    </>
  );
};

/** Shown when an inviter has paid for the registration. */
export const OnboardingInvitationWithZun = ({
  registration,
  inviterZun,
}: {
  registration: ZunRegistration;
  inviterZun: number;
}) => {
  const { trackEvent } = useAnalytics();
  // The promise needs no catch here: it rejects only for an invalid invite code, and none is
  // passed.
  const start = () => {
    trackEvent(MobileAmpEvent.ClickRegisterPaidInvite);
    registration.startZunRegistration();
  };
  return (
    <>
      <StepView>
        <OptionalSection>
          <Inviter zun={inviterZun} />
        </OptionalSection>
      </StepView>
      <RegistrationButtons registration={registration} onPress={start} />
    </>
  );
};
