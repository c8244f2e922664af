/*
 * Asks for confirmation before a conversation is deleted or a group is left. Both sheets hand an
 * async action to a shared frame, which closes the sheets when the action resolves, and records
 * the error and shows a toast when it rejects. An action must therefore let its failure through:
 * one that swallowed the error would close the sheets as if it had worked.
 */
import type { PropsWithChildren } from 'react';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { AmpEvent, SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useAlterPlaintextDirectQuibConversationCategory } from '@/api/directQuibs/categories';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { useCloseSheets } from '@/components/sheets/useCloseSheets';
import { Text2 } from '@/components/text/Text2';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useChangeMembers } from '../groups/useChangeMembers';
import { SheetQuestion } from '../SheetQuestion';

/** Stays open when the action fails, so that it can be tried again. */
const Confirmation = ({
  action,
  failure,
  onConfirm,
  children,
}: PropsWithChildren<{ action: string; failure: string; onConfirm: () => Promise<unknown> }>) => {
  const closeSheets = useCloseSheets();
  const toast = useRootToast();
  // Closing is chained after onConfirm, so a rejection skips it and goes to onError instead.
  const { run, isBusy } = useAsyncAction(() => onConfirm().then(closeSheets), {
    onError: error => {
      trackError(error);
      toast.show(failure, { type: 'danger' });
    },
  });
  return (
    <SheetQuestion title={`${action} conversation?`} confirm={action} isBusy={isBusy} onConfirm={run}>
      {children}
    </SheetQuestion>
  );
};

export const DeleteConversationBottomSheet = ({
  conversation: { conversationId, participants, viewerContext },
  onAttempt,
}: {
  conversation: DirectQuibConversation;
  /** Receives each attempt as it starts, because the sheet may be closed before it ends. */
  onAttempt: (attempt: Promise<unknown>) => void;
}) => {
  const { zun } = useCurrentUser_UNSAFE();
  const move = useAlterPlaintextDirectQuibConversationCategory();
  const { trackEvent } = useAnalytics();
  // Deleting means moving the conversation from its current category to 'deleted' for this user;
  // it uses the same call as other category changes.
  const remove = async () => {
    const attempt = move({
      zun,
      conversationId,
      fromCategory: viewerContext?.category,
      toCategory: 'deleted',
    });
    // Has to come before the await. If it came after, a sheet dismissed during the attempt would
    // find the earlier value and report that nothing was deleted.
    onAttempt(attempt);
    // The same promise is awaited here, so a failure reaches the shared frame and the event below
    // is not tracked.
    await attempt;
    trackEvent(SharedAmpEvent.DeleteDirectQuibConversation, { participant_count: participants.length });
  };
  return (
    <Confirmation action="Delete" failure="Unable to delete conversation" onConfirm={remove}>
      <Text2 color="muted">
        This will be removed from your inbox. The other person will still see it in theirs.
      </Text2>
    </Confirmation>
  );
};

export const LeaveConversationBottomSheet = ({
  conversation: { conversationId, participants, name },
}: {
  conversation: DirectQuibConversation;
}) => {
  const viewer = useCurrentUser_UNSAFE();
  const changeMembers = useChangeMembers(conversationId);
  const { trackEvent } = useAnalytics();
  // Leaving is removing oneself as a member. The event follows a successful removal, and its count
  // comes from the participants this render was given, not from a list reloaded afterwards.
  const leave = async () => {
    await changeMembers('remove', [viewer]);
    trackEvent(AmpEvent.LeaveDirectQuibsGroup, { participant_count: participants.length });
  };
  return (
    <Confirmation action="Leave" failure="Failed to leave conversation" onConfirm={leave}>
      <Text2 color="muted">
        Are you sure you want to leave the group "<Text2 weight="bold">{name || 'this group'}</Text2>"?
      </Text2>
    </Confirmation>
  );
};
