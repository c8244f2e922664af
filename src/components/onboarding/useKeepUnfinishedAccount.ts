import { useWallet } from '@/account/Wallet';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { offerStoredPhrase } from './storedPhrase';
import { usePaidRegistration } from './usePaidRegistration';

/**
 * Before another key takes the place of the one on this phone: a sign-up that was left half-way may be registered or
 * paid for already, and nobody has seen its phrase. False when the other key must not take over.
 */
export const useKeepUnfinishedAccount = () => {
  const { getAddress } = useWallet();
  const { hasZun } = useCachedOnboardingState().result.state;
  const [paidBy] = usePaidRegistration();
  return async (newAddress?: string) => {
    const address = getAddress();
    const isWorthKeeping = !!address && address !== newAddress && (hasZun || paidBy === address);
    return !isWorthKeeping || offerStoredPhrase('previousAccount');
  };
};
