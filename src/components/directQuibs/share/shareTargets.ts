/*
 * Holds the rules for choosing recipients, as pure functions over lists of targets that return new
 * lists and leave their inputs alone. Identity rests on `targetId`, so two separately built
 * objects for one person count as the same target. One limit governs both the selection and the
 * size of the grid.
 */
import { getRecipientZuns } from '@/api/directQuibs/optimisticMessage';
import type { ShareTarget } from '@/api/operations/quibs';
import { getCanSendDirectQuibs } from '@/api/records/UserRecord';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { uniqueBy } from '@/utilities/uniqueBy';

const maxShareTargets = 12;

/**
 * Users yield a number and groups a string, so under strict comparison the two kinds cannot be
 * mistaken for each other.
 */
export const targetId = (target: ShareTarget) =>
  target.type === 'user' ? target.content.user.zun : target.content.conversation.conversationId;

export const hasTarget = (targets: ShareTarget[], target: ShareTarget) =>
  targets.some(other => targetId(other) === targetId(target));

/** Removes the target if it is there; otherwise appends it, unless the list is full. */
export const toggleTarget = (targets: ShareTarget[], target: ShareTarget) =>
  hasTarget(targets, target)
    ? targets.filter(other => targetId(other) !== targetId(target))
    : [...targets, target].slice(0, maxShareTargets);

export const canSelect = (selection: ShareTarget[], target: ShareTarget) => {
  // This comes before the other tests so that a selected target can still be deselected when the
  // list is full or the person refuses messages.
  if (hasTarget(selection, target)) return true;
  const isRefusing = target.type === 'user' && !getCanSendDirectQuibs(target.content.user);
  return !isRefusing && selection.length < maxShareTargets;
};

/** The people picked before, then the suggestions. Nobody who is selected drops out of sight. */
export const gridTargets = (picked: ShareTarget[], suggested: ShareTarget[], selection: ShareTarget[]) => {
  // The first occurrence wins, so a picked person who is also suggested keeps the earlier place.
  const all = uniqueBy([...picked, ...suggested, ...selection], targetId);
  const fillers = all.filter(target => !hasTarget(selection, target));
  // Selected targets take their places first and the others share the rest: with 2 selected, 10
  // fillers stay; with 12 selected, the slice starts at 0 and drops them all.
  const dropped = fillers.slice(maxShareTargets - selection.length);
  // Filtering `all`, instead of joining the selection and the fillers, preserves the order, so
  // tiles do not jump when ticked.
  return all.filter(target => !dropped.includes(target));
};

/** Where a message to the target goes. */
export const addressOf = (target: ShareTarget, senderZun: number) => {
  if (target.type === 'user') {
    const { zun } = target.content.user;
    // The sender helps form the conversation id but is not a recipient. This branch needs no
    // existing conversation, as the id is built from the two numbers.
    return {
      conversationId: buildNonGroupConversationId({ participantZuns: [zun, senderZun] }),
      recipientZuns: [zun],
    };
  }
  const { conversation } = target.content;
  return {
    conversationId: conversation.conversationId,
    recipientZuns: getRecipientZuns(conversation, senderZun),
    conversationCategory: conversation.viewerContext?.category,
  };
};
