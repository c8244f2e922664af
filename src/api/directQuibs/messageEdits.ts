/*
 * Keeps the cached copies of a conversation's messages in step: the paged main list, the separate
 * page of recent messages and the `lastMessage` of the conversation record. Edits go through
 * `editMessages`, which applies one function to both lists, while adding and removing a message
 * also settle `lastMessage`. The rules for matching and placing messages come from `messagePages`;
 * the functions here decide which caches they are applied to and in what order.
 */
import { notifyManager, type QueryClient } from '@tanstack/react-query';
import { editQueryData } from '@/api/cache/editQueryData';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { filterSharing, mapSharing } from '@/utilities/records';
import {
  buildDirectQuibConversationKey,
  type ConversationResponse,
  editConversation,
  getConversation,
  invalidateConversation,
  type OfConversation,
} from './conversations';
import {
  addMessage,
  type ChooseCopy,
  editPage,
  editPages,
  findCopy,
  isOptimistic,
  type MessagePages,
  type Messages,
  type MessagesPage,
  messagesOf,
  preferAdded,
  preferConfirmed,
  putMessage,
  showsNewest,
} from './messagePages';
import {
  buildDirectQuibConversationMessagesKey,
  buildDirectQuibConversationRecentMessagesKey,
  invalidateHistoricalMessages,
} from './messages';

export type OfMessage = OfConversation & { messageId: string };

const millisecondsPerDay = 86_400_000;

const editMainList = (
  queryClient: QueryClient,
  conversationId: string,
  edit: (list: MessagePages) => MessagePages,
) => editQueryData(queryClient, buildDirectQuibConversationMessagesKey({ conversationId }), edit);

/**
 * The recent messages are a single page rather than a paged list, so they need `editPage`. It
 * returns the same page when the edit returns the same array.
 */
const editRecent = (
  queryClient: QueryClient,
  conversationId: string,
  edit: (messages: Messages) => Messages,
) =>
  editQueryData<MessagesPage>(
    queryClient,
    buildDirectQuibConversationRecentMessagesKey({ conversationId }),
    page => editPage(page, edit),
  );

/** Edits each page of the main list, and the recent messages, which can take its place. */
export const editMessages = (
  queryClient: QueryClient,
  conversationId: string,
  edit: (messages: Messages) => Messages,
) => {
  // The edit runs separately for each page and again for the recent messages, so it must not count
  // on seeing the whole conversation or on running once.
  editMainList(queryClient, conversationId, list => editPages(list, edit));
  editRecent(queryClient, conversationId, edit);
};

/** The recent messages, then those of the main list; a message can occur twice. */
export const getCachedMessages = (queryClient: QueryClient, conversationId: string) => [
  ...(queryClient.getQueryData<MessagesPage>(buildDirectQuibConversationRecentMessagesKey({ conversationId }))
    ?.result.messages ?? []),
  ...messagesOf(
    queryClient.getQueryData<MessagePages>(buildDirectQuibConversationMessagesKey({ conversationId })),
  ),
];

/**
 * A message that is in both lists is edited in each, so `edit` should depend only on the message
 * it is given.
 */
export const editMessage = (
  queryClient: QueryClient,
  { conversationId, messageId }: OfMessage,
  edit: (message: DirectQuibMessage) => DirectQuibMessage,
) =>
  editMessages(queryClient, conversationId, messages =>
    mapSharing(messages, message => (message.messageId === messageId ? edit(message) : message)),
  );

/**
 * Puts a message at the head of its conversation and makes it the last message. If a copy of it is cached, that
 * is replaced in place instead.
 */
export const addNewMessage = (
  queryClient: QueryClient,
  message: DirectQuibMessage,
  choose: ChooseCopy = isOptimistic(message) ? preferConfirmed : preferAdded,
) =>
  notifyManager.batch(() => {
    // The batch holds back notifications until all the caches are written, so readers aren't told
    // about a message that is in one of them and not yet in the others.
    const { conversationId } = message;
    // This has to be determined before the lists are edited; afterwards the message would be found
    // in them and never count as new.
    const isNew = !findCopy(getCachedMessages(queryClient, conversationId), message);

    const recentKey = buildDirectQuibConversationRecentMessagesKey({ conversationId });
    // Stale from the start, so that opening the conversation fetches the other messages.
    if (!queryClient.getQueryData(recentKey))
      queryClient.setQueryData<MessagesPage>(recentKey, { result: { messages: [] } }, { updatedAt: 0 });
    // A message built on the device goes to the head, while the backend's is placed by its time.
    // If a copy exists, `choose` decides which of the two stays.
    editRecent(queryClient, conversationId, messages => putMessage(messages, message, choose));
    // A main list that has jumped to an older stretch and holds no copy stays as it is, since the
    // message would appear next to ones it doesn't follow.
    editMainList(queryClient, conversationId, list => addMessage(list, message, choose));

    // A message that is already in the lists but isn't the last one leaves `lastMessage` alone. If
    // A and then B were sent, the backend's late copy of A replaces the local A in the lists, and
    // B stays the last message.
    editConversation(queryClient, conversationId, conversation => {
      const copy = conversation.lastMessage && findCopy([conversation.lastMessage], message);
      if (copy) return { ...conversation, lastMessage: choose(copy, message) };
      return isNew ? { ...conversation, lastMessage: message } : conversation;
    });
  });

/** A conversation's first message creates its record, which a reader may have asked for in vain. */
export const fetchMissingConversation = (queryClient: QueryClient, { conversationId }: OfConversation) => {
  // A record that is already cached is left alone, so this can be called for each arriving message
  // without refetching every time.
  if (!getConversation(queryClient, { conversationId }))
    void invalidateConversation(queryClient, conversationId);
};

/** Takes out a message that the backend doesn't hold. */
export const removeMessage = (queryClient: QueryClient, { conversationId, messageId }: OfMessage) => {
  editMessages(queryClient, conversationId, messages =>
    filterSharing(messages, message => message.messageId !== messageId),
  );
  // Read after the removal, so this is the newest message that remains: the first recent one, or
  // the first of the main list if there are no recent ones. It is undefined when nothing is left,
  // which clears `lastMessage`.
  const [lastMessage] = getCachedMessages(queryClient, conversationId);
  editConversation(queryClient, conversationId, conversation =>
    conversation.lastMessage?.messageId === messageId ? { ...conversation, lastMessage } : conversation,
  );
};

export const markNewestAsLastRead = (queryClient: QueryClient, conversationId: string) => {
  const list = queryClient.getQueryData<MessagePages>(
    buildDirectQuibConversationMessagesKey({ conversationId }),
  );
  // After a jump, the first message of the list is merely the newest of an older stretch, so
  // nothing is marked. The same goes for an empty first page.
  const newest = list && showsNewest(list) ? list.pages[0]?.result.messages[0] : undefined;
  if (!newest) return;
  // The defaults come before the message's own `viewerContext`, so they only fill in what it lacks
  // and existing reactions survive.
  editMessage(queryClient, newest, message =>
    message.viewerContext?.isLastReadMessage
      ? message
      : {
          ...message,
          viewerContext: { focused: false, reactions: [], ...message.viewerContext, isLastReadMessage: true },
        },
  );
};

type Lifetime = OfConversation & { /** In days. */ messageTTL: number };

const dropExpired = (queryClient: QueryClient, { conversationId, messageTTL }: Lifetime) => {
  // In milliseconds, like `serverTimestamp`. A lifetime of 7 days puts the cut-off 604,800,000 ms
  // before now, and a message from exactly that moment is dropped too.
  const cutOff = Date.now() - messageTTL * millisecondsPerDay;
  editMessages(queryClient, conversationId, messages =>
    filterSharing(messages, message => message.serverTimestamp > cutOff),
  );
  void invalidateHistoricalMessages(queryClient, { conversationId });
};

/** Drops expired messages. Without a lifetime, does so for every cached conversation with its own. */
export const applyMessageTTL = (queryClient: QueryClient, lifetime?: Lifetime) => {
  if (lifetime) return dropExpired(queryClient, lifetime);
  for (const [, data] of queryClient.getQueriesData<ConversationResponse>({
    queryKey: buildDirectQuibConversationKey(),
  })) {
    // A query can be in the cache before it has any data.
    if (!data) continue;
    const { conversationId, messageTTLDays: messageTTL = 0 } = data.result.conversation;
    // No lifetime, or 0, means that messages are kept. Passed on, a 0 would put the cut-off at the
    // present moment and empty the lists.
    if (messageTTL > 0) dropExpired(queryClient, { conversationId, messageTTL });
  }
};
