import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { useWalletForceGeoRestricted } from './walletFlags';

/** Whether the wallet is unavailable in the user's region; a debug flag can force it. */
export const useWalletGeoRestricted = () => {
  const { geoRestricted } = useCachedOnboardingState().result.state;
  const [isForced = false] = useWalletForceGeoRestricted();
  return geoRestricted || isForced;
};
