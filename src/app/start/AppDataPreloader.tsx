import { useQueryClient } from '@tanstack/react-query';
import { type PropsWithChildren, useState } from 'react';
import { useConnectionStatus } from '@/account/ConnectionStatus';
import { usePrefetchSignedOutData } from '@/account/usePrefetchSignedOutData';
import { useProviderLoading } from '@/analytics/useProviderLoading';
import { buildClientConfigKey } from '@/api/app/clientConfig';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { useOnMount } from '@/utilities/hooks';
import { sleep } from '@/utilities/scheduling';

/**
 * Safe to time out: children suspend on the config themselves, and the store's products aren't needed yet.
 */
const preloadTimeout = 3000;

/** Renders its children once the signed-out startup data has loaded or failed. */
export const AppDataPreloader = ({ children }: PropsWithChildren) => {
  const queryClient = useQueryClient();
  const { checkConnection } = useConnectionStatus();
  const prefetchSignedOutData = usePrefetchSignedOutData();
  const [isReady, setIsReady] = useState(() => !!queryClient.getQueryData(buildClientConfigKey()));
  useProviderLoading('AppDataPreloader', isReady);

  const load = async () => {
    if ((await checkConnection()) !== 'OFFLINE') await prefetchSignedOutData();
  };
  useOnMount(() => {
    Promise.race([load(), sleep(preloadTimeout)]).then(() => setIsReady(true));
  });

  return isReady ? children : <FullScreenLoadingIndicator debugName="AppDataPreloader" />;
};
