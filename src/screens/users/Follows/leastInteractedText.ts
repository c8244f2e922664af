/*
 * Words a total count and a few of its users as a short phrase, or gives undefined when there is
 * nobody to name.
 */
import type { UserRecord } from '@/api/records/UserRecord';
import { resolveUsername } from '@/utilities/userNames';

export type LeastInteractedWith = { count: number; users: UserRecord[] };

const nameOf = (user: UserRecord) => user.displayName || resolveUsername(user);

export const leastInteractedText = ({ count, users: [first, second] }: LeastInteractedWith) => {
  if (!count || !first) return undefined;
  if (count === 1) return nameOf(first);
  // A count of 5 gives the first name "and 4 others"; a count of 2 names both users.
  return `${nameOf(first)} and ${count === 2 && second ? nameOf(second) : `${count - 1} others`}`;
};
