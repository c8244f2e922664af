/*
 * Decides which rows a quib's menu offers, as plain names without labels or handlers, so the rules
 * can be tested without rendering.
 */
import type { QuibRecord } from '@/api/records/QuibRecord';

export type MoreActionRow =
  | 'pinToProfile'
  | 'unpinFromProfile'
  | 'bookmark'
  | 'unbookmark'
  | 'tip'
  | 'why'
  | 'fewer'
  | 'hide'
  | 'report'
  | 'unblock'
  | 'unmute'
  | 'mute'
  | 'block'
  | 'delete';

type Situation = {
  quib: QuibRecord;
  /**
   * Undefined when nobody is signed in, which makes every quib count as someone else's.
   */
  viewerZun?: number;
  routeName?: string;
  isAdmin: boolean;
  canTip: boolean;
};

const visibilityRows = ({ quibType, author: { viewerContext } }: QuibRecord): MoreActionRow[] => {
  // A root embed can be reported, but its author can't be muted or blocked from here.
  if (quibType === 'root-embed') return [];
  if (!viewerContext?.invisible) return ['mute', 'block'];
  // Blocking is looked at only for an invisible author, so a blocked one gets "unblock" and not
  // "unmute" as well.
  return [viewerContext.blocking ? 'unblock' : 'unmute'];
};

const when = (isShown: boolean, ...rows: MoreActionRow[]) => (isShown ? rows : []);

/** The groups below the channel's own: personal, safety and deletion. A group may be empty. */
export const moreActionRows = ({ quib, viewerZun, routeName, isAdmin, canTip }: Situation) => {
  const isOwn = quib.author.zun === viewerZun;
  // The "User" route may show anyone, hence the check for ownership too.
  const isOnOwnProfile = isOwn && (routeName === 'User' || routeName === 'CurrentUser');
  return [
    [
      ...when(isOnOwnProfile, quib.pinned ? 'unpinFromProfile' : 'pinToProfile'),
      ...when(true, quib.viewerContext?.bookmarked ? 'unbookmark' : 'bookmark'),
      ...when(!isOwn && canTip, 'tip'),
      ...when(!isOwn && routeName === 'Feed', 'why', 'fewer'),
    ],
    [...when(isAdmin && !quib.channel?.key, 'hide'), ...when(!isOwn, 'report', ...visibilityRows(quib))],
    when(isOwn, 'delete'),
  ];
};
