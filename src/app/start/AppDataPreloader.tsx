import { useQueryClient } from '@tanstack/react-query';
import { type PropsWithChildren, useEffect, useEffectEvent, useState } from 'react';
import { useConnectionStatus } from '@/account/ConnectionStatus';
import { usePrefetchSignedOutData } from '@/account/usePrefetchSignedOutData';
import { buildClientConfigKey } from '@/api/clientConfig';
import { buildProductCatalogKey } from '@/api/productCatalog';
import { useProviderLoading } from '@/app/analytics/useProviderLoading';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';

/** Holds back what lies below it until the data of a signed-out start is loaded, or can't be. */
export const AppDataPreloader = ({ children }: PropsWithChildren) => {
  const queryClient = useQueryClient();
  const { checkConnection } = useConnectionStatus();
  const prefetchSignedOutData = usePrefetchSignedOutData();
  const [isReady, setIsReady] = useState(() =>
    [buildClientConfigKey(), buildProductCatalogKey()].every(key => queryClient.getQueryData(key)),
  );
  useProviderLoading('AppDataPreloader', isReady);

  const preload = useEffectEvent(async () => {
    if (isReady) return;
    if ((await checkConnection()) !== 'OFFLINE') await prefetchSignedOutData();
    setIsReady(true);
  });
  useEffect(() => {
    preload();
  }, []);

  return isReady ? children : <FullScreenLoadingIndicator debugName="AppDataPreloader" />;
};
