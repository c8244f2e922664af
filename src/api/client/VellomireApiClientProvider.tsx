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

/** The token source is left out: whoever holds the token installs it, and renewed options must not drop it. */
type ProviderProps = Omit<ApiClientOptions, 'getAuthToken'> & { signMessage: SignMessage };

const useApiClientState = ({
  signMessage,
  baseUrl = defaultBaseUrl,
  debug = false,
  ...others
}: ProviderProps): VellomireApiClientState => {
  const options = { ...others, baseUrl, debug };
  const [apiClient] = useState(() => new VellomireApiClient(options));
  // Before any other effect, so that requests which those below start already go out with the new options.
  useInsertionEffect(() => apiClient.updateOptions(options));
  return { apiClient, baseUrl, signMessage };
};

/** Serves what stands above the provider, such as the first look at the backend's configuration. */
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
