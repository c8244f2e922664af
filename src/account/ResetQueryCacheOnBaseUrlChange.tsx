import { useQueryClient } from '@tanstack/react-query';
import { type PropsWithChildren, useEffect, useRef } from 'react';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { isDev } from '@/settings';

/** A development build can be pointed at another backend while it runs. */
export const ResetQueryCacheOnBaseUrlChange = ({ children }: PropsWithChildren) => {
  const queryClient = useQueryClient();
  const { baseUrl } = useVellomireApiClient();
  const known = useRef(baseUrl);

  useEffect(() => {
    if (isDev && known.current !== baseUrl) queryClient.clear();
    known.current = baseUrl;
  }, [baseUrl, queryClient]);

  return children;
};
