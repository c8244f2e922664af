/*
 * Turns stored channels into the records that clients receive, along with the built-in feeds that
 * have no stored channel. channelRecord fits one channel to its viewer, asking the role helpers
 * what that person may see and do. pageOfChannels cuts the list to one page and builds records for
 * that page.
 */
import type { Page } from '@/api/operations/operation';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { pageOf } from '../core/handler';
import type { State } from '../core/state';
import { miniAppEmbedOf } from '../miniApps/embeds';
import { frameAt } from '../miniApps/olderFrames/servers';
import { usernamesIn } from '../users/records';
import type { Person } from '../users/state';
import { canQuibIn, isManager } from './roles';
import { type Channel, favoritesOf } from './state';

/** Built-in feeds open like channels, but have no owner. */
export const builtInFeeds = new Map(
  Object.entries({
    trending: 'Trending',
    'trending-frames': 'Trending frames',
    'all-channels': 'All channels',
    following: 'Following',
  }).map(([key, name]): [string, ChannelRecord] => [key, { key, type: 'feed', name, showQuibTags: true }]),
);

/** Counts from 1; -1 for a feed that is not a favourite. */
export const favoritePositionOf = (state: State, viewer: Person, key: string) =>
  favoritesOf(state, viewer).keys.indexOf(key) + 1 || -1;

/**
 * Without a viewer, both viewerContext and inviteCode are undefined; with one, the code goes to
 * the owner and moderators alone, since it lets its holder join. The follower count adds
 * extraFollowers, which has no people behind it, so 40 followers and 1000 extra show as 1040.
 * publicQuibbing is the inverse of the stored membersOnly.
 */
export const channelRecord = (state: State, channel: Channel, viewer?: Person): ChannelRecord => ({
  key: channel.key,
  type: 'channel',
  name: channel.name,
  description: channel.description,
  descriptionMentionedUsernames: usernamesIn(channel.description),
  imageUrl: channel.imageUrl,
  fastImageUrl: channel.imageUrl,
  headerImageUrl: channel.headerImageUrl,
  headerAction: channel.headerAction,
  headerActionMetadata: channel.headerAction && {
    frame: frameAt(channel.headerAction.target),
    frameEmbedNext: miniAppEmbedOf(channel.headerAction.target),
  },
  followerCount: channel.followers.size + channel.extraFollowers,
  memberCount: channel.members.size,
  publicQuibbing: !channel.membersOnly,
  inviteCode: viewer && isManager(channel, viewer.zun) ? channel.inviteCode : undefined,
  feeds: channel.feeds,
  viewerContext: viewer && {
    following: channel.followers.has(viewer.zun),
    isMember: channel.members.has(viewer.zun),
    favoritePosition: favoritePositionOf(state, viewer, channel.key),
    enableNotifications: channel.notifies.has(viewer.zun),
    canQuib: canQuibIn(channel, viewer.zun),
  },
});

export const pageOfChannels = (state: State, channels: Channel[], viewer: Person, page: Page) => {
  // Paging first avoids building records, with their frame and embed lookups, for channels that
  // are not shown. The order of the given list is the order of the result.
  const { page: shown, next } = pageOf(channels, page);
  return { result: { channels: shown.map(channel => channelRecord(state, channel, viewer)) }, next };
};
