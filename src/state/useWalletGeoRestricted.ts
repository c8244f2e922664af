import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { useStoredBoolean } from '@/storage/syncStorage';

/** Whether the wallet is unavailable where the user lives; a debugging switch says so too. */
export const useWalletGeoRestricted = () => {
  const { geoRestricted } = useCachedOnboardingState().result.state;
  const [isForced = false] = useStoredBoolean('wallet-force-geo-restricted');
  return geoRestricted || isForced;
};
