import type { QueryClient } from '@tanstack/react-query';
import { type FamilyTools, useOperation } from '@/api/cache/family';
import { cacheHook } from '@/api/cache/useBound';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { UserRecord } from '@/api/records/UserRecord';
import {
  buildDirectQuibConversationKey,
  type ConversationResponse,
  getConversation,
  updateConversation,
} from './conversations';
import { directQuibConversationMessageTTLDays } from './directQuibConstants';
import { addConversationToInbox, removeConversationFromInbox } from './inbox';

type NewConversation = { conversationId: string; currentUser: UserRecord; counterParties: UserRecord[] };

/** The record of a one-to-one conversation that the backend doesn't have yet. */
export const buildNewConversation = ({
  conversationId,
  currentUser,
  counterParties,
}: NewConversation): DirectQuibConversation => ({
  conversationId,
  isGroup: false,
  participants: [...counterParties, currentUser],
  adminZuns: [],
  removedZuns: [],
  activeParticipantsCount: 0,
  createdAt: Date.now(),
  lastReadTime: 0,
  selfLastReadTime: 0,
  unreadCount: 0,
  hasMention: false,
  muted: false,
  pinnedMessages: [],
  hasPinnedMessages: false,
  messageTTLDays: directQuibConversationMessageTTLDays,
  isCollectionTokenGated: false,
  viewerContext: {
    access: 'admin',
    category: 'default',
    archived: false,
    muted: false,
    pinned: false,
    manuallyMarkedUnread: false,
    unreadCount: 0,
    unreadMentionsCount: 0,
    lastReadAt: 0,
    counterParty: counterParties[0],
  },
});

const storeConversation = (
  queryClient: QueryClient,
  { conversation }: { conversation: DirectQuibConversation },
) =>
  void queryClient.setQueryData<ConversationResponse>(buildDirectQuibConversationKey(conversation), {
    result: { conversation },
  });

export const useOptimisticallyAddNewDirectQuibConversation = cacheHook(storeConversation);

const listOnTop = (queryClient: QueryClient, zun: number, conversation: DirectQuibConversation) => {
  const inbox = { zun, category: conversation.viewerContext?.category };
  removeConversationFromInbox(queryClient, { ...inbox, conversationId: conversation.conversationId });
  addConversationToInbox(queryClient, { ...inbox, conversation });
};

const adoptServerRecord = async (
  { apiClient, queryClient }: FamilyTools,
  zun: number,
  conversationId: string,
) => {
  const { conversation } = (await apiClient.getDirectQuibConversation({ conversationId })).data.result;
  updateConversation(queryClient, {
    ...conversation,
    viewerContext: { category: conversation.viewerContext?.category },
  });
  removeConversationFromInbox(queryClient, { zun, category: 'default', conversationId });
  listOnTop(queryClient, zun, conversation);
};

const bindAddToInbox = (tools: FamilyTools) => (input: NewConversation) => {
  const { queryClient } = tools;
  const { zun } = input.currentUser;
  const cached = getConversation(queryClient, input);
  const conversation = cached ?? buildNewConversation(input);
  listOnTop(queryClient, zun, conversation);
  if (cached) return;
  storeConversation(queryClient, { conversation });
  // Fails for two people who have never written; the local record then stays.
  adoptServerRecord(tools, zun, input.conversationId).catch(() => {});
};

export const useOptimisticallyAddNewDirectQuibConversationToInbox = () => useOperation(bindAddToInbox);
