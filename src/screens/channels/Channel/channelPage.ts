import type { ChannelInvite } from '@/api/records/ChannelDetails';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { resolveUsernameShort } from '@/utilities/userNames';

const builtInFeedKeys = ['trending', 'trending-frames', 'all-channels', 'following'];

export const isBuiltInFeed = (key: string) => builtInFeedKeys.includes(key);

export const pageFeedType = ({ feeds }: ChannelRecord) => feeds?.[0]?.type || 'default';

export const canCompose = ({ viewerContext, publicQuibbing }: ChannelRecord) =>
  !!(viewerContext?.isMember || publicQuibbing);

export const inviteTexts = ({ inviter, role }: ChannelInvite) => {
  const name = inviter ? resolveUsernameShort(inviter) : 'Someone';
  return role === 'moderator'
    ? { title: `${name} invited you to moderate`, subtitle: 'Accept to manage members and content' }
    : { title: `${name} invited you to join`, subtitle: 'Accept to quib and reply in this channel.' };
};

/** Nominal: the cover is drawn three times as wide as high. */
const coverImageHeight = 140;

/** The sticky header's background fades in as the cover leaves; its title rises as the channel's name leaves. */
export const stickyLook = (scrollOffset: number, stickyHeight: number) => {
  'worklet';
  const covered = scrollOffset + stickyHeight;
  const progress = (from: number, to: number) => Math.min(1, Math.max(0, (covered - from) / (to - from)));
  return {
    opacity: progress(coverImageHeight, 178),
    titleOffset: 42 * (1 - progress(coverImageHeight + 52, 256)),
  };
};
