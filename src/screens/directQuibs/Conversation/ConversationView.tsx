/*
 * Lays out an open conversation as two siblings, the messages and the composer, and holds what
 * they share: the reply target and a handle on the list. Picking a message in the list sets the
 * target, which the composer then shows or dismisses. Sending runs the other way: the composer
 * prepares the list before a message goes out and has it scroll to the end afterwards.
 */
import { CommonActions, useNavigation } from '@react-navigation/native';
import { type ComponentProps, Suspense, useRef, useState } from 'react';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { isScreenLevelError } from '@/components/screen/buildScreen';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { ComposerSlot } from './ComposerSlot';
import type { MessagesListHandle, ReplyTarget } from './conversationRules';
import { KeyboardAvoider } from './KeyboardAvoider';
import { PlaintextDirectQuibsConversationContent } from './list/PlaintextDirectQuibsConversationContent';
import { DirectQuibsConversationMessagesProvider, useHasLoadedMessages } from './MessagesProvider';
import { PlaintextDirectQuibsConversation } from './PlaintextDirectQuibsConversation';

/** Until the messages have loaded, only the queued ones. Remounted then, as the list opens at the unread marker. */
const ConversationMessages = (props: ComponentProps<typeof PlaintextDirectQuibsConversation>) => {
  const { currentUserZun, conversation, isOptimistic } = props;
  const hasLoaded = useHasLoadedMessages({ conversationId: conversation.conversationId, isOptimistic });
  // When `hasLoaded` turns true the key goes from "false" to "true". The provider's state then
  // starts afresh, which matters because the stretch takes the unread marker as its opening place
  // on mount alone.
  return (
    <DirectQuibsConversationMessagesProvider
      key={String(hasLoaded)}
      currentUserZun={currentUserZun}
      conversation={conversation}
      isOptimistic={isOptimistic}
    >
      {hasLoaded ? (
        <PlaintextDirectQuibsConversation {...props} />
      ) : (
        <PlaintextDirectQuibsConversationContent {...props} />
      )}
    </DirectQuibsConversationMessagesProvider>
  );
};

type ConversationViewProps = {
  currentUserZun: number;
  conversation: DirectQuibConversation;
  intentText?: string;
  /** The backend may not have the conversation yet. */
  isOptimistic: boolean;
};

/** Whatever happens to the messages, the composer stays. */
export const ConversationView = ({
  currentUserZun,
  conversation,
  intentText,
  isOptimistic,
}: ConversationViewProps) => {
  // Kept above the error boundary, so a reply target outlives a failure or a remount of the
  // messages.
  const [replyTo, setReplyTo] = useState<ReplyTarget>();
  // Null while no list is mounted, for instance during the loading fallback. Hence the optional
  // calls: sending works without a list.
  const messagesListRef = useRef<MessagesListHandle>(null);
  const navigation = useNavigation();

  const finishSending = () => {
    // Runs whether or not there was an `intentText`; clearing the route parameter is the
    // conditional part. `setParams` merges, so the conversation's other parameters stay.
    messagesListRef.current?.scrollToEnd(true);
    // Otherwise the browser's Forward would fill in the sent text again.
    if (intentText) navigation.dispatch(CommonActions.setParams({ intentText: undefined }));
  };

  // The boundary and the Suspense wrap the messages alone. Around the composer too, a failed or
  // suspended list would take away the text being typed.
  return (
    <KeyboardAvoider>
      <RetryableErrorBoundary accepts={isScreenLevelError}>
        <Suspense fallback={<FullScreenLoadingIndicator debugName="Conversation" />}>
          <ConversationMessages
            currentUserZun={currentUserZun}
            conversation={conversation}
            isOptimistic={isOptimistic}
            setReplyTo={setReplyTo}
            messagesListRef={messagesListRef}
            onNewMessageLoad={() => messagesListRef.current?.scrollToEnd()}
          />
        </Suspense>
      </RetryableErrorBoundary>
      <ComposerSlot
        conversation={conversation}
        intentText={intentText}
        replyTo={replyTo?.directQuib}
        onDismissReplyTo={() => setReplyTo(undefined)}
        onBeforeSend={() => messagesListRef.current?.prepareForNewMessage()}
        onAfterSend={finishSending}
      />
    </KeyboardAvoider>
  );
};
