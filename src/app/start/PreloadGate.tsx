/*
 * Holds back the signed-in screens until two separate prefetches, of user data and of signed-in
 * resources, have both completed.
 */
import type { PropsWithChildren } from 'react';
import { usePrefetchAuthedResourcesContext } from '@/account/PrefetchAuthedResources';
import { useProviderLoading } from '@/analytics/useProviderLoading';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { useUserDataPreloaderContext } from './UserDataPreloader';

/** Renders the signed-in app once the data for its first screens has loaded. */
export const PreloadGate = ({ children }: PropsWithChildren) => {
  // Both contexts must be provided above this gate. One finished prefetch isn't enough: true and
  // false keeps the loading indicator up.
  const hasUserData = useUserDataPreloaderContext().hasCompletedPrefetches;
  const hasResources = usePrefetchAuthedResourcesContext().hasCompletedPrefetches;
  const isOpen = hasUserData && hasResources;
  useProviderLoading('PreloadGate', isOpen);
  return isOpen ? children : <FullScreenLoadingIndicator debugName="PreloadGate" />;
};
