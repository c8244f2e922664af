import type { DirectQuibConversation, DirectQuibInboxCategory } from '@/api/records/DirectQuibConversation';
import type {
  DirectQuibMessage,
  DirectQuibMessageMetadata,
  DirectQuibMessageType,
  DirectQuibUserContext,
} from '@/api/records/DirectQuibMessage';
import { generateMessageId } from '@/utilities/generateMessageId';

/** A message to send. The outbox stores it as JSON. */
export type SendDirectQuibData = {
  conversationId: string;
  /** Absent if the sender doesn't know it, or the conversation is new. */
  conversationCategory?: DirectQuibInboxCategory;
  /** The sender. */
  zun: number;
  recipientZuns: number[];
  type: DirectQuibMessageType;
  messageId: string;
  message: string;
  optimisticInReplyTo?: DirectQuibMessage;
  optimisticMetadata?: DirectQuibMessageMetadata;
  senderContext: DirectQuibUserContext;
  actionTakenUserContext?: DirectQuibUserContext;
};

/** Everyone who still belongs to the conversation, except the sender. */
export const getRecipientZuns = (
  { participants, removedZuns = [] }: Pick<DirectQuibConversation, 'participants' | 'removedZuns'>,
  senderZun: number,
) => {
  const leftOut = new Set([senderZun, ...removedZuns]);
  return participants.map(({ zun }) => zun).filter(zun => !leftOut.has(zun));
};

export const getOptimisticMessageFromSendDirectQuibData = (
  data: Omit<SendDirectQuibData, 'recipientZuns'>,
): DirectQuibMessage => ({
  conversationId: data.conversationId,
  messageId: data.messageId,
  type: data.type,
  message: data.message,
  senderZun: data.zun,
  serverTimestamp: Date.now(),
  reactions: [],
  metadata: data.optimisticMetadata,
  inReplyTo: data.optimisticInReplyTo,
  hasMention: false,
  isPinned: false,
  isDeleted: false,
  viewerContext: { focused: false, isLastReadMessage: true, reactions: [], isOptimistic: true },
  senderContext: data.senderContext,
  actionTargetUserContext: data.actionTakenUserContext,
});

type SystemLine = Pick<
  SendDirectQuibData,
  'conversationId' | 'type' | 'message' | 'senderContext' | 'actionTakenUserContext'
>;

/** Stands in for the line that the backend will add. */
export const buildSystemLine = (line: SystemLine) =>
  getOptimisticMessageFromSendDirectQuibData({
    ...line,
    zun: line.senderContext.zun,
    messageId: generateMessageId(),
    optimisticMetadata: {},
  });
