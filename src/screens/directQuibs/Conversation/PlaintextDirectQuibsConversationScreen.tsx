/*
 * Turns a route's conversation id into a record and decides between chat, loading, retry and not
 * found. The record comes from the fetch, from the copy listed in the cache, or is built on the
 * spot for a new conversation. It then travels two ways: whole through the `LiveConversation`
 * context, and without its activity as a prop for the header and the view.
 */
import { useState } from 'react';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { globalConversations } from '@/api/cache/globalCaches';
import { isHandledFetchError } from '@/api/client/apiErrors';
import { useDirectQuibConversation, useWithInboxChanges } from '@/api/directQuibs/conversations';
import { buildNewConversation } from '@/api/directQuibs/newConversation';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { RouteParameters } from '@/routing/routes';
import { useOnStreamRecovery } from '@/state/stream/WebSocketsProvider';
import { LiveConversation, useWithoutActivity } from './activity';
import { ConversationView } from './ConversationView';
import { conversationView } from './conversationRules';
import { ConversationScreenHeader } from './header/ConversationScreenHeader';

const ConversationLoader = ({
  conversationId,
  create,
  counterParty,
  intentText,
}: RouteParameters['PlaintextDirectQuibsConversation']) => {
  const { atoms } = useTheme();
  const currentUser = useCurrentUser_UNSAFE();
  const getListed = globalConversations.useGet();
  // Read once on mount. It fills in for `data` just until the fetch brings a record.
  const [listed] = useState(() => getListed({ conversationId }));
  // Also runs for a new conversation, whose record appears with its first message.
  const record = useDirectQuibConversation({ conversationId });
  const { data = listed, isFetching, refetch } = record;
  // Somebody who was removed is told at once, not after the last retry.
  const wasRemoved =
    record.data && isHandledFetchError(record.failureReason) && record.failureReason.status === 403;
  // React Query sets `failureReason` at each failed try, but `error` only after the last one. The
  // early route needs a record already fetched; a 403 on the very first load waits for `error`.
  const error = wasRemoved ? record.failureReason : record.error;
  // Fetches again only if the last attempt ended in an error; a sound record is left alone here.
  useOnStreamRecovery(() => error && refetch());
  const cached = useWithInboxChanges(data);
  const counterParties = counterParty ? [counterParty] : [];
  // Built only for `create`. As soon as a cached record exists it takes precedence, and
  // `isOptimistic` below turns false.
  const unsaved = create ? buildNewConversation({ conversationId, currentUser, counterParties }) : undefined;
  const live = cached ?? unsaved;
  const conversation = useWithoutActivity(live);
  // `isCached` is also true for the listed copy, so a known conversation can open before its fetch
  // is done.
  const view = conversationView({ create, isCached: !!cached, isFetching, error });

  // The header is rendered for every view, but gets the conversation only for 'chat'. A removed
  // viewer therefore loses its details along with the messages, even though the record is still
  // cached.
  return (
    <LiveConversation value={live}>
      <ConversationScreenHeader
        conversation={view === 'chat' ? conversation : undefined}
        hasRecord={!!cached}
      />
      {view === 'loading' && <FullScreenLoadingIndicator debugName="ConversationLoader" />}
      {view === 'notFound' && <Empty icon="comment-discussion" message="No conversation found." />}
      {view === 'retry' && <LoadFailureIndicator retry={refetch} style={atoms.flex1} />}
      {view === 'chat' && conversation && (
        <ConversationView
          currentUserZun={currentUser.zun}
          conversation={conversation}
          intentText={intentText}
          isOptimistic={!cached}
        />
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
