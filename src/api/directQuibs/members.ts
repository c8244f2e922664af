/*
 * Changes who belongs to a group conversation and who its admins are, first in the cache and then
 * on the backend. `changeMembers` only computes the new lists; `changeLocally` writes them to the
 * cached record, adds system lines for the announced targets and returns callbacks that take the
 * edits back. The write at the end ties this local step to the request and to the refreshes that
 * follow it, and all of these read the same change object.
 */
import type { QueryClient } from '@tanstack/react-query';
import { defineWrite } from '@/api/cache/write';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import type {
  DirectQuibConversation,
  DirectQuibMembershipAction,
} from '@/api/records/DirectQuibConversation';
import type { DirectQuibUserContext } from '@/api/records/DirectQuibMessage';
import type { UserRecord } from '@/api/records/UserRecord';
import {
  getConversation,
  invalidateConversation,
  type OfConversation,
  updateConversation,
} from './conversations';
import { refreshBothInboxes, refreshBothInboxTops } from './inbox';
import { addNewMessage, removeMessage } from './messageEdits';
import { invalidateMessages } from './messages';
import { buildSystemLine } from './optimisticMessage';

type MemberChange = OfConversation & {
  action: DirectQuibMembershipAction;
  /**
   * Whoever makes the change. Their `zun` picks the inboxes to refresh, and a removal that targets
   * nobody else counts as leaving.
   */
  senderContext: DirectQuibUserContext;
  /** The targets. To leave, remove yourself. */
  participants: UserRecord[];
  /** Only when joining through a link. */
  inviteCode?: string;
};

const zunsOf = (users: UserRecord[]) => users.map(({ zun }) => zun);
/**
 * Run before the same users are appended, this keeps a list free of duplicates: [7, 5] with the
 * targets 7 and 9 shrinks to [5] and then becomes [5, 7, 9].
 */
const without = (zuns: number[], users: UserRecord[]) =>
  zuns.filter(zun => !users.some(user => user.zun === zun));

/** The lists that change, and the targets that get a system line. */
export const changeMembers = (
  { participants, removedZuns = [], adminZuns = [] }: DirectQuibConversation,
  targets: UserRecord[],
  action: DirectQuibMembershipAction,
): { lists: Partial<DirectQuibConversation>; announced: UserRecord[] } => {
  switch (action) {
    case 'add': {
      // The others get an invitation, and join when they accept it.
      const added = targets.filter(
        target =>
          target.viewerContext?.canAddToGroupDirectly && !participants.some(({ zun }) => zun === target.zun),
      );
      // Only those who were really added are announced, so a target who has to accept an
      // invitation first gets no system line.
      return {
        lists: { participants: [...participants, ...added], removedZuns: without(removedZuns, added) },
        announced: added,
      };
    }
    case 'remove':
      // `participants` is left alone here; a removal is recorded by listing the targets in
      // `removedZuns`.
      return {
        lists: { removedZuns: [...without(removedZuns, targets), ...zunsOf(targets)] },
        announced: targets,
      };
    case 'promote':
      return { lists: { adminZuns: [...without(adminZuns, targets), ...zunsOf(targets)] }, announced: [] };
    case 'demote':
      return { lists: { adminZuns: without(adminZuns, targets) }, announced: [] };
  }
};

const changeLocally = (
  queryClient: QueryClient,
  { conversationId, action, senderContext, participants }: MemberChange,
) => {
  const conversation = getConversation(queryClient, { conversationId });
  // Without a cached record there are no lists to start from, so nothing is edited and there is
  // nothing to take back.
  if (!conversation) return [];
  const { lists, announced } = changeMembers(conversation, participants, action);
  // `findCopy` recognizes the backend's line by type, sender, target and text, so these have to
  // match for it to replace the local line instead of joining it. The text is the target's `zun`.
  const lines = announced.map(({ zun, displayName, username }) =>
    buildSystemLine({
      conversationId,
      type: action === 'add' ? 'group_membership_addition' : 'group_membership_removal',
      message: String(zun),
      senderContext,
      actionTakenUserContext: { zun, displayName, username },
    }),
  );
  for (const line of lines) addNewMessage(queryClient, line);
  // The later callbacks remove the added lines one by one, then refetch the record and the
  // inboxes, because the backend may hold something newer than the state before the edit.
  return [
    updateConversation(queryClient, { conversationId, ...lists }),
    ...lines.map(line => () => removeMessage(queryClient, line)),
    () => void invalidateConversation(queryClient, conversationId),
    () => refreshBothInboxes(queryClient, senderContext.zun),
  ];
};

/**
 * `every` is also true for an empty list, so the write checks for missing targets separately.
 */
const isLeaving = ({ action, senderContext, participants }: MemberChange) =>
  action === 'remove' && participants.every(({ zun }) => zun === senderContext.zun);

/** Resolves once the backend has applied the change. The record is refetched whatever the outcome. */
export const useChangeMemberInPlaintextDirectQuibGroup = defineWrite({
  optimistic: ({ queryClient }, change: MemberChange) => changeLocally(queryClient, change),
  call: async ({ apiClient }, change) => {
    const { conversationId, action, participants, inviteCode } = change;
    const zuns = zunsOf(participants);
    if (!zuns.length) return;
    // A single target travels as `targetZun` with the invite code; two or more travel as
    // `targetZuns`, without a code.
    const targets = zuns.length === 1 ? { targetZun: zuns[0], inviteCode } : { targetZuns: zuns };
    try {
      await apiClient.postDirectQuibGroupMembershipV3({ conversationId, ...targets, action });
    } catch (error) {
      // An earlier attempt whose response was lost has done it.
      const hasLeft = isLeaving(change) && getFirstApiErrorBody(error)?.reason === 'not_a_member';
      // For any other change, `not_a_member` doesn't mean that the wanted state is reached, so it
      // still counts as a failure.
      if (!hasLeft) throw error;
    }
  },
  onSuccess: ({ queryClient }, change) => {
    const { conversationId, senderContext, participants } = change;
    if (!participants.length) return;
    // After leaving, the conversation has to disappear from the lists. A top refresh could keep it
    // if it sits further down than the fresh first page reaches, so the lists are refetched whole.
    const refresh = isLeaving(change) ? refreshBothInboxes : refreshBothInboxTops;
    refresh(queryClient, senderContext.zun);
    void invalidateConversation(queryClient, conversationId);
    if (participants.length === 1) void invalidateMessages(queryClient, { conversationId });
  },
});
