import type { Page } from '@/api/operations/operation';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { pageOf } from '../core/handler';
import type { State } from '../core/state';
import { usernamesIn } from '../users/records';
import type { Person } from '../users/state';
import { type Channel, favoritesOf } from './state';

export const roleIn = ({ leadZun, moderatorZun, members }: Channel, zun: number) => {
  if (zun === leadZun) return 'owner';
  if (zun === moderatorZun) return 'moderator';
  return members.has(zun) ? 'member' : 'none';
};

export const channelRecord = (state: State, channel: Channel, viewer?: Person): ChannelRecord => ({
  key: channel.key,
  type: 'channel',
  name: channel.name,
  description: channel.description,
  descriptionMentionedUsernames: usernamesIn(channel.description),
  imageUrl: channel.imageUrl,
  fastImageUrl: channel.imageUrl,
  headerAction: channel.headerAction,
  followerCount: channel.followers.size + channel.extraFollowers,
  memberCount: channel.members.size,
  publicQuibbing: !channel.membersOnly,
  feeds: [{ type: 'default', name: 'Main' }],
  viewerContext: viewer && {
    following: channel.followers.has(viewer.zun),
    isMember: channel.members.has(viewer.zun),
    favoritePosition: favoritesOf(state, viewer).keys.indexOf(channel.key),
    enableNotifications: channel.notifies.has(viewer.zun),
    canQuib: !channel.membersOnly || channel.members.has(viewer.zun),
  },
});

export const pageOfChannels = (state: State, channels: Channel[], viewer: Person, page: Page) => {
  const { page: shown, next } = pageOf(channels, page);
  return { result: { channels: shown.map(channel => channelRecord(state, channel, viewer)) }, next };
};
