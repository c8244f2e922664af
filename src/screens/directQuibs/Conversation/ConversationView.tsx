import { useRef, useState } from 'react';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { monitoring } from '@/platform/monitoring';
import { useOnFocus } from '@/routing/useOnFocus';
import { ComposerSlot } from './ComposerSlot';
import type { MessagesListHandle, ReplyTarget } from './conversationRules';
import { KeyboardAvoider } from './KeyboardAvoider';
import { DirectQuibsConversationMessagesProvider } from './MessagesProvider';
import { PlaintextDirectQuibsConversation } from './PlaintextDirectQuibsConversation';

const useLoadMonitoring = ({
  conversationId,
  isGroup,
  participants,
  viewerContext,
}: DirectQuibConversation) => {
  const attributes = {
    info: '[Direct Quibs] Load conversation',
    conversation_id: conversationId,
    conversation_is_group: isGroup,
    conversation_participants_count: participants.length,
    conversation_unread_count: viewerContext?.unreadCount,
  };
  useOnFocus(
    () => monitoring.addAction('brimlark_custom_load_convo', attributes),
    JSON.stringify(attributes),
  );
};

type ConversationViewProps = {
  currentUserZun: number;
  conversation: DirectQuibConversation;
  intentText?: string;
  /** The backend may not have the conversation yet. */
  isOptimistic: boolean;
};

export const ConversationView = ({
  currentUserZun,
  conversation,
  intentText,
  isOptimistic,
}: ConversationViewProps) => {
  const [replyTo, setReplyTo] = useState<ReplyTarget>();
  const messagesListRef = useRef<MessagesListHandle>(null);
  useLoadMonitoring(conversation);

  return (
    <KeyboardAvoider>
      <DirectQuibsConversationMessagesProvider currentUserZun={currentUserZun} conversation={conversation}>
        <PlaintextDirectQuibsConversation
          currentUserZun={currentUserZun}
          conversation={conversation}
          isOptimistic={isOptimistic}
          setReplyTo={setReplyTo}
          messagesListRef={messagesListRef}
          onNewMessageLoad={() => messagesListRef.current?.scrollToEnd()}
        />
      </DirectQuibsConversationMessagesProvider>
      <ComposerSlot
        conversation={conversation}
        intentText={intentText}
        replyTo={replyTo?.directQuib}
        onDismissReplyTo={() => setReplyTo(undefined)}
        onBeforeSend={() => messagesListRef.current?.prepareForNewMessage()}
        onAfterSend={() => messagesListRef.current?.scrollToEnd(true)}
      />
    </KeyboardAvoider>
  );
};
