import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { UserRecord } from '@/api/records/UserRecord';
import { activeMembers } from '@/components/directQuibs/groups/members';

export type ListedMember = { user: UserRecord; isViewer: boolean; standing: 'invited' | 'admin' | 'member' };

/** One-to-one conversations can have the access "admin" too. */
export const isGroupAdmin = ({ isGroup, viewerContext }: DirectQuibConversation) =>
  isGroup && viewerContext?.access === 'admin';

/** The viewer, those invited, the admins, then everybody else. The count leaves out those invited. */
export const detailsMembers = (
  conversation: DirectQuibConversation,
  viewerZun: number,
  invitees: UserRecord[],
) => {
  const admins = new Set(conversation.isGroup ? conversation.adminZuns : []);
  const members = activeMembers(conversation).map(
    (user): ListedMember => ({
      user,
      isViewer: user.zun === viewerZun,
      standing: admins.has(user.zun) ? 'admin' : 'member',
    }),
  );
  const others = members.filter(({ isViewer }) => !isViewer);
  const invited = invitees
    // The invitations may be older than the record.
    .filter(invitee => !members.some(({ user }) => user.zun === invitee.zun))
    .map((user): ListedMember => ({ user, isViewer: false, standing: 'invited' }));
  return {
    memberCount: members.length,
    listed: [
      ...members.filter(({ isViewer }) => isViewer),
      ...invited,
      ...others.filter(({ standing }) => standing === 'admin'),
      ...others.filter(({ standing }) => standing === 'member'),
    ],
  };
};

/** Leaving would leave the other members without an admin. */
export const isLastAdmin = (conversation: DirectQuibConversation) => {
  const members = activeMembers(conversation);
  const admins = members.filter(({ zun }) => conversation.adminZuns?.includes(zun));
  return isGroupAdmin(conversation) && admins.length === 1 && members.length > 1;
};
