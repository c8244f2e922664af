/*
 * Holds the three sheets that serve one request: the options, the delete confirmation and the
 * leave confirmation. Mounting presents the options or, if the request carries answerDelete, goes
 * straight to the delete confirmation. The sheets share one way of getting the conversation, which
 * shows a loading or failure state until there is one. Delete attempts are kept in a ref, so that
 * a dismissed sheet can still report how a running attempt ended.
 */
import { type ReactNode, useRef } from 'react';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { AmpEvent } from '@/analytics/events';
import {
  useDirectQuibConversation,
  useGloballyCachedDirectQuibInboxConversation,
} from '@/api/directQuibs/conversations';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { useOnMount } from '@/utilities/hooks';
import { DeleteConversationBottomSheet, LeaveConversationBottomSheet } from './confirmations';
import { ManageDirectQuibConversationBottomSheet } from './ManageDirectQuibConversationBottomSheet';

export type ConversationTarget = { conversationId: string; conversation?: DirectQuibConversation };

export type SheetRequest = ConversationTarget & {
  /** When given, only the delete confirmation opens. The first call counts. */
  answerDelete?: (outcome: { deleted: boolean }) => void;
};

/** Reads the conversation only while a sheet is open. */
const WithConversation = ({
  target: { conversationId, conversation: given },
  children,
}: {
  target: ConversationTarget;
  children: (conversation: DirectQuibConversation) => ReactNode;
}) => {
  // A conversation given with the request turns the query off; a request with just an id has to
  // load the record first.
  const { data, isError, refetch } = useDirectQuibConversation({ conversationId, enabled: !given });
  // The inbox row's copy is fresher than the record.
  const conversation = useGloballyCachedDirectQuibInboxConversation({ fallback: given ?? data });
  // Checked before isError, so a failed load does not hide a conversation that is already at hand.
  if (conversation) return children(conversation);
  return (
    <BottomSheetContentContainer>
      {isError ? <LoadFailureIndicator retry={() => refetch()} /> : <LoadingIndicator />}
    </BottomSheetContentContainer>
  );
};

/** The management sheet of one conversation, and its two confirmations. */
export const ConversationSheets = ({ request }: { request: SheetRequest }) => {
  const manageSheet = useBottomSheetModalRef();
  const deleteSheet = useBottomSheetModalRef();
  const leaveSheet = useBottomSheetModalRef();
  // Starts out as false, which is the answer when the sheet is dismissed without any attempt. It
  // is a ref because the dismissal needs the latest attempt and nothing is drawn from it.
  const wasDeleted = useRef(Promise.resolve(false));
  const { trackEvent } = useTrackEvent();
  const { conversationId, answerDelete } = request;

  // Presenting happens on mount alone, so a new request needs a new mount; the provider's key
  // brings that about.
  useOnMount(() => (answerDelete ? deleteSheet : manageSheet).current?.present());

  // Runs as soon as an attempt succeeds, whether or not the sheet is still open. A requester gets
  // its answer here, and the event is tracked only when there is none. The returned true becomes
  // the value of wasDeleted.
  const onDeleted = () => {
    if (answerDelete) answerDelete({ deleted: true });
    else
      trackEvent(AmpEvent.RejectDirectQuibRequest, { conversationId, action: 'delete', via: 'inbox view' });
    return true;
  };
  const followAttempt = (attempt: Promise<unknown>) => {
    // A failed attempt becomes false instead of a rejection, so the dismissal can read it like any
    // other outcome. A retry replaces the promise, so failing once and then succeeding ends as
    // true.
    wasDeleted.current = attempt.then(onDeleted, () => false);
  };
  // Waits for an attempt that is still running. After a success this is a second answer, which has
  // no effect because the first call counts.
  const onDeleteDismiss = () => wasDeleted.current.then(deleted => answerDelete?.({ deleted }));

  return (
    <>
      <BottomSheetModal name="manageDirectQuibConversation" ref={manageSheet} handleComponent={null}>
        <WithConversation target={request}>
          {conversation => (
            <ManageDirectQuibConversationBottomSheet
              conversation={conversation}
              close={() => manageSheet.current?.close()}
              promptToDelete={() => deleteSheet.current?.present()}
              promptToLeave={() => leaveSheet.current?.present()}
            />
          )}
        </WithConversation>
      </BottomSheetModal>
      <BottomSheetModal
        name="deleteDirectQuibConversation"
        ref={deleteSheet}
        handleComponent={null}
        onDismiss={onDeleteDismiss}
      >
        <WithConversation target={request}>
          {conversation => (
            <DeleteConversationBottomSheet conversation={conversation} onAttempt={followAttempt} />
          )}
        </WithConversation>
      </BottomSheetModal>
      <BottomSheetModal name="confirmLeaveConversation" ref={leaveSheet} handleComponent={null}>
        <WithConversation target={request}>
          {conversation => <LeaveConversationBottomSheet conversation={conversation} />}
        </WithConversation>
      </BottomSheetModal>
    </>
  );
};
