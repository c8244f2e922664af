/*
 * Defines the queries for a single channel and for its details, and ties them to the global
 * channel cache that lists and writes also use. The channel fetcher merges its response into the
 * global entry and returns what that entry then holds, so pending edits survive a load. Readers of
 * the global cache use the same fetcher and choose their query key by whether the entry is
 * complete.
 */
import { useQuery } from '@tanstack/react-query';
import { recordFamily, useFamilyTools } from '@/api/cache/family';
import { globalChannels } from '@/api/cache/globalCaches';
import { compactQueryKey } from '@/api/cache/queryKey';
import { useRetainedData } from '@/api/cache/useCachedData';
import { requireResult } from '@/api/client/requireResult';
import type { ChannelDetails } from '@/api/records/ChannelDetails';
import type { ChannelRecord } from '@/api/records/ChannelRecord';

export const buildGloballyCachedChannelKey = globalChannels.buildKey;

export const useGloballyCachedChannel = <Fallback extends ChannelRecord | undefined>({
  fallback,
}: {
  fallback: Fallback;
}) => globalChannels.useRead(fallback);

type ByKey = { key: string };

const channelFamily = recordFamily<ChannelRecord, ByKey>({
  key: ({ key }) => compactQueryKey(['channel', key]),
  fetch: async ({ apiClient, queryClient }, { key }) => {
    // A response without `channel` fails here, before the merge, so neither cache receives an
    // empty record.
    const { channel } = requireResult('getChannel', await apiClient.getChannel({ key }), 'channel').result;
    // A whole record, so these are gone if it lacks them.
    globalChannels.merge(queryClient, {
      headerAction: undefined,
      headerActionMetadata: undefined,
      inviteCode: undefined,
      ...channel,
    });
    // With the edits that the response doesn't know of yet, such as a join on its way.
    return globalChannels.read(queryClient, { key }) ?? channel;
  },
});

export const { buildKey: buildChannelKey, use: useChannel } = channelFamily;

/** Who runs a channel. */
export const {
  buildKey: buildChannelDetailsKey,
  use: useChannelDetails,
  useNonSuspense: useNonSuspenseChannelDetails,
} = recordFamily<ChannelDetails, ByKey>({
  key: ({ key }) => compactQueryKey(['channelDetails', key]),
  fetch: async ({ apiClient, merge }, { key }) => {
    const { details } = (await apiClient.getChannelDetails({ key })).data.result;
    // Either person may be absent, and only the users that exist are merged into the shared user
    // cache.
    merge.users([details.lead, details.moderator].filter(user => user !== undefined));
    return details;
  },
});

type Freshness = { reduceStaleness?: boolean };

/**
 * A missing key becomes an empty string because hooks must run on every render. The caller
 * disables the query in that case, so nothing is fetched for it.
 */
const useGlobalChannelOptions = ({ key = '', reduceStaleness }: Partial<ByKey> & Freshness) => {
  const globalKey = buildGloballyCachedChannelKey({ key });
  const entry = useRetainedData<ChannelRecord | null>(globalKey);
  // Editing an unfetched channel leaves a partial entry. The channel's own query loads the rest into it.
  const isPartial = !!entry && !entry.name;
  // An entry such as `{ key: 'ferns', viewerContext }` has no name, so the query runs under the
  // channel's own key with a stale time of 0 and loads at once. With a name, it runs under the
  // global key and counts as fresh for an hour, or for 10 seconds with `reduceStaleness`.
  return {
    queryKey: isPartial ? buildChannelKey({ key }) : globalKey,
    queryFn: channelFamily.buildFetcher(useFamilyTools(), { key }),
    staleTime: isPartial ? 0 : reduceStaleness ? 10_000 : 3_600_000,
  };
};

export const useNonSuspenseChannelFromGlobalCache = (channel: Partial<ByKey> & Freshness) =>
  useQuery<ChannelRecord>({ ...useGlobalChannelOptions(channel), enabled: !!channel.key });
