/*
 * Turns a chosen conversation option into a backend write. The hook gathers the mutations on each
 * render and returns one function, which looks the action up in two tables: one for its analytics
 * event and failure text, one for the write to run. The result is a boolean, so a caller can await
 * it without catching rejected writes.
 */
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useAlterPlaintextDirectQuibConversationCategory } from '@/api/directQuibs/categories';
import { useChangeNotificationsInPlaintextDirectQuibConversation } from '@/api/directQuibs/conversationSettings';
import { usePinDirectQuibConversation, useUnpinDirectQuibConversation } from '@/api/directQuibs/pins';
import { useManuallyMarkConversationUnread } from '@/api/directQuibs/readState';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useMarkConversationRead } from '@/state/directQuibs/useMarkConversationRead';
import { useUnseen } from '@/state/Unseen';
import type { ConversationAction } from './manageOptions';

/**
 * An action with no event goes untracked, and one with no failure text is still reported to error
 * tracking but shows no toast. The Record type makes the compiler demand an entry for a newly
 * added action.
 */
const outcomes: Record<
  ConversationAction,
  { event?: (typeof AmpEvent)[keyof typeof AmpEvent]; failure?: string }
> = {
  pin: { event: AmpEvent.PinConversation },
  unpin: { event: AmpEvent.UnpinConversation },
  mute: { event: AmpEvent.MuteDirectQuibsGroup, failure: 'Failed to snooze conversation' },
  unmute: { failure: 'Failed to end snooze for conversation' },
  markUnread: { event: AmpEvent.MarkConversationAsUnread },
  markRead: {},
  archive: { event: AmpEvent.ArchiveDirectQuibsGroup, failure: 'Failed to archive conversation' },
  unarchive: { event: AmpEvent.UnarchiveDirectQuibsGroup, failure: 'Failed to unarchive conversation' },
};

/** Runs an action on a conversation and handles its failure. Resolves to whether it succeeded. */
export const useConversationActions = ({
  conversationId,
  participants,
  viewerContext,
}: DirectQuibConversation) => {
  // Shared by the writes below, which add their own fields to it where needed.
  const target = { zun: useCurrentUser_UNSAFE().zun, conversationId };
  const pin = usePinDirectQuibConversation();
  const unpin = useUnpinDirectQuibConversation();
  const changeNotifications = useChangeNotificationsInPlaintextDirectQuibConversation();
  const markUnread = useManuallyMarkConversationUnread();
  const markRead = useMarkConversationRead();
  const move = useAlterPlaintextDirectQuibConversationCategory();
  const { incrementInboxCount, decreaseInboxCount } = useUnseen();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  // Undefined when the conversation has no viewerContext. The move then names only its
  // destination.
  const fromCategory = viewerContext?.category;

  const writes: Record<ConversationAction, () => Promise<unknown>> = {
    pin: () => pin(target),
    unpin: () => unpin(target),
    mute: () => changeNotifications({ ...target, muted: true }),
    unmute: () => changeNotifications({ ...target, muted: false }),
    markUnread: () => {
      // The inbox count rises at once, before the write has settled.
      incrementInboxCount();
      return markUnread(target);
    },
    markRead: () => {
      // A muted conversation leaves the inbox count alone. Without a viewerContext it counts as
      // not muted.
      if (!viewerContext?.muted) decreaseInboxCount();
      return markRead(target);
    },
    archive: () => move({ ...target, fromCategory, toCategory: 'archived' }),
    unarchive: () => move({ ...target, fromCategory, toCategory: 'default' }),
  };

  return (action: ConversationAction) => {
    const { event, failure } = outcomes[action];
    // Tracked before the write starts, so the event counts attempts, including those that fail.
    if (event) trackEvent(event, { participant_count: participants.length });
    // Both outcomes are handled in one then, so a rejected write resolves to false instead of
    // reaching the caller.
    return writes[action]().then(
      () => true,
      error => {
        trackError(error);
        if (failure) toast.show(failure, { type: 'danger' });
        return false;
      },
    );
  };
};
