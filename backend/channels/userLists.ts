/*
 * Lists the people around a channel for its public pages, its management, its invites and its
 * bans. Each handler gathers zuns in the order it prefers, repeats included, and passes them to
 * pageOfChannelUsers, which removes repeats, applies the search and cuts one page. Apart from the
 * public list, they require the viewer to manage the channel.
 */
import type { Page } from '@/api/operations/operation';
import type { ChannelUser, ChannelUserRelation } from '@/api/records/ChannelUser';
import { type Handlers, pageOf } from '../core/handler';
import type { State } from '../core/state';
import { userRecord } from '../users/records';
import { allPeople, type Person, peopleOf } from '../users/state';
import { channelContext, requireManager, roleIn } from './roles';
import { type Channel, channelOf } from './state';

/**
 * The first match wins. A pending invite hides the current role, so a member asked to moderate
 * shows as pending-moderator, and a ban hides the fact that someone follows.
 */
const relationOf = (channel: Channel, zun: number, viewer: Person): ChannelUserRelation => {
  const invite = channel.invites.get(zun);
  if (invite) return `pending-${invite.role}`;
  const role = roleIn(channel, zun);
  if (role !== 'none') return role;
  if (channel.banned.has(zun)) return 'none';
  if (channel.followers.has(zun)) return 'channel-follower';
  return viewer.followers.has(zun) ? 'user-follower' : 'none';
};

const pageOfChannelUsers = (
  { state, viewer, input }: { state: State; viewer: Person; input: { query?: string } & Page },
  channel: Channel,
  zuns: number[],
) => {
  const text = (input.query ?? '').trim().toLowerCase().replace(/^@/, '');
  // The Set keeps the first occurrence of each zun, so a moderator who is also listed as a member
  // appears once.
  const matches = peopleOf(state, new Set(zuns)).filter(
    ({ username = '', displayName }) => username.includes(text) || displayName.toLowerCase().includes(text),
  );
  const { page, next } = pageOf(matches, input);
  const users = page.map(
    (person): ChannelUser => ({
      user: userRecord(state, person, viewer),
      relation: relationOf(channel, person.zun, viewer),
      channelContext: channelContext(channel, person.zun),
    }),
  );
  return { result: { users }, next };
};

/**
 * Members already include the owner and moderators; naming those first puts them ahead.
 */
const membersByRank = ({ leadZun, moderators, members }: Channel) => [leadZun, ...moderators, ...members];

export const userListHandlers: Handlers = {
  getChannelUsers: context => {
    const channel = channelOf(context.state, context.input.channelKey);
    const zuns = context.input.filterToMembers ? membersByRank(channel) : [...channel.followers];
    return pageOfChannelUsers(context, channel, zuns);
  },

  getChannelUsersForManagement: context => {
    const { state, input, viewer } = context;
    const channel = requireManager(channelOf(state, input.channelKey), viewer);
    // Returning an empty array from flatMap drops the member invites.
    const futureModerators = [...channel.invites].flatMap(([zun, { role }]) =>
      role === 'moderator' ? zun : [],
    );
    // The filter goes by the present role, so an invited moderator who is still a plain member is
    // listed under member.
    const zuns = [channel.leadZun, ...channel.moderators, ...futureModerators, ...channel.members].filter(
      zun => !input.role || roleIn(channel, zun) === input.role,
    );
    return pageOfChannelUsers(context, channel, zuns);
  },

  /** Suggests the followers of the channel and of the viewer; a search finds anyone. */
  getChannelUsersForInvite: context => {
    const { state, input, viewer } = context;
    const channel = requireManager(channelOf(state, input.channelKey), viewer);
    const suggested = [...channel.followers, ...viewer.followers].filter(
      zun => !channel.members.has(zun) && !channel.banned.has(zun),
    );
    // Suggestions stay in front of the other matches. The added keys are not filtered, so a search
    // can also turn up members and banned people.
    const zuns = input.query ? [...suggested, ...allPeople(state).keys()] : suggested;
    return pageOfChannelUsers(context, channel, zuns);
  },

  getChannelBannedUsers: context => {
    const channel = requireManager(channelOf(context.state, context.input.channelKey), context.viewer);
    // A Set keeps insertion order, so reversing puts the latest ban first. The spread makes a copy
    // and leaves the set itself alone.
    return pageOfChannelUsers(context, channel, [...channel.banned].reverse());
  },
};
