import { defineWrite, endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import { keysOfFrame } from './favorites';

/** Has the backend judge a manifest's JSON text, or report what it knows of a domain's. */
export const useGetDomainManifestState = defineWrite({
  call: async ({ apiClient }, input: { domain?: string; manifest?: string }) =>
    requireResult('getDomainManifestState', await apiClient.getDomainManifestState(input), 'state').result
      .state,
});

/** Has the backend read a domain's manifest again. */
export const useRefreshDomainManifestState = defineWrite({
  call: async ({ apiClient }, input: { domain: string }) =>
    requireResult('refreshDomainManifestState', await apiClient.refreshDomainManifestState(input), 'state')
      .result.state,
  invalidates: keysOfFrame,
});

export const useValidateFrameEmbedV2 = defineWrite({ call: endpoint('validateFrameEmbedV2') });
