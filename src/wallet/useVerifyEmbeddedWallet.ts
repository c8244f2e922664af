/*
 * Gathers what a claim needs only after the full list of verifications shows that the address is
 * missing. The embedded wallet signs the claim, while signMessage from useWallet serves the token.
 * The PUT comes last, so a failure in an earlier step rejects the call with nothing sent.
 */
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { buildCustodyVerificationToken } from '@/api/client/custodyBearer';
import { signVerificationClaim } from '@/api/users/verificationClaim';
import { useFetchAllVerifications, usePutVerification } from '@/api/users/verifications';
import { mainnet } from './chains';
import { useEmbeddedWallet } from './embedded/EmbeddedWallet';
import { isSameAddress } from './hex';
import { useEthereumRpc } from './rpc/EthereumRpc';

/** Adds the embedded wallet's address to the viewer's verified addresses, unless it is among them. */
export const useVerifyEmbeddedWallet = () => {
  const { zun } = useCurrentUser_UNSAFE();
  const { signMessage } = useWallet();
  const { address, createWalletClient } = useEmbeddedWallet();
  const { getPublicClient } = useEthereumRpc();
  const putVerification = usePutVerification();
  const fetchAllVerifications = useFetchAllVerifications();

  return async () => {
    if (!address) throw new Error('No embedded wallet found');
    // A failed read must reject here: taken as an empty list, it would lead to a second claim for
    // a listed address.
    const verifications = await fetchAllVerifications({ zun });
    if (verifications.some(verification => isSameAddress(verification.address, address))) return;
    const reader = await getPublicClient({ chain: mainnet });
    // A safe block is unlikely to be reorganized away, unlike the latest one, so its hash should
    // stay valid.
    const { hash: blockHash } = await reader.getBlock({ blockTag: 'safe' });
    const signedClaim = await signVerificationClaim(
      { zun, address, blockHash },
      await createWalletClient(mainnet),
    );
    await putVerification({ zun, signedClaim, token: await buildCustodyVerificationToken({ signMessage }) });
  };
};
