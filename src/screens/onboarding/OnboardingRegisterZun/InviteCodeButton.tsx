/*
 * A secondary button that leads from the registration step to the one where an invite code is
 * claimed.
 */
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useNavigate } from '@/routing/useNavigationMethods';

export const InviteCodeButton = () => {
  const navigate = useNavigate();
  return (
    <ButtonV2
      title="I have an invite code"
      variant="secondary"
      onPress={() => navigate('OnboardingClaimPaidInvite')}
    />
  );
};
