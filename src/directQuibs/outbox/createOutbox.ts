import type { FamilyTools } from '@/api/cache/family';
import { isHandledFetchError, isRefusal } from '@/api/client/apiErrors';
import { addNewMessage, type OfMessage } from '@/api/directQuibs/messageEdits';
import { attemptSend, withdrawMessage } from '@/api/directQuibs/send';
import { waitForPaint } from '@/utilities/scheduling';
import { Outbox } from './Outbox';

/**
 * Asks for the page around the message, since it may no longer be among the newest. Only the backend's own refusal
 * means that it isn't there: told of a failure that was none, the sender would write the message again.
 */
const isDelivered = async (
  { apiClient, queryClient }: FamilyTools,
  { conversationId, messageId }: OfMessage,
) => {
  try {
    const { data } = await apiClient.getDirectQuibConversationMessages({
      conversationId,
      messageId,
      limit: 15,
    });
    const held = data.result.messages.find(message => message.messageId === messageId);
    if (held) addNewMessage(queryClient, held);
    return !!held;
  } catch (error) {
    if (isRefusal(error) && isHandledFetchError(error)) return false;
    throw error;
  }
};

export const createOutbox = (zun: number, tools: FamilyTools) =>
  new Outbox(zun, {
    isSignedIn: sender => tools.apiClient.options.meta?.zun === sender,
    // The queued copy is painted first: a send edits the conversation and every inbox.
    send: attempt => waitForPaint().then(() => attemptSend(tools, attempt)),
    isDelivered: data => isDelivered(tools, data),
    withdraw: data => withdrawMessage(tools.queryClient, data),
  });
