import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { buildCustodyVerificationToken } from '@/api/client/custodyBearer';
import { verificationOrigin } from '@/settings';

/** Builds the URL of the page on which the viewer verifies an outside wallet. It carries a short-lived token. */
export const useComposeVerificationUrl = () => {
  const { zun } = useCurrentUser_UNSAFE();
  const { address = '', signMessage } = useWallet();
  return async () => {
    const token = await buildCustodyVerificationToken({ signMessage });
    return `${verificationOrigin}/verify/${zun}?${new URLSearchParams({ token, address })}`;
  };
};
