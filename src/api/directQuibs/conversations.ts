/*
 * Fetches conversations and keeps their cached copies in step. A conversation can be cached as a
 * record under its id, as a global copy and inside inbox lists, and each place has its own editor
 * here. `editConversation` and `updateConversation` run all three editors, so other code should
 * change a cached conversation through them. `useWithInboxChanges` goes the other way and lays the
 * newer fields of the inbox's copy over a record.
 */
import { notifyManager, type QueryClient, replaceEqualDeep, useQuery } from '@tanstack/react-query';
import { editEveryQueryData, editQueryData } from '@/api/cache/editQueryData';
import { recordFamily, useFamilyTools } from '@/api/cache/family';
import { globalConversations } from '@/api/cache/globalCaches';
import { invalidate } from '@/api/cache/invalidate';
import { compactQueryKey } from '@/api/cache/queryKey';
import { useQueryWithRefreshOnMount } from '@/api/cache/refresh';
import { restoreFields } from '@/api/cache/restoreFields';
import { requireResult } from '@/api/client/requireResult';
import { DEFAULT_TIMEOUT_DIRECT_QUIB_CONVERSATION } from '@/api/client/timeouts';
import type { Result } from '@/api/operations/operation';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { applyUpdates, type ConversationUpdates } from './conversationUpdates';
import { buildDirectQuibInboxByAccountKey } from './inbox';
import { type InboxPages, updateInInbox } from './inboxPages';
import { retryUnlessBadRequest } from './retryUnlessBadRequest';

export type OfConversation = { conversationId: string };
export type ConversationResponse = Result<{ conversation: DirectQuibConversation }>;

const conversations = recordFamily<ConversationResponse, OfConversation>({
  key: ({ conversationId }) => compactQueryKey(['directQuibConversation', conversationId]),
  fetch: async ({ apiClient, merge }, { conversationId }) => {
    const response = await apiClient.getDirectQuibConversation(
      { conversationId },
      { timeout: DEFAULT_TIMEOUT_DIRECT_QUIB_CONVERSATION },
    );
    const data = requireResult('getDirectQuibConversation', response, 'conversation');
    // Passes the fetched conversation on to the shared merge as well, because the query itself
    // fills only the record.
    merge.conversations([data.result.conversation]);
    return data;
  },
  options: { retry: retryUnlessBadRequest },
});

export const {
  buildKey: buildDirectQuibConversationKey,
  useFetch: useFetchDirectQuibConversation,
  usePrefetch: usePrefetchDirectQuibConversation,
} = conversations;

const selectConversation = (data: ConversationResponse) => data.result.conversation;

/**
 * The cache holds the whole response, and `select` narrows it for the reader. Code that edits this
 * entry has to keep the shape of the response.
 */
const useConversationOptions = (conversationId: string) => ({
  queryKey: conversations.buildKey({ conversationId }),
  queryFn: conversations.buildFetcher(useFamilyTools(), { conversationId }),
  select: selectConversation,
});

/**
 * Without a conversation id the query stays disabled whatever `enabled` says, so the hook can be
 * called before the id is known.
 */
export const useDirectQuibConversation = ({
  conversationId = '',
  enabled = true,
}: {
  conversationId?: string;
  enabled?: boolean;
}) => useQuery({ ...useConversationOptions(conversationId), enabled: enabled && !!conversationId });

/**
 * Looks only at the record, without fetching or subscribing. The result is undefined if the record
 * isn't cached, even if an inbox list holds the conversation.
 */
export const getConversation = (queryClient: QueryClient, { conversationId }: OfConversation) =>
  queryClient.getQueryData<ConversationResponse>(conversations.buildKey({ conversationId }))?.result
    .conversation;

export const invalidateConversation = (queryClient: QueryClient, conversationId: string) =>
  invalidate(queryClient, conversations.buildKey({ conversationId }));

export const useInvalidateDirectQuibConversation = ({ conversationId }: OfConversation) => {
  'use memo';
  const invalidateFamily = conversations.useInvalidate();
  return () => invalidateFamily({ conversationId });
};

export const useRefreshDirectQuibConversationOnMount = ({ conversationId }: OfConversation) =>
  useQueryWithRefreshOnMount({
    initialValue: undefined,
    invalidate: useInvalidateDirectQuibConversation({ conversationId }),
    queryKey: conversations.buildKey({ conversationId }),
  });

type Edit = (conversation: DirectQuibConversation) => DirectQuibConversation;
/**
 * An edit can run several times, once for each copy found, so it has to build its result from its
 * argument and not change that argument.
 */
type Editor = (queryClient: QueryClient, conversationId: string, edit: Edit) => void;

/**
 * If the edit returns the conversation it was given, the cached response is returned as it is, so
 * an edit without effect creates no new objects.
 */
const editRecord: Editor = (queryClient, conversationId, edit) =>
  editQueryData<ConversationResponse>(queryClient, conversations.buildKey({ conversationId }), data => {
    const conversation = edit(data.result.conversation);
    return conversation === data.result.conversation
      ? data
      : { ...data, result: { ...data.result, conversation } };
  });

const editGlobalCopy: Editor = (queryClient, conversationId, edit) =>
  editQueryData(queryClient, globalConversations.buildKey({ conversationId }), edit);

/**
 * The key is built without an account or a category, so the edit isn't limited to one inbox list.
 */
const editListCopies: Editor = (queryClient, conversationId, edit) =>
  editEveryQueryData<InboxPages>(queryClient, buildDirectQuibInboxByAccountKey(), pages =>
    updateInInbox(pages, conversationId, edit),
  );

const editors = [editRecord, editGlobalCopy, editListCopies];

/** Edits every cached copy of a conversation: its record, the one that inbox rows render, and those in lists. */
export const editConversation: Editor = (queryClient, conversationId, edit) =>
  notifyManager.batch(() => {
    for (const editCopy of editors) editCopy(queryClient, conversationId, edit);
  });

/** Merges updates into every cached copy. The returned undo gives each copy its own values back. */
export const updateConversation = (queryClient: QueryClient, updates: ConversationUpdates) => {
  const { conversationId } = updates;
  // Each editor gets its own `previous`, because the copies can differ. If the record has 0 unread
  // messages and the inbox copy 2, a single shared value would give one of them the wrong count on
  // undo.
  const undos = editors.map(editCopy => {
    let previous: DirectQuibConversation | undefined;
    editCopy(queryClient, conversationId, cached => {
      // Keeps the first value seen. The edit may run again on a copy that is already updated, and
      // that value would make the undo restore the update itself. Copies in several lists share
      // the first one found.
      previous ??= cached;
      return applyUpdates(cached, updates);
    });
    // If this editor found no copy to update, `previous` is undefined, and a copy cached since
    // then is left alone.
    return () =>
      editCopy(queryClient, conversationId, cached =>
        previous ? restoreFields(cached, updates, previous) : cached,
      );
  });
  return () => {
    for (const undo of undos) undo();
  };
};

export const useGloballyCachedDirectQuibInboxConversation = <
  Fallback extends DirectQuibConversation | undefined,
>({
  fallback,
}: {
  fallback: Fallback;
}) => globalConversations.useRead(fallback);

/** The stream refreshes the inbox's copy, not the record, when somebody else reads, reacts, pins or promotes. */
export const useWithInboxChanges = (record: DirectQuibConversation | undefined) => {
  const listed = useGloballyCachedDirectQuibInboxConversation({ fallback: record });
  if (!record || !listed) return record;
  // The later read time wins, so 5 in the record and 8 in the inbox give 8. Pins, admins and
  // access fall back to the record where the inbox's copy lacks them. The unread reaction has no
  // such fallback: if the inbox's copy has none, it is cleared. `replaceEqualDeep` returns the
  // record itself when nothing differs.
  return replaceEqualDeep(record, {
    ...record,
    lastReadTime: Math.max(record.lastReadTime ?? 0, listed.lastReadTime ?? 0),
    pinnedMessages: listed.pinnedMessages ?? record.pinnedMessages,
    hasPinnedMessages: listed.hasPinnedMessages ?? record.hasPinnedMessages,
    adminZuns: listed.adminZuns ?? record.adminZuns,
    viewerContext: record.viewerContext && {
      ...record.viewerContext,
      access: listed.viewerContext?.access ?? record.viewerContext.access,
      unreadReactionMessage: listed.viewerContext?.unreadReactionMessage,
    },
  });
};
