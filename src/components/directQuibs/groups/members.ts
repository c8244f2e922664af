import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { UserRecord } from '@/api/records/UserRecord';
import { uniqueBy } from '@/utilities/uniqueBy';

/** The participants who haven't left or been removed. */
export const activeMembers = ({
  participants,
  removedZuns,
}: Pick<DirectQuibConversation, 'participants' | 'removedZuns'>) => {
  const removed = new Set(removedZuns);
  return participants.filter(({ zun }) => !removed.has(zun));
};

/** Search results without the excluded people, and with the names that start with the text first. */
export const inviteResults = (users: UserRecord[], text: string, excludedZuns: number[]) => {
  const prefix = text.toLowerCase();
  const excluded = new Set(excludedZuns);
  const matches = users.filter(({ username, displayName }) =>
    [username, displayName].some(name => name?.toLowerCase().startsWith(prefix)),
  );
  return uniqueBy([...matches, ...users], ({ zun }) => zun).filter(({ zun }) => !excluded.has(zun));
};
