import { useWallet } from '@/account/Wallet';
import { useCachedOnboardingState } from '@/api/onboardingState';
import { offerStoredPhrase } from './storedPhrase';

/**
 * Before another key takes the place of the one on this phone: a sign-up that was left half-way may already have
 * been paid for, and nobody has seen its phrase. False when the other key must not take over.
 */
export const useKeepUnfinishedAccount = () => {
  const { getAddress } = useWallet();
  const { hasZun } = useCachedOnboardingState().result.state;
  return async (newAddress?: string) => {
    const address = getAddress();
    return !address || address === newAddress || !hasZun || offerStoredPhrase('previousAccount');
  };
};
