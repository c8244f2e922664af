import { pagedFamily, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';
import type { ComposerActionRecord } from '@/api/records/ComposerAction';

export const composerActionId = ({ actionUrl, name }: ComposerActionRecord) => `${actionUrl}:${name}`;

export const { use: useComposerAction } = recordFamily({
  key: ({ actionUrl }: { actionUrl?: string }) => compactQueryKey(['composerAction', actionUrl]),
  fetch: async ({ apiClient }, { actionUrl }: { actionUrl: string }) =>
    requireResult('getComposerAction', await apiClient.getComposerAction({ actionUrl }), 'action'),
});

type List = { list: 'featured' | 'recent'; categoryFilter?: string };

const discoverComposerActionsFamily = pagedFamily({
  key: ({ list, categoryFilter }: Partial<List>) =>
    compactQueryKey(['discoverComposerActions', list, categoryFilter]),
  fetch: async ({ apiClient }, list: List, cursor) =>
    requireResult(
      'discoverComposerActions',
      await apiClient.discoverComposerActions({ ...list, cursor, limit: 15 }),
      'actions',
    ),
  itemsOf: page => page.result.actions,
  idOf: composerActionId,
});

export const { useNonSuspense: useDiscoverComposerActions, usePrefetch: usePrefetchDiscoverComposerActions } =
  discoverComposerActionsFamily;

type Search = { q: string; categoryFilter?: string };

export const { useNonSuspense: useSearchComposerActions } = pagedFamily({
  key: ({ q, categoryFilter }: Partial<Search>) =>
    compactQueryKey(['searchComposerActions', q, categoryFilter]),
  fetch: async ({ apiClient }, search: Search, cursor) =>
    requireResult(
      'searchComposerActions',
      await apiClient.searchComposerActions({ ...search, cursor, limit: 25 }),
      'actions',
    ),
  itemsOf: page => page.result.actions,
  idOf: composerActionId,
  options: { gcTime: 60_000 },
});

const recentList = () => [discoverComposerActionsFamily.buildKey({ list: 'recent' })];

export const usePostComposerAction = defineWrite({
  call: async ({ apiClient }, input: InputOf<'postComposerAction'>) =>
    requireResult('postComposerAction', await apiClient.postComposerAction(input), 'response').result,
  invalidates: recentList,
});

export const usePostMiniAppTransaction = defineWrite({
  call: async ({ apiClient }, input: InputOf<'postMiniAppTransaction'>) =>
    requireResult('postMiniAppTransaction', await apiClient.postMiniAppTransaction(input), 'transaction')
      .result,
});
