/*
 * Lists who reacted to a message, with a chip for each reaction that narrows the list.
 * `useReactors` pages through the entries and passes them, with the message's own counts and the
 * viewer's removals, to `reactorList`, which works out the rows, chips and total. The content then
 * matches each row's `zun` to a conversation participant for the name and picture. Loading falls
 * to the Suspense fallback and render errors to the boundary, whose failure view resets the failed
 * reads before mounting the content again.
 */
import { useBottomSheetScrollableCreator } from '@gorhom/bottom-sheet';
import { Suspense, useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useDirectQuibConversation } from '@/api/directQuibs/conversations';
import {
  usePlaintextDirectQuibReactions,
  useRemoveReactionFromPlaintextDirectQuib,
} from '@/api/directQuibs/reactions';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import type { UserRecord } from '@/api/records/UserRecord';
import { Button } from '@/components/buttons/Button';
import { Press } from '@/components/buttons/Press';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { Avatar } from '@/components/images/Avatar';
import { NestedScrollView } from '@/components/layout/NestedScrollView';
import { FlashList } from '@/components/lists/FlashList';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { ErrorBoundary } from '@/components/screen/ErrorBoundary';
import { useFailedReads } from '@/components/screen/useFailedReads';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { trackError } from '@/errors/trackError';
import { useDirectQuibToTakeAction } from '@/state/directQuibs/DirectQuibToTakeAction';
import { showDirectQuibMessageReactionsPromptKey } from '@/storage/promptKeys';
import { resolveUsernameShort } from '@/utilities/userNames';
import { reactorList } from './reactorList';

type OfMessage = { directQuib: DirectQuibMessage };

/**
 * Two sources are combined here: the message's summary gives the counts at once, while the entries
 * naming each person arrive page by page. `removed` is laid over both, so neither has to be edited
 * when the viewer takes a reaction back.
 */
const useReactors = (
  { conversationId, messageId, reactions: summary }: DirectQuibMessage,
  filter?: string,
) => {
  const { zun } = useCurrentUser_UNSAFE();
  const query = usePlaintextDirectQuibReactions({ zun, conversationId, messageId });
  const { flatData: reactors = [], hasNextPage, isFetching, isError } = query;
  const removeReaction = useRemoveReactionFromPlaintextDirectQuib();
  const showFailure = useFailureToast();
  const [removed, setRemoved] = useState<string[]>([]);
  // If the summary says 3 for a reaction and the viewer has removed theirs, the chip shows 2 and
  // the viewer's row is left out. `isOutOfStep` is split off because it steers the refresh below
  // and is of no use to the view.
  const { isOutOfStep, ...list } = reactorList({ reactors, summary, viewerZun: zun, removed, filter });

  const loadMore = useEffectEvent(() => void query.fetchNextPage());
  const pageCount = query.data.pages.length;
  // Pages are fetched one after another without waiting for a scroll, since the rows can be
  // compared with the total only when all are in. Each arriving page changes `pageCount` and
  // brings the next request. `isError` stops the chain; without it a failing page would be
  // requested over and over.
  useEffect(() => {
    if (pageCount && hasNextPage && !isFetching && !isError) loadMore();
  }, [pageCount, hasNextPage, isFetching, isError]);

  // With `cancelRefetch: false` a fetch already under way is left to finish instead of being
  // cancelled and started again.
  const refresh = useEffectEvent(() => void query.refetch({ cancelRefetch: false }));
  // Before the last page the rows naturally fall short of the total, so a mismatch counts only
  // once `hasNextPage` is false. The effect depends on the two flags and not on the data: if a
  // refetch leaves both unchanged, it does not run again, which prevents an endless loop.
  useEffect(() => {
    if (isOutOfStep && !hasNextPage) refresh();
  }, [isOutOfStep, hasNextPage]);

  // The row disappears and the chip drops by one before the request is answered. On failure the
  // reaction leaves `removed`, which brings both back, and the error is shown. The updater
  // functions work from the latest list, so two quick removals, or one failing while another is
  // pending, do not overwrite each other.
  const remove = (reaction: string) => {
    setRemoved(earlier => [...earlier, reaction]);
    removeReaction({ conversationId, messageId, reaction }).catch(error => {
      setRemoved(earlier => earlier.filter(other => other !== reaction));
      showFailure(error);
    });
  };
  return { ...list, viewerZun: zun, remove };
};

/**
 * `user` is missing when the person is not among the loaded participants; the row then keeps its
 * reaction but has no name. `onRemove` is given for the viewer's own rows, and its presence is
 * what shows the button.
 */
type ReactorProps = { user?: UserRecord; reaction: string; onRemove?: () => void };

const Reactor = ({ user, reaction, onRemove }: ReactorProps) => (
  <View style={styles.reactor}>
    <Avatar pfpUrl={user?.pfp?.url} diameter={40} />
    <Text2 weight="semibold" numberOfLines={1} style={styles.fill}>
      {user && (user.displayName || resolveUsernameShort(user))}
    </Text2>
    {onRemove && <Button title="Remove" variant="inverted" size="xs" onPress={onRemove} />}
    <Text2 size="xl">{reaction}</Text2>
  </View>
);

const Rule = () => <View style={useTheme().atoms.borderB} />;

const ShowDirectQuibMessageReactionsPromptContent = ({ directQuib }: OfMessage) => {
  const { colors } = useTheme();
  // Undefined selects no chip, so the list opens with everybody.
  const [filter, setFilter] = useState<string>();
  const { rows, chips, total, viewerZun, remove } = useReactors(directQuib, filter);
  const { data: conversation } = useDirectQuibConversation({ conversationId: directQuib.conversationId });
  // While the conversation has no data the map is empty and the rows still render, gaining their
  // names when it arrives.
  const participants = new Map(conversation?.participants.map(user => [user.zun, user]));
  const SheetScrollView = useBottomSheetScrollableCreator();
  const chipStyle = (isOn: boolean) => [styles.chip, isOn && { backgroundColor: colors.bgPillTabActive }];

  // The total is highlighted by the same test `reactorList` uses to ignore a filter: no remaining
  // chip matches it. If the viewer filters by a reaction with a count of 1 and removes it, the
  // chip goes, all remaining rows return and the highlight moves to the total. Rows are keyed by
  // person and reaction together, as one person can appear with several reactions.
  return (
    <>
      <View style={styles.header}>
        <View style={chipStyle(total > 0 && !chips.some(({ reaction }) => reaction === filter))}>
          <Text2 weight="semibold">{total ? `All ${total}` : 'No reactions yet'}</Text2>
        </View>
        <NestedScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.chips}
        >
          {chips.map(({ reaction, count }) => (
            <Press key={reaction} style={chipStyle(reaction === filter)} onPress={() => setFilter(reaction)}>
              <Text2>{`${reaction} ${count}`}</Text2>
            </Press>
          ))}
        </NestedScrollView>
      </View>
      <FlashList
        data={rows}
        keyExtractor={({ zun, reaction }) => `${zun}${reaction}`}
        maintainVisibleContentPosition={{ disabled: true }}
        renderScrollComponent={SheetScrollView}
        contentContainerStyle={styles.list}
        ItemSeparatorComponent={Rule}
        renderItem={({ item: { zun, reaction } }) => (
          <Reactor
            user={participants.get(zun)}
            reaction={reaction}
            onRemove={zun === viewerZun ? () => remove(reaction) : undefined}
          />
        )}
      />
    </>
  );
};

const Failure = ({ error, remount }: { error: unknown; remount: () => void }) => {
  const { reset } = useFailedReads(error);
  const retry = () => {
    // The reset comes first so that the remounted content starts its reads after it, not before.
    reset();
    remount();
  };
  return <LoadFailureIndicator retry={retry} style={styles.fill} />;
};

/** Who reacted to a message, and with what. */
export const ShowDirectQuibMessageReactionsPrompt = () => {
  const { directQuib } = useDirectQuibToTakeAction();
  // Keying the content by `messageId` gives another message a fresh `filter` and `removed`;
  // carried over, they would hide rows and lower counts that belong to a different message.
  return (
    <GlobalPrompt
      storageKey={showDirectQuibMessageReactionsPromptKey}
      isWanted={!!directQuib}
      snapPoints={[400]}
    >
      <ErrorBoundary
        onError={trackError}
        renderFailure={(error, reset) => <Failure error={error} remount={reset} />}
      >
        <Suspense fallback={<LoadingIndicator size="large" style={styles.fill} />}>
          {directQuib && (
            <ShowDirectQuibMessageReactionsPromptContent key={directQuib.messageId} directQuib={directQuib} />
          )}
        </Suspense>
      </ErrorBoundary>
    </GlobalPrompt>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1, paddingLeft: sizes.s4 },
  chips: { alignItems: 'center', gap: sizes.s1, height: 48, paddingRight: sizes.s4 },
  chip: { height: 32, justifyContent: 'center', paddingHorizontal: sizes.s3, borderRadius: 16 },
  list: { paddingHorizontal: sizes.s4, paddingBottom: sizes.s8 },
  reactor: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, paddingVertical: sizes.s2 },
});
