/*
 * Provides the log-out handler, which gathers the ways back into the account, puts them in a
 * confirmation and signs out only if the user agrees.
 */
import { useWallet } from '@/account/Wallet';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { isBackedUpInPasskey } from '@/cryptography/passkeys';
import { useVellomireCryptographyKeyStore } from '@/cryptography/stores';
import { askToConfirm } from '@/platform/askToConfirm';
import { unsavedAccountKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { comeBackMessage } from './comeBackMessage';

/** Signing out removes the key from this device, so it always asks first. */
export const useLogOut = () => {
  const { address, mnemonic, signOut } = useWallet();
  const { hasConfirmedEmail } = useCachedOnboardingState().result.state;
  const { keyStore } = useVellomireCryptographyKeyStore();
  return async () => {
    // The passkey check is awaited before the dialog opens, and if it rejects, nothing is asked
    // and nobody is signed out. The stored unsaved key is compared with the current address, so a
    // value left for another account doesn't mark this phrase as unseen.
    const isConfirmed = await askToConfirm({
      title: 'Log out?',
      message: comeBackMessage({
        hasPhrase: !!mnemonic,
        isPhraseUnseen: !!address && storage.getString(unsavedAccountKey) === address,
        hasPasskey: await isBackedUpInPasskey({ keyStore, address }),
        hasEmail: hasConfirmedEmail,
      }),
      confirm: 'Log out',
      isDestructive: true,
    });
    if (isConfirmed) void signOut();
  };
};
