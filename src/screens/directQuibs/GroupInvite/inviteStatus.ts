/*
 * Turns an invite record into a verdict and into short explanations for the viewer. Both compare
 * what the invite demands with what the backend says the viewer meets.
 */
import type { DirectQuibGroupInviteRecord } from '@/api/records/DirectQuibGroupInvite';

export const maxMembers = 1000;

export const canJoin = ({
  conversationId,
  criteria = {},
  meetsCriteria = {},
}: DirectQuibGroupInviteRecord) => {
  // The backend needn't answer for "everyone", which asks for nothing.
  const isFollowed =
    criteria.followers === 'everyone'
      ? meetsCriteria.followers !== false
      : !criteria.followers || meetsCriteria.followers;
  // No collections, or an empty list, demands nothing; otherwise the backend's answer decides.
  const isHolder = !criteria.hasCollectionIds?.length || meetsCriteria.hasCollectionIds;
  return !!(conversationId && isFollowed && isHolder);
};

/** What the viewer should know about the invite, after the verdict. */
export const inviteNotes = ({ criteria, meetsCriteria, expired }: DirectQuibGroupInviteRecord) => {
  // Without both records there is nothing to explain, so at most the expiry note remains.
  const { followers, hasCollectionIds } = (criteria && meetsCriteria) ?? {};
  // The strict comparisons keep an unanswered criterion silent instead of reporting it as failed.
  return [
    followers === true && 'The host is following you.',
    followers === false && 'The host must be following you.',
    hasCollectionIds === true && 'You have the required onchain collection memberships.',
    hasCollectionIds === false && "You don't have the required onchain collection memberships.",
    expired && 'Message the host to send you a new one',
  ].filter(note => typeof note === 'string');
};
