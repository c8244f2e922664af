/*
 * Reads and writes the messages of a sync channel. Both fetch hooks share one fetcher, which signs
 * in with the caller's key and signature, stores the response in the query cache by channel and
 * returns its data. One hook hands that data on, the other picks the last message from it. The
 * writes declare no invalidation, so a new fetch is needed to see their effect in the cache.
 */
import type { QueryClient } from '@tanstack/react-query';
import { type FamilyTools, useOperation } from '@/api/cache/family';
import { registerQueryDefaults } from '@/api/cache/queryDefaults';
import { defineWrite, endpoint } from '@/api/cache/write';
import type { VellomireApiClient } from '@/api/client/VellomireApiClient';
import type { ResponseOf } from '@/api/operations/operations';
import type { SyncChannelCaller, SyncChannelMessage } from '@/api/records/SyncChannelMessage';
import { base64ToBase64Url } from '@/utilities/base64Url';

type WithClient = { apiClient: VellomireApiClient };

const buildSyncChannelKey = ({ channelId }: { channelId: string }) => ['syncChannel', channelId];

// A channel carries the encrypted recovery phrase.
registerQueryDefaults(['syncChannel'], { persist: 'never' });

/**
 * Plain base64 can contain `+`, `/` and `=`, which have meanings of their own in a URL. In
 * base64url, `+/` becomes `-_`.
 */
const forQuery = ({ channelId, base64PublicKey, base64Signature }: SyncChannelCaller) => ({
  channelId,
  base64PublicKey: base64ToBase64Url(base64PublicKey),
  base64Signature: base64ToBase64Url(base64Signature),
});

const buildSyncChannelsFetcher =
  ({ apiClient }: WithClient) =>
  async ({ queryClient, ...caller }: SyncChannelCaller & { queryClient?: QueryClient }) => {
    const response = await apiClient.getSyncChannel(forQuery(caller));
    // Stores the whole response, although the function returns only its `data`. The key holds the
    // channel id alone, so fetches by different callers of one channel share an entry.
    queryClient?.setQueryData(buildSyncChannelKey(caller), response);
    return response.data;
  };

const getLatestMessage = ({
  channelId,
  response,
}: {
  channelId: string;
  response: ResponseOf<'getSyncChannel'>;
}): SyncChannelMessage | undefined => {
  // Takes the list to be ordered from oldest to newest. For an empty list `at(-1)` is undefined,
  // which is returned as it is.
  const latest = response.result.messages.at(-1);
  return latest && { ...latest, channelId };
};

const fetchLatestSyncChannelMessage = async ({
  apiClient,
  ...caller
}: WithClient & SyncChannelCaller & { queryClient?: QueryClient }) =>
  getLatestMessage({
    channelId: caller.channelId,
    response: await buildSyncChannelsFetcher({ apiClient })(caller),
  });

const bindFetch =
  ({ apiClient, queryClient }: FamilyTools) =>
  (caller: SyncChannelCaller) =>
    buildSyncChannelsFetcher({ apiClient })({ ...caller, queryClient });

const bindFetchLatest =
  ({ apiClient, queryClient }: FamilyTools) =>
  (caller: SyncChannelCaller) =>
    fetchLatestSyncChannelMessage({ ...caller, apiClient, queryClient });

export const useFetchSyncChannel = () => useOperation(bindFetch);
export const useFetchLatestSyncChannelMessage = () => useOperation(bindFetchLatest);

export const useUpdateSyncChannel = defineWrite({
  call: async ({ apiClient }, message: SyncChannelMessage) => {
    await apiClient.updateSyncChannel(message);
  },
});

export const useMarkSyncChannelMessageRead = defineWrite({ call: endpoint('markSyncChannelMessageRead') });
