import type { QueryClient } from '@tanstack/react-query';
import { type FamilyTools, useOperation } from '@/api/cache/family';
import { globalConversations } from '@/api/cache/globalCaches';
import { defineWrite, endpoint } from '@/api/cache/write';
import {
  isHandledFetchError,
  isRefusal,
  isVellomireApiError,
  VellomireApiError,
} from '@/api/client/apiErrors';
import { requireResult } from '@/api/client/requireResult';
import type { DirectQuibMessage, DirectQuibMessageMetadata } from '@/api/records/DirectQuibMessage';
import { isPlainRecord } from '@/utilities/records';
import { moveLocally } from './categories';
import { getConversation, invalidateConversation, updateConversation } from './conversations';
import { readNow } from './conversationUpdates';
import { refreshBothInboxTops } from './inbox';
import { addNewMessage, fetchMissingConversation, type OfMessage, removeMessage } from './messageEdits';
import { preferConfirmed } from './messagePages';
import { getOptimisticMessageFromSendDirectQuibData, type SendDirectQuibData } from './optimisticMessage';

/** What earlier attempts at one message have done, so that a retry doesn't repeat it. */
export type SendProgress = { shown?: DirectQuibMessage; hasMovedToInbox?: boolean };

type Attempt = {
  data: SendDirectQuibData;
  progress: SendProgress;
  /** Checked after every wait: the account may have changed meanwhile. */
  isSenderSignedIn?: () => boolean;
};

const showMessage = (queryClient: QueryClient, data: SendDirectQuibData) => {
  const { zun, conversationId, conversationCategory } = data;
  const message = getOptimisticMessageFromSendDirectQuibData(data);
  addNewMessage(queryClient, message);
  updateConversation(queryClient, readNow(conversationId));

  // An earlier message may have moved the conversation since this one was written.
  const cached = globalConversations.read(queryClient, data) ?? getConversation(queryClient, data);
  const fromCategory = cached?.viewerContext?.category ?? conversationCategory;
  if (conversationCategory !== 'default' && fromCategory !== 'default')
    moveLocally(queryClient, { zun, conversationId, fromCategory, toCategory: 'default' });
  return message;
};

/** Resolves to whether the backend moved the conversation. It answers 404 for one that doesn't exist yet. */
const moveToInbox = async ({ apiClient }: FamilyTools, conversationId: string) => {
  try {
    await apiClient.postDirectQuibConversationCategorizationV3({ conversationId, category: 'default' });
    return true;
  } catch (error) {
    if (isHandledFetchError(error) && error.status !== 404) throw error;
    if (isVellomireApiError(error) && error.wasAborted) throw error;
    return false;
  }
};

/** Shows the message and accepts its conversation. Rejects if the message must not be sent. */
const prepare = async (tools: FamilyTools, { data, progress, isSenderSignedIn }: Attempt) => {
  progress.shown ??= showMessage(tools.queryClient, data);
  if (data.conversationCategory !== 'default')
    progress.hasMovedToInbox ||= await moveToInbox(tools, data.conversationId);
  if (isSenderSignedIn?.() === false) throw new Error('The sender of a direct quib has signed out');
  return progress.shown;
};

/** What a record tells only its viewer: who they follow, mute or block, and what they like or have bookmarked. */
const viewerFields = ['viewerContext', 'requibbers'];

const forOthers = (metadata: DirectQuibMessageMetadata): DirectQuibMessageMetadata =>
  JSON.parse(JSON.stringify(metadata, (name, value) => (viewerFields.includes(name) ? undefined : value)));

/**
 * Asks for the page around the message, since it may no longer be among the newest. Only the backend's own refusal
 * means that it isn't there: told of a failure that was none, the sender would write the message again.
 */
export const isDelivered = async (
  { apiClient, queryClient }: FamilyTools,
  { conversationId, messageId }: OfMessage,
) => {
  try {
    const response = await apiClient.getDirectQuibConversationMessages({
      conversationId,
      messageId,
      limit: 15,
    });
    const { messages } = requireResult('getDirectQuibConversationMessages', response, 'messages').result;
    const held = messages.find(message => message.messageId === messageId);
    if (held) addNewMessage(queryClient, held);
    return !!held;
  } catch (error) {
    if (isRefusal(error) && isHandledFetchError(error)) return false;
    throw error;
  }
};

const deliver = async (tools: FamilyTools, { data, isSenderSignedIn }: Attempt, shown: DirectQuibMessage) => {
  const { apiClient, queryClient } = tools;
  const { conversationId, recipientZuns, messageId, type, message } = data;
  const response = await apiClient.putDirectQuibV3({
    conversationId,
    recipientZuns,
    messageId,
    type,
    message,
    inReplyToId: data.optimisticInReplyTo?.messageId,
    clientProcessedMetadata: data.optimisticMetadata && forOthers(data.optimisticMetadata),
  });
  // The backend may answer without a result, but so may a proxy or a captive portal that never passed the message on.
  const result = response.data?.result;
  const hasArrived = isPlainRecord(result) ? result.success !== false : await isDelivered(tools, data);
  if (!hasArrived)
    throw new VellomireApiError({
      endpointName: 'putDirectQuibV3',
      status: response.status,
      reason: 'the response does not confirm the message',
    });
  if (isSenderSignedIn?.() !== false) {
    addNewMessage(
      queryClient,
      { ...shown, viewerContext: { ...shown.viewerContext, isOptimistic: false } },
      preferConfirmed,
    );
    fetchMissingConversation(queryClient, data);
  }
  return response.data;
};

/** One attempt of many: a failure rejects and leaves the message on screen. */
export const attemptSend = async (tools: FamilyTools, attempt: Attempt) =>
  deliver(tools, attempt, await prepare(tools, attempt));

/** Takes a message that won't be sent off the screen. */
export const withdrawMessage = (queryClient: QueryClient, data: SendDirectQuibData) => {
  removeMessage(queryClient, data);
  // The previous last message may not be cached.
  void invalidateConversation(queryClient, data.conversationId);
  refreshBothInboxTops(queryClient, data.zun);
};

type Send = Pick<Attempt, 'data'> & {
  onSuccess?: () => void;
  onError?: (error: unknown) => void;
};

const bindSend =
  (tools: FamilyTools) =>
  async ({ data, onSuccess, onError }: Send) => {
    const attempt = { data, progress: {} };
    const shown = await prepare(tools, attempt).catch(error => {
      withdrawMessage(tools.queryClient, data);
      throw error;
    });
    return deliver(tools, attempt, shown).then(
      response => {
        onSuccess?.();
        return { data: response, error: undefined };
      },
      (error: unknown) => {
        withdrawMessage(tools.queryClient, data);
        onError?.(error);
        return { data: undefined, error };
      },
    );
  };

/**
 * Sends a message once, without the outbox. A failed send resolves with its `error`; it rejects only if the
 * conversation couldn't be moved to the inbox.
 */
export const useSendDirectQuib = () => useOperation(bindSend);

/** Resolves the links of a text into embeds. */
export const useProcessDirectQuibMessageMetadata = defineWrite({
  call: endpoint('processDirectQuibMessageMetadata'),
});
