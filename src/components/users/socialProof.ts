import type { UserRecord } from '@/api/records/UserRecord';
import { resolveUsername } from '@/utilities/userNames';

/** Why the viewer may know a user: a followee of the viewer follows them, or they follow the viewer. */
export const getSocialProof = ({ viewerContext }: UserRecord, pick = Math.random()) => {
  const { users = [], totalCount = 0 } = viewerContext?.followersYouKnow ?? {};
  const named = users[Math.floor(pick * users.length)];
  if (!named) return viewerContext?.followedBy ? 'Follows you' : undefined;
  const others = totalCount - 1;
  const name = resolveUsername(named);
  return others > 0 ? `${name} and ${others} other${others > 1 ? 's' : ''} follow` : `${name} follows`;
};
