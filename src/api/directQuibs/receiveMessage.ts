import type { QueryClient } from '@tanstack/react-query';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { isPlainRecord } from '@/utilities/records';
import { invalidateConversation } from './conversations';
import { refreshBothInboxTops } from './inbox';
import { addNewMessage, applyMessageTTL, fetchMissingConversation } from './messageEdits';

const isMessage = (value: unknown): value is DirectQuibMessage =>
  isPlainRecord(value) &&
  [value.conversationId, value.messageId, value.type, value.message].every(
    field => typeof field === 'string',
  ) &&
  [value.senderZun, value.serverTimestamp].every(field => typeof field === 'number') &&
  Array.isArray(value.reactions) &&
  isPlainRecord(value.senderContext);

/** Handles a message from the stream. A malformed one only refreshes the inbox. */
export const receiveMessage = (queryClient: QueryClient, zun: number, message: unknown) => {
  refreshBothInboxTops(queryClient, zun);
  if (!isMessage(message)) return;
  addNewMessage(queryClient, message);
  if (message.type === 'text') fetchMissingConversation(queryClient, message);
  // The other types announce a change of the name, the members or the settings, which only the record has.
  else void invalidateConversation(queryClient, message.conversationId);
  const messageTTL = message.type === 'message_ttl_change' ? Number.parseInt(message.message, 10) : 0;
  if (messageTTL > 0) applyMessageTTL(queryClient, { conversationId: message.conversationId, messageTTL });
};
