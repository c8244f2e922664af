import { useWallet } from '@/account/Wallet';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { offerStoredPhrase } from './storedPhrase';
import { usePaidRegistration } from './usePaidRegistration';

/**
 * Call before replacing this device's key: an unfinished sign-up may already be registered or paid for, and
 * the user has never seen its phrase. Returns false if the key must not be replaced.
 */
export const useKeepUnfinishedAccount = () => {
  const { finishSignOut, getAddress } = useWallet();
  const { hasZun } = useCachedOnboardingState().result.state;
  const [paidBy] = usePaidRegistration();
  return async (newAddress?: string) => {
    await finishSignOut();
    const address = getAddress();
    const isWorthKeeping = !!address && address !== newAddress && (hasZun || paidBy === address);
    return !isWorthKeeping || offerStoredPhrase('previousAccount');
  };
};
