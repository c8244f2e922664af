import { type PropsWithChildren, useInsertionEffect, useState } from 'react';
import { GlobalCacheUsageProvider } from '@/api/cache/globalCacheUsage';
import { PurgedProvider } from '@/api/cache/purged';
import { createStateContext, throwsOutside } from '@/utilities/createStateContext';
import { type ApiClientOptions, defaultBaseUrl } from './AbstractVellomireApiClient';
import { VellomireApiClient } from './VellomireApiClient';

export type SignMessage = (message: string) => Promise<string>;

type VellomireApiClientState = {
  apiClient: VellomireApiClient;
  baseUrl: string;
  signMessage: SignMessage;
};

/** `getAuthToken` is omitted: the token's owner sets it, and option updates must not overwrite it. */
type ProviderProps = Omit<ApiClientOptions, 'getAuthToken'> & { signMessage: SignMessage };

const useApiClientState = ({
  signMessage,
  baseUrl = defaultBaseUrl,
  debug = false,
  ...others
}: ProviderProps): VellomireApiClientState => {
  const options = { ...others, baseUrl, debug };
  const [apiClient] = useState(() => new VellomireApiClient(options));
  // Runs before all other effects, so that requests started by children use the new options.
  useInsertionEffect(() => apiClient.updateOptions(options));
  return { apiClient, baseUrl, signMessage };
};

/** Used by callers outside the provider, such as the initial config fetch. */
const standaloneState: VellomireApiClientState = {
  apiClient: new VellomireApiClient({ timeoutRetryDecayFactor: 0.3 }),
  baseUrl: defaultBaseUrl,
  signMessage: throwsOutside('VellomireApiClientProvider'),
};

const [ApiClientStateProvider, useVellomireApiClient] = createStateContext(
  useApiClientState,
  standaloneState,
);

export { useVellomireApiClient };

export const VellomireApiClientProvider = ({ children, ...props }: PropsWithChildren<ProviderProps>) => (
  <GlobalCacheUsageProvider>
    <PurgedProvider>
      <ApiClientStateProvider {...props}>{children}</ApiClientStateProvider>
    </PurgedProvider>
  </GlobalCacheUsageProvider>
);
