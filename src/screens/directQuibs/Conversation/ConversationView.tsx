import { useRef, useState } from 'react';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { ComposerSlot } from './ComposerSlot';
import type { MessagesListHandle, ReplyTarget } from './conversationRules';
import { KeyboardAvoider } from './KeyboardAvoider';
import { DirectQuibsConversationMessagesProvider } from './MessagesProvider';
import { PlaintextDirectQuibsConversation } from './PlaintextDirectQuibsConversation';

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
