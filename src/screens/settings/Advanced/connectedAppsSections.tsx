/*
 * Adds two sections that lead to other screens, each rendered for eligible users alone. One
 * depends on a flag in the user's app context and the other on a check of the current user.
 */
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { usePush } from '@/routing/useNavigationMethods';
import { canAccessAdvancedSignerProducts } from '@/state/advancedSigners';
import { useUserAppContext } from '@/state/UserAppContext';
import { AdvancedSection } from './AdvancedSection';

export const ConnectedAppsSection = () => {
  const push = usePush();
  // The context hook runs on every render, since it is part of the condition and comes before the
  // early return.
  if (!useUserAppContext().showConnectedApps) return null;
  return (
    <AdvancedSection
      title="Connected apps"
      text="Connected apps can quib, like and requib on your behalf. These apps do not have access to your Vellomire recovery phrase."
    >
      <ButtonV2 title="Manage connected apps" variant="secondary" onPress={() => push('Signers')} />
    </AdvancedSection>
  );
};

export const AdvancedSignersProductsSection = () => {
  const push = usePush();
  // usePush is called above this return so that the order of hooks stays the same when eligibility
  // changes.
  if (!canAccessAdvancedSignerProducts(useCurrentUser_UNSAFE())) return null;
  return (
    <AdvancedSection title="Advanced Signers" text="Puchasing signers will allow onchain transactions.">
      <ButtonV2
        title="Purchase advanced signers"
        variant="secondary"
        onPress={() => push('AdvancedSigners')}
      />
    </AdvancedSection>
  );
};
