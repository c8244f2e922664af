import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { useStoredBoolean } from '@/storage/syncStorage';

/** Whether the wallet is unavailable in the user's region; a debug flag can force it. */
export const useWalletGeoRestricted = () => {
  const { geoRestricted } = useCachedOnboardingState().result.state;
  const [isForced = false] = useStoredBoolean('wallet-force-geo-restricted');
  return geoRestricted || isForced;
};
