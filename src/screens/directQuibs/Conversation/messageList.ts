import type { Messages } from '@/api/directQuibs/messagePages';
import { uniqueBy } from '@/utilities/uniqueBy';

/**
 * The loaded messages and this conversation's queued ones, newest first. The backend's copy of a message wins. Times
 * can't order them, since the device's clock may differ from the backend's.
 */
export const mergeMessages = (loaded: Messages, pending: Messages, conversationId: string) => {
  const messages = uniqueBy(loaded, message => message.messageId);
  const queued = pending.filter(
    copy =>
      copy.conversationId === conversationId &&
      !messages.some(({ messageId }) => messageId === copy.messageId),
  );
  return queued.length ? [...queued, ...messages] : messages;
};

/** The id of the last message read, if at least two have come since and none of them is the viewer's. */
export const unreadMarker = (messages: Messages, viewerZun: number) => {
  const lastRead = messages.findIndex(message => message.viewerContext?.isLastReadMessage);
  if (lastRead < 2 || lastRead === messages.length - 1) return undefined;
  const hasAnswered = messages.slice(0, lastRead).some(message => message.senderZun === viewerZun);
  return hasAnswered ? undefined : messages[lastRead]?.messageId;
};

/** The ids of replied-to messages that aren't in the list. */
export const missingReplyTargets = (messages: Messages) => {
  const targets = new Set(messages.flatMap(({ inReplyTo }) => inReplyTo?.messageId ?? []));
  for (const { messageId } of messages) targets.delete(messageId);
  return [...targets];
};
