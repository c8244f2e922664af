import { useRecoveryStore } from '@/account/RecoveryStore';
import { useWallet } from '@/account/Wallet';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { findProposedRecovery } from '@/api/signIn/recovery';
import { unsavedAccountKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';

/**
 * Finds the recovery that this device's key was proposed for if the response was lost, and returns the function that
 * goes on with it.
 */
export const useFindLostProposal = () => {
  const { apiClient } = useVellomireApiClient();
  const { getAddress } = useWallet();
  const { storeRecovery } = useRecoveryStore();
  return async () => {
    const address = getAddress();
    if (!address || storage.getString(unsavedAccountKey) !== address) return undefined;
    const proposal = await findProposedRecovery(apiClient, address);
    if (!proposal) return undefined;
    return async () => {
      await storeRecovery(proposal.result.recovery);
      storage.delete(unsavedAccountKey);
    };
  };
};
