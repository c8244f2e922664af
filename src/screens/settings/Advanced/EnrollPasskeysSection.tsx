/*
 * Offers to back up the recovery phrase with a passkey and shows whether that has been done. A
 * hook looks for a stored passkey on focus, and its three-way result decides between no section,
 * an enabled button and a disabled one.
 */
import { useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { findStoredPasskey, isPasskeysSupported } from '@/cryptography/passkeys';
import { useVellomireCryptographyKeyStore } from '@/cryptography/stores';
import { usePush } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import { AdvancedSection } from './AdvancedSection';

/** Undefined while that is unknown, and where there are no passkeys. Read again after the backup screen. */
const useIsBackedUp = () => {
  const { keyStore } = useVellomireCryptographyKeyStore();
  const { address } = useWallet();
  const [isBackedUp, setIsBackedUp] = useState<boolean>();
  // Support is checked first, and without it the result is undefined, not false. With support, the
  // lookup is turned into true or false depending on whether a passkey was found for this address.
  const read = async () =>
    (await isPasskeysSupported({ keyStore }))
      ? !!(await findStoredPasskey({ keyStore, address }))
      : undefined;
  // A failed read resets the state to undefined, so the section disappears instead of showing an
  // earlier answer.
  useOnFocus(() => read().then(setIsBackedUp, () => setIsBackedUp(undefined)), address);
  return isBackedUp;
};

export const EnrollPasskeysSection = () => {
  const isBackedUp = useIsBackedUp();
  const { trackEvent } = useAnalytics();
  const push = usePush();
  // Compares with undefined because false must still render: it is the case in which the button
  // can be pressed.
  if (isBackedUp === undefined) return null;

  const enroll = () => {
    trackEvent(AmpEvent.PasskeysEnrollPromptShown, { trigger: 'settings' });
    push('PasskeysBackupExistingUser');
  };

  return (
    <AdvancedSection
      title="iCloud Backup"
      text={
        isBackedUp
          ? 'Your recovery phrase is already backed up, you can log out safely'
          : "Your recovery phrase is not backed up, and you could lose it if you don't back up."
      }
    >
      <ButtonV2 title="Secure with Passkey" variant="secondary" disabled={isBackedUp} onPress={enroll} />
    </AdvancedSection>
  );
};
