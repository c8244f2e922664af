/*
 * Decides who belongs to a channel and in what role, from invites and join codes to removals and
 * bans. Each handler looks the channel up, checks that the request may go ahead, then edits the
 * channel's sets in place, so a refused request leaves them as they were. Entry goes through admit
 * and loss of membership through dropRoles, which keep members, moderators and invites in step.
 */
import { tick } from '../core/clock';
import { done, found, type Handlers, HttpError } from '../core/handler';
import { notify, pushNotificationCounts } from '../notifications/notify';
import { personOf } from '../users/state';
import { admit, dropRoles, isManager, requireManager, requireOwner } from './roles';
import { type Channel, channelOf, newInviteCode } from './state';

/**
 * Unanswered moderator invites count toward this cap; the owner, held in leadZun, does not.
 */
const maxModerators = 10;

const refuseBanned = (channel: Channel, zun: number) => {
  if (channel.banned.has(zun)) throw new HttpError(403, 'banned_from_channel');
};

export const membershipHandlers: Handlers = {
  inviteChannelUserToRole: context => {
    const { viewer, state } = context;
    const { channelKey, inviteZun, role } = context.input;
    if (role !== 'member' && role !== 'moderator') throw new HttpError(400, 'invalid_role');
    const channel = (role === 'member' ? requireManager : requireOwner)(channelOf(state, channelKey), viewer);
    const { zun } = personOf(state, inviteZun);
    refuseBanned(channel, zun);
    // The owner counts as already a moderator here, while a plain member can still be invited to
    // moderate.
    if (role === 'member' ? channel.members.has(zun) : isManager(channel, zun))
      throw new HttpError(400, 'already_in_role');
    // An invite to moderate includes membership.
    if (channel.invites.get(zun)?.role === 'moderator') return done;
    // Seats are reserved when the invite is made: 7 moderators and 3 pending invites reach 10, so
    // the next is refused. Accepting moves a seat from pending to moderators and leaves the sum
    // unchanged.
    const pending = [...channel.invites.values()].filter(invite => invite.role === 'moderator');
    if (role === 'moderator' && channel.moderators.size + pending.length >= maxModerators)
      throw new HttpError(400, 'too_many_moderators');
    // Overwrites a pending member invite, which is how it gets raised to a moderator one.
    channel.invites.set(zun, { role, inviter: viewer, timestamp: tick(state) });
    pushNotificationCounts(context, personOf(state, zun));
    return done;
  },

  respondToChannelInvite: context => {
    const { input, viewer, state } = context;
    const { zun } = viewer;
    const channel = channelOf(state, input.channelKey);
    const invite = channel.invites.get(zun);
    const { role, inviter } = found(invite?.role === input.role ? invite : undefined, 'invite');
    // Deleted before the answer is looked at, so declining uses up the invite too.
    channel.invites.delete(zun);
    if (!input.accept) return done;
    admit(channel, zun);
    if (role === 'moderator') channel.moderators.add(zun);
    if (inviter)
      notify(context, inviter, {
        type: 'channel-role-accept',
        groupKey: `${channel.key}:${role}`,
        id: String(zun),
        actor: viewer,
        channel,
        content: { role },
      });
    return done;
  },

  removeChannelUserFromRole: ({ input: { channelKey, removeZun, role }, viewer, state }) => {
    const channel = channelOf(state, channelKey);
    const isSelf = removeZun === viewer.zun;
    if (!isSelf) {
      // Removing a moderator's membership would also end their moderator role, so that needs the
      // owner as well. People may always step down themselves, except the owner, who is stopped
      // below.
      const needsOwner = role === 'moderator' || channel.moderators.has(removeZun);
      (needsOwner ? requireOwner : requireManager)(channel, viewer);
    }
    if (removeZun === channel.leadZun) throw new HttpError(403, 'cannot_remove_owner');
    if (!(role === 'moderator' ? channel.moderators : channel.members).has(removeZun))
      throw new HttpError(400, 'not_in_role');
    if (role === 'moderator') {
      // A former moderator stays on as a member.
      channel.moderators.delete(removeZun);
      return done;
    }
    dropRoles(channel, removeZun);
    // Leaving by choice puts no restriction on the person; admit lifts one on re-entry.
    if (!isSelf) channel.restricted.add(removeZun);
    return done;
  },

  banUserFromChannel: ({ input, viewer, state }) => {
    const channel = requireManager(channelOf(state, input.channelKey), viewer);
    const { zun } = personOf(state, input.banZun);
    if (isManager(channel, zun)) throw new HttpError(403, 'cannot_ban_moderator');
    // Followers are left alone, so a banned person can still be in that set.
    dropRoles(channel, zun);
    channel.banned.add(zun);
    return done;
  },
  unbanUserFromChannel: ({ input, viewer, state }) => {
    requireManager(channelOf(state, input.channelKey), viewer).banned.delete(input.unbanZun);
    return done;
  },

  joinChannelViaCode: ({ input, viewer: { zun }, state }) => {
    const channel = channelOf(state, input.channelKey);
    if (input.inviteCode !== channel.inviteCode) throw new HttpError(400, 'invalid_invite_code');
    refuseBanned(channel, zun);
    admit(channel, zun);
    // Joining has fulfilled a member invite, but a moderator invite still offers something and
    // stays open.
    if (channel.invites.get(zun)?.role === 'member') channel.invites.delete(zun);
    return done;
  },
  resetChannelInviteCode: ({ input, viewer, state }) => {
    const channel = requireManager(channelOf(state, input.channelKey), viewer);
    // Joining compares against this one field, so the previous code stops working at once.
    channel.inviteCode = newInviteCode();
    return { result: { inviteCode: channel.inviteCode } };
  },
};
