/*
 * Holds the rules for roles in a channel: who has which, what it permits, and how people gain or
 * lose one. The readers derive everything from the channel's sets and leadZun, while admit and
 * dropRoles change those sets in place.
 */
import type { ChannelUserContext } from '@/api/records/ChannelUser';
import { HttpError } from '../core/handler';
import type { Person } from '../users/state';
import type { Channel } from './state';

export const roleIn = (
  { leadZun, moderators, members }: Channel,
  zun: number,
): ChannelUserContext['role'] => {
  // The highest role has to be tested first, because the owner and moderators are also in members.
  if (zun === leadZun) return 'owner';
  if (moderators.has(zun)) return 'moderator';
  return members.has(zun) ? 'member' : 'none';
};

export const channelContext = (channel: Channel, zun: number): ChannelUserContext => ({
  role: roleIn(channel, zun),
  banned: channel.banned.has(zun),
  restricted: channel.restricted.has(zun),
});

export const isManager = ({ leadZun, moderators }: Channel, zun: number) =>
  zun === leadZun || moderators.has(zun);

/**
 * A ban wins over membership, and membership matters only when the channel is membersOnly.
 */
export const canQuibIn = ({ banned, membersOnly, members }: Channel, zun: number) =>
  !banned.has(zun) && (!membersOnly || members.has(zun));

/** The channel, if the viewer owns or moderates it. */
export const requireManager = (channel: Channel, viewer: Person) => {
  if (!isManager(channel, viewer.zun))
    throw new HttpError(403, 'not_a_moderator', 'Only the owner and moderators can do this');
  return channel;
};

/** The channel, if the viewer owns it. */
export const requireOwner = (channel: Channel, viewer: Person) => {
  if (channel.leadZun !== viewer.zun) throw new HttpError(403, 'not_the_owner', 'Only the owner can do this');
  return channel;
};

/** Everyone with a role is a member, and starts out as a follower. */
export const admit = (channel: Channel, zun: number) => {
  channel.members.add(zun);
  channel.followers.add(zun);
  // Coming back in lifts the restriction left by an earlier removal.
  channel.restricted.delete(zun);
};

/**
 * Leaves leadZun untouched, so callers must keep the owner out of here. Following, bans and
 * restrictions also stay.
 */
export const dropRoles = (channel: Channel, zun: number) => {
  channel.members.delete(zun);
  channel.moderators.delete(zun);
  channel.invites.delete(zun);
};
