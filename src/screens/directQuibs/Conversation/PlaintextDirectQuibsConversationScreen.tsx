import { replaceEqualDeep } from '@tanstack/react-query';
import { type PropsWithChildren, Suspense } from 'react';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import {
  useDirectQuibConversation,
  useGloballyCachedDirectQuibInboxConversation,
} from '@/api/directQuibs/conversations';
import { buildNewConversation } from '@/api/directQuibs/newConversation';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { buildScreen, isScreenLevelError, type ScreenProps } from '@/components/screen/buildScreen';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { useFailedReads } from '@/components/screen/useFailedReads';
import { Empty } from '@/components/states/Empty';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { RouteParameters } from '@/routing/routes';
import { LiveConversation, useWithoutActivity } from './activity';
import { ConversationView } from './ConversationView';
import { conversationView } from './conversationRules';
import { ConversationScreenHeader } from './header/ConversationScreenHeader';

/** The stream refreshes the inbox's copy, not the record, when somebody else reads, reacts or pins. */
const useWithInboxChanges = (record: DirectQuibConversation | undefined) => {
  const listed = useGloballyCachedDirectQuibInboxConversation({ fallback: record });
  if (!record || !listed) return record;
  return replaceEqualDeep(record, {
    ...record,
    lastReadTime: Math.max(record.lastReadTime ?? 0, listed.lastReadTime ?? 0),
    pinnedMessages: listed.pinnedMessages ?? record.pinnedMessages,
    hasPinnedMessages: listed.hasPinnedMessages ?? record.hasPinnedMessages,
    viewerContext: record.viewerContext && {
      ...record.viewerContext,
      unreadReactionMessage: listed.viewerContext?.unreadReactionMessage,
    },
  });
};

/** Below the header, so that the back button stays while the messages load or fail. */
const MessagesBoundary = ({ children }: PropsWithChildren) => (
  <RetryableErrorBoundary accepts={isScreenLevelError}>
    <Suspense fallback={<FullScreenLoadingIndicator debugName="Conversation" />}>{children}</Suspense>
  </RetryableErrorBoundary>
);

/** The messages' prefetch has usually failed too, and would otherwise need a second retry. */
const LoadFailure = ({ error, refetch }: { error: unknown; refetch: () => Promise<unknown> }) => {
  const { styles } = useTheme();
  const { reset } = useFailedReads(error);
  const retry = () => {
    reset();
    return refetch();
  };
  return <LoadFailureIndicator retry={retry} style={styles.flex1} />;
};

const ConversationLoader = ({
  conversationId,
  create,
  counterParty,
  intentText,
}: RouteParameters['PlaintextDirectQuibsConversation']) => {
  const currentUser = useCurrentUser_UNSAFE();
  // Also runs for a new conversation, whose record appears with its first message.
  const { data, error, isFetching, refetch } = useDirectQuibConversation({ conversationId });
  const cached = useWithInboxChanges(data);
  const counterParties = counterParty ? [counterParty] : [];
  const unsaved = create ? buildNewConversation({ conversationId, currentUser, counterParties }) : undefined;
  const live = cached ?? unsaved;
  const conversation = useWithoutActivity(live);
  const view = conversationView({ create, isCached: !!cached, isFetching, error });

  return (
    <LiveConversation value={live}>
      <ConversationScreenHeader conversation={view === 'chat' ? conversation : undefined} />
      {view === 'loading' && <FullScreenLoadingIndicator debugName="ConversationLoader" />}
      {view === 'notFound' && <Empty message="No conversation found." />}
      {view === 'retry' && <LoadFailure error={error} refetch={refetch} />}
      {view === 'chat' && conversation && (
        <MessagesBoundary>
          <ConversationView
            currentUserZun={currentUser.zun}
            conversation={conversation}
            intentText={intentText}
            isOptimistic={create}
          />
        </MessagesBoundary>
      )}
    </LiveConversation>
  );
};

/** Navigating here can change an open screen's params. The key keeps text and reply target out of the other chat. */
const ConversationScreen = ({ route: { params } }: ScreenProps<'PlaintextDirectQuibsConversation'>) => (
  <ConversationLoader key={params.conversationId} {...params} />
);

export const PlaintextDirectQuibsConversationScreen = buildScreen(
  { name: 'PlaintextDirectQuibsConversation', insetTop: true },
  ConversationScreen,
);
