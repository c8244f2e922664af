import { type FamilyTools, useOperation } from '@/api/cache/family';
import { defineWrite, endpoint } from '@/api/cache/write';
import { DEFAULT_TIMEOUT_UNSEEN } from '@/api/client/timeouts';

const buildUnseenFetcher =
  ({ apiClient }: Pick<FamilyTools, 'apiClient'>) =>
  async ({ timeout = DEFAULT_TIMEOUT_UNSEEN }: { timeout?: number } = {}) =>
    (await apiClient.getUnseen({ timeout })).data;

const bindFetch = (tools: FamilyTools) => () => buildUnseenFetcher(tools)();

/** The counters are stored in their provider, not in the cache. */
export const useFetchUnseen = () => useOperation(bindFetch);

export const useMarkAllNotificationsRead = defineWrite({ call: endpoint('markAllNotificationsRead') });
export const useMarkNotificationTabSeen = defineWrite({ call: endpoint('markAllTabNotificationsSeen') });
export const useMarkAllZintTransactionsRead = defineWrite({ call: endpoint('markAllZintTransactionsRead') });
