/*
 * Covers what an owner does with channels: checking a new key, paying for a channel, reading its
 * settings and updating it. Validation and creation share a purchase name for each key, which is
 * how an attempt without a response is recognized later. Creation shows the owner role at once
 * through `selfRoleSteps`, and if the call fails it asks the server whether the channel is now
 * owned before giving up. Updates are not optimistic; they invalidate the queries that show the
 * channel.
 */
import { buildUserAppContextFetcher } from '@/api/app/userAppContext';
import { type FamilyTools, recordFamily, useOperation } from '@/api/cache/family';
import { invalidate } from '@/api/cache/invalidate';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import { buildFeedSummariesKey } from '@/api/feed/feedSummaries';
import type { InputOf } from '@/api/operations/operations';
import type { ChannelCreationInfo, ChannelSettings } from '@/api/records/ChannelDetails';
import { isUnsettled, settlePurchase, withIdempotencyKey } from '@/api/zints/withIdempotencyKey';
import { buildHighlightedChannelsKey } from './channelLists';
import { buildChannelDetailsKey, buildChannelKey, buildGloballyCachedChannelKey } from './channels';
import { selfRoleSteps } from './selfRole';

const channelSettings = recordFamily<ChannelSettings, { key: string }>({
  key: ({ key }) => compactQueryKey(['channelSettings', key]),
  fetch: async ({ apiClient }, { key }) => (await apiClient.getChannelSettings({ key })).data.result.settings,
  options: { staleTime: 2000 },
});

export const { use: useChannelCreationInfo } = recordFamily<ChannelCreationInfo>({
  key: () => ['channelCreationInfo'],
  fetch: async ({ apiClient }) =>
    requireResult(
      'getChannelCreationInfo',
      await apiClient.getChannelCreationInfo(),
      'channelCreationPossible',
    ).result,
  options: { staleTime: 0 },
});

type ProposedKey = { channelKey: string };

const validateNewChannelKeyFamily = recordFamily({
  key: ({ channelKey }: Partial<ProposedKey>) => compactQueryKey(['validateNewChannelKey', channelKey]),
  fetch: async ({ apiClient }, { channelKey }: ProposedKey) =>
    (await apiClient.validateNewChannelKey({ channelKey })).data.result,
});

/**
 * Sending, checking and settling must all use this same name. With a different one, an attempt
 * that is still open would not be found and its key would be reported as taken.
 */
const purchaseOf = (key: string) => `create-channel:${key}`;

const bindValidateKey = (tools: FamilyTools) => async (proposed: ProposedKey) => {
  // Calls the fetcher directly instead of going through a query, so each validation sends its own
  // request.
  const { valid, available } = await validateNewChannelKeyFamily.buildFetcher(tools, proposed)();
  // The viewer may have taken the key in an attempt without a response. Repeating it doesn't cost anything.
  return { valid, available: available || isUnsettled(purchaseOf(proposed.channelKey)) };
};

/** Never cached: a free key can be taken at any moment. */
export const useValidateNewChannelKey = () => useOperation(bindValidateKey);

/**
 * Fetches the context anew, because the cached one already contains the optimistic owner role and
 * would always say yes. A failed lookup counts as not owning, so the caller throws its original
 * error.
 */
const ownsChannel = async (tools: FamilyTools, key: string) => {
  const context = await buildUserAppContextFetcher(tools, {})().catch(() => undefined);
  return !!context?.adminForChannelKeys?.includes(key);
};

type Creation = {
  key: string;
  zintsCost: number;
  /** Whether the viewer owned a channel with this key already. */
  wasOwned: boolean;
};

export const useCreateChannel = defineWrite({
  optimistic: (tools, { key }: Creation) =>
    selfRoleSteps.optimistic(tools, { channelKey: key, role: 'owner' }),
  // Returning normally counts as success, even after a failed request. With `wasOwned` true,
  // finding the channel among the owned ones proves nothing about this attempt, so the error is
  // thrown without asking. With `wasOwned` false, a 400 followed by a context that lists the key
  // ends as a success.
  call: async (tools, { key, zintsCost, wasOwned }) => {
    try {
      await withIdempotencyKey(purchaseOf(key), idempotencyKey =>
        tools.apiClient.createChannel({ key, zintsCost, idempotencyKey }),
      );
    } catch (error) {
      // The channel may have been created and paid for, and only the response lost.
      if (wasOwned || !(await ownsChannel(tools, key))) throw error;
      // Ownership answers what the lost response left open. The purchase is closed here because
      // the request itself ended in an error.
      settlePurchase(purchaseOf(key));
    }
  },
  onSuccess: selfRoleSteps.onSuccess,
  invalidates: ({ key }) => selfRoleSteps.invalidates({ channelKey: key }),
});

export type ChannelUpdate = InputOf<'updateChannel'>;

export const useUpdateChannel = defineWrite({
  call: async ({ apiClient }, update: ChannelUpdate) => (await apiClient.updateChannel(update)).data.result,
  onSuccess: ({ queryClient }, { key }) => {
    // The second invalidation waits for the first, as the fetcher of the channel query ends by
    // reading the global entry. The write does not wait for either.
    void invalidate(queryClient, buildGloballyCachedChannelKey({ key })).then(() =>
      invalidate(queryClient, buildChannelKey({ key })),
    );
  },
  invalidates: ({ key }) => [
    buildChannelDetailsKey({ key }),
    channelSettings.buildKey({ key }),
    buildFeedSummariesKey(),
    buildHighlightedChannelsKey(),
  ],
});
