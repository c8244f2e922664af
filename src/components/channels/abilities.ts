import type { QuibRecord } from '@/api/records/QuibRecord';
import { isManager, type ViewerChannelRole } from './channelRole';

type Viewer = { viewerZun: number | undefined; viewerRole: ViewerChannelRole | undefined };
type Target = { targetZun: number; targetRole: string | undefined; targetBanned?: boolean };

/** What the viewer may do to another user of a channel. The server enforces the same rules. */
export const userAbilities = ({
  viewerZun,
  viewerRole,
  targetZun,
  targetRole,
  targetBanned = false,
}: Viewer & Target) => {
  const manages = viewerZun !== targetZun && isManager(viewerRole);
  const owns = manages && viewerRole === 'owner';
  const isOrdinary = !isManager(targetRole) && !targetBanned;
  return {
    canAddAsModerator: owns && isOrdinary,
    canRemoveAsModerator: owns && targetRole === 'moderator',
    canAddAsMember: manages && isOrdinary && targetRole !== 'member',
    canRemoveAsMember: manages && targetRole === 'member',
    canBanFromChannel: manages && isOrdinary,
    canUnbanFromChannel: manages && targetBanned,
  };
};

type ModeratedQuib = Pick<QuibRecord, 'channel' | 'parentHash'> & { author: { zun: number } };

/** What the viewer may do to a quib, and to its author, in the quib's channel. */
export const quibAbilities = ({ quib, ...viewer }: Viewer & { quib: ModeratedQuib }) => {
  const viewerRole = quib.channel && viewer.viewerRole;
  const { role, banned } = quib.channel?.authorContext ?? {};
  return {
    ...userAbilities({
      viewerZun: viewer.viewerZun,
      viewerRole,
      targetZun: quib.author.zun,
      targetRole: role,
      targetBanned: banned,
    }),
    canPinQuib: isManager(viewerRole) && !quib.parentHash,
    canHideQuib: isManager(viewerRole),
  };
};
