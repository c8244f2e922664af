import { useWallet } from '@/account/Wallet';
import { isBackedUpInPasskey } from '@/cryptography/passkeys';
import { useVellomireCryptographyKeyStore } from '@/cryptography/stores';
import { askToConfirm } from '@/platform/askToConfirm';

/** Signing out removes the key from this device, so it asks first unless a passkey holds the phrase. */
export const useLogOut = () => {
  const { address, signOut } = useWallet();
  const { keyStore } = useVellomireCryptographyKeyStore();
  return async () => {
    if (await isBackedUpInPasskey({ keyStore, address })) return void signOut();
    const isConfirmed = await askToConfirm({
      title: 'Warning!',
      message:
        'Please ensure you have your recovery phrase backed up, otherwise you will lose access to your Vellomire username.',
      confirm: 'Log out',
      isDestructive: true,
    });
    if (isConfirmed) void signOut();
  };
};
