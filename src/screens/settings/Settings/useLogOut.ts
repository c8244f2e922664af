import { useWallet } from '@/account/Wallet';
import { askToConfirm } from '@/platform/askToConfirm';

/** Signing out removes the key from this device, so it asks first. */
export const useLogOut = () => {
  const { signOut } = useWallet();
  return async () => {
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
