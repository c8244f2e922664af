import type { InfiniteData, QueryKey } from '@tanstack/react-query';
import { editQueryData } from '@/api/cache/editQueryData';
import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { Result } from '@/api/operations/operation';
import type { DraftQuibstorm, Quibstorm } from '@/api/records/DraftQuibstorm';

const limit = 15;

type Draft = { draftId: string };
type InChannel = { channelKey?: string };

export const draftKeyExtractor = ({ draftId }: Draft) => draftId;

const draftQuibstorms = pagedFamily({
  key: () => ['draftQuibstorms'],
  fetch: async ({ apiClient }: FamilyTools, _: object, cursor) =>
    requireResult('getDraftQuibstorms', await apiClient.getDraftQuibstorms({ cursor, limit }), 'drafts'),
  itemsOf: page => page.result.drafts,
  idOf: (draft: DraftQuibstorm) => draft.draftId,
});

export const { useNonSuspenseWithRefreshOnMount: useDraftQuibstormsWithRefreshOnMount } = draftQuibstorms;

/** Drafts of a single quib, as opposed to a thread. */
const draftQuibs = pagedFamily({
  key: ({ channelKey }: InChannel) => compactQueryKey(['draftQuibs', channelKey]),
  fetch: async ({ apiClient }: FamilyTools, { channelKey }: InChannel, cursor) =>
    requireResult('getDraftQuibs', await apiClient.getDraftQuibs({ channelKey, cursor, limit }), 'drafts'),
  itemsOf: page => page.result.drafts,
  idOf: draftKeyExtractor,
});

const editPages = (
  { queryClient }: FamilyTools,
  key: QueryKey,
  edit: (drafts: Draft[], pageIndex: number) => Draft[],
) =>
  editQueryData<InfiniteData<Result<{ drafts: Draft[] }>>>(queryClient, key, data => ({
    ...data,
    pages: data.pages.map((page, index) => ({
      ...page,
      result: { drafts: edit(page.result.drafts, index) },
    })),
  }));

const prependDraft = (tools: FamilyTools, key: QueryKey, draft: Draft) =>
  editPages(tools, key, (drafts, pageIndex) => {
    const others = drafts.filter(({ draftId }) => draftId !== draft.draftId);
    return pageIndex === 0 ? [draft, ...others] : others;
  });

export const useStoreDraftQuibstorm = defineWrite({
  call: async ({ apiClient }, { quibstorm, scheduledAt }: { quibstorm: Quibstorm; scheduledAt?: Date }) => {
    const response = await apiClient.storeDraftQuibstorm({ quibstorm, scheduledAt: scheduledAt?.getTime() });
    return requireResult('storeDraftQuibstorm', response, 'draft');
  },
  onSuccess: (tools, _, { result }) => prependDraft(tools, draftQuibstorms.buildKey(), result.draft),
});

export const useDiscardDraftQuib = defineWrite({
  call: async ({ apiClient }, { draftId }: Draft & { quibChannelKey?: string }) =>
    (await apiClient.discardDraftQuib({ draftId })).data,
  onSuccess: (tools, { draftId, quibChannelKey }) => {
    const remove = (drafts: Draft[]) => drafts.filter(draft => draft.draftId !== draftId);
    editPages(tools, draftQuibs.buildKey({ channelKey: quibChannelKey }), remove);
    if (!quibChannelKey) editPages(tools, draftQuibstorms.buildKey(), remove);
  },
});
