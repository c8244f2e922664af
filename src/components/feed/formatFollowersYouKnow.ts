/*
 * Chooses a phrase by the total and by how many users are given, or undefined when there is no one
 * to name.
 */
import { resolveUsername } from '@/utilities/userNames';

/** Describes which of the viewer's followees also follow a user. */
export const formatFollowersYouKnow = (
  users: readonly { zun: number; username?: string }[] | undefined,
  totalCount: number | undefined,
) => {
  const [first, second] = users ?? [];
  if (!first || !totalCount) return undefined;
  if (totalCount === 1 && users?.length === 1) return `Followed by ${resolveUsername(first)}`;
  // Naming both takes both records: ann alone of 2 gives "ann and 1 others".
  return totalCount === 2 && users?.length === 2 && second
    ? `Followed by ${resolveUsername(first)}, ${resolveUsername(second)}`
    : `Followed by ${resolveUsername(first)} and ${totalCount - 1} others`;
};
