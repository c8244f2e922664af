/*
 * Creates groups, changes their settings and links, and moves people in and out. A person is
 * either admitted at once or invited first; `answerInvitation` settles an invitation, and `remove`
 * ends a membership. Changes to an existing group start from the caller's seat, except for joining
 * by link, where the caller may not have one yet. Membership changes and new names are announced
 * with a system line through `deliver`, while quieter changes only refresh inboxes.
 */
import type { DirectQuibMembershipAction } from '@/api/records/DirectQuibConversation';
import type { DirectQuibGroupInviteRecord } from '@/api/records/DirectQuibGroupInvite';
import type { Context, ViewerContext } from '../core/backend';
import { tick } from '../core/clock';
import { found, type Handlers, HttpError, pageOf } from '../core/handler';
import { userRecord } from '../users/records';
import { type Person, personOf } from '../users/state';
import { deliver, pushInbox, pushInboxToAll, succeeded } from './delivery';
import { allow, canAddDirectly, canWriteTo, groupOf, managerSeatOf, seatOf, writerSeatOf } from './rights';
import {
  addConversation,
  addMember,
  allConversations,
  type Conversation,
  type Group,
  groupWithCode,
  membersOf,
  newGroup,
  newId,
  type Seat,
} from './state';

const isActive = ({ members }: Conversation, { zun }: Person) => members.get(zun)?.status === 'active';

/**
 * Admins may always invite, members with write access only if the group allows it, and readers
 * never.
 */
const canInvite = (seat: Seat) =>
  seat.member.status === 'active' &&
  (seat.member.access === 'admin' || (seat.member.access === 'write' && groupOf(seat).membersCanInvite));

/**
 * The one way to active membership for people added directly, accepting an invitation or joining
 * by link. When people let themselves in, sender and target are the same person.
 */
const admit = (context: Context, conversation: Conversation, sender: Person, target: Person) => {
  if (isActive(conversation, target)) return succeeded;
  // Reading starts at the moment of joining, and the member must be in place before `deliver` so
  // that the line reaches them too.
  addMember(conversation, target, { lastReadAt: tick(context.state) });
  return deliver(context, conversation, {
    type: 'group_membership_addition',
    sender,
    target,
    text: `${target.zun}`,
  });
};

export const answerInvitation = (context: Context, { conversation, member }: Seat, isAccepted: boolean) => {
  // Answering a second time, or after having joined some other way, changes nothing and still
  // succeeds.
  if (member.status !== 'invited') return succeeded;
  if (isAccepted) return admit(context, conversation, member.person, member.person);
  // A declined invitation leaves no trace: no removed status and no system line. Only the person's
  // own inbox is refreshed.
  conversation.members.delete(member.person.zun);
  return pushInbox(context, [member]);
};

const add = (context: Context, { conversation, member: { person: inviter } }: Seat, target: Person) => {
  // Targets who are already in, or to whom the inviter can't write, are skipped without an error,
  // so the others in the same request still go through.
  if (isActive(conversation, target) || !canWriteTo(context.state, inviter, target)) return;
  if (canAddDirectly(context.state, inviter, target)) admit(context, conversation, inviter, target);
  else
    pushInbox(context, [
      addMember(conversation, target, { status: 'invited', category: 'request', inviter }),
    ]);
};

const remove = (context: Context, { conversation, member: { person: sender } }: Seat, target: Person) => {
  const member = conversation.members.get(target.zun);
  // Taking out somebody who was only invited withdraws the invitation. The status stays 'invited'
  // on this object, so the next check ends the method.
  if (member?.status === 'invited') answerInvitation(context, { conversation, member }, false);
  if (member?.status !== 'active') return;
  member.status = 'removed';
  // `deliver` below reaches only active and invited members, so the removed person has to be told
  // here.
  pushInbox(context, [member]);
  // A group is never left without an admin.
  const remaining = membersOf(conversation, 'active');
  // If the only admin leaves, the first remaining active member takes over. In an empty group
  // there is nobody to promote.
  if (remaining[0] && !remaining.some(({ access }) => access === 'admin')) remaining[0].access = 'admin';
  deliver(context, conversation, { type: 'group_membership_removal', sender, target, text: `${target.zun}` });
};

const setAccess =
  (access: 'admin' | 'write') =>
  (context: Context, { conversation }: Seat, target: Person) => {
    // Somebody who is only invited can't be promoted or demoted.
    const active = membersOf(conversation, 'active');
    const member = found(
      active.find(({ person }) => person === target),
      'member',
    );
    // Demoting needs another active admin. With host and friend both admins, the first demotion
    // works and the second fails with 'last_admin'.
    if (access !== 'admin' && !active.some(other => other !== member && other.access === 'admin'))
      throw new HttpError(400, 'last_admin');
    member.access = access;
    pushInboxToAll(context, conversation);
  };

const membershipActions: Record<DirectQuibMembershipAction, typeof add> = {
  add,
  remove,
  promote: setAccess('admin'),
  demote: setAccess('write'),
};

/** Has a field for each criterion that applies. Nobody here holds a collection. */
const meetsCriteria = ({ invite, host }: Group, viewer: Person) => ({
  ...(invite?.criteria?.followers === 'follows' && {
    followers: host === viewer || host.follows.has(viewer.zun),
  }),
  ...(invite?.criteria?.hasCollectionIds?.length ? { hasCollectionIds: false } : undefined),
});

/**
 * `expired` compares the requested code with the current one, so a replaced link can still show
 * the group's name and photo while being marked as expired.
 */
const inviteRecord = (
  conversation: Conversation,
  inviteCode: string,
  viewer: Person,
): DirectQuibGroupInviteRecord => {
  const group = found(conversation.group, 'group');
  return {
    inviteCode,
    conversationId: conversation.id,
    name: group.name,
    photoUrl: group.photoUrl,
    participantCount: membersOf(conversation, 'active').length,
    expired: group.invite?.code !== inviteCode,
    criteria: group.invite?.criteria,
    meetsCriteria: meetsCriteria(group, viewer),
  };
};

const join = (context: ViewerContext, conversationId: string, inviteCode: string) => {
  const { state, viewer } = context;
  const conversation = found(allConversations(state).get(conversationId), 'group');
  const group = found(conversation.group, 'group');
  allow(group.invite?.code === inviteCode, 'invite_expired');
  // Without criteria the object is empty and `every` is true, so the link is open to all who hold
  // it. A required collection always yields false and closes it.
  allow(Object.values(meetsCriteria(group, viewer)).every(Boolean), 'criteria_not_met');
  return admit(context, conversation, viewer, viewer);
};

export const groupHandlers: Handlers = {
  putDirectQuibGroupV3: context => {
    const { input, viewer, state } = context;
    // Everyone is looked up before the group is created, so a zun that fails here leaves no
    // half-made group behind.
    const people = input.participantZuns.map(zun => personOf(state, zun));
    const group = newGroup({ host: viewer, name: input.name });
    const conversation = addConversation(state, { id: newId(), createdAt: tick(state), group });
    const member = addMember(conversation, viewer, { access: 'admin' });
    // The creator is already active by now, so their own zun in the list is skipped.
    for (const person of people) add(context, { conversation, member }, person);
    // Inviting refreshes only the invited person's inbox, so the creator needs a push of their
    // own.
    pushInbox(context, [member]);
    return { result: { conversationId: conversation.id } };
  },

  postDirectQuibGroupNameV3: context => {
    const seat = managerSeatOf(context);
    const group = groupOf(seat);
    // Fields left out keep their value. Only a changed name gets a system line; a new description
    // just refreshes inboxes.
    const { name = group.name, description = group.description } = context.input;
    const isRenamed = name !== group.name;
    Object.assign(group, { name, description });
    return isRenamed
      ? deliver(context, seat.conversation, { type: 'group_name_change', sender: context.viewer, text: name })
      : pushInboxToAll(context, seat.conversation);
  },
  postDirectQuibGroupPhotoUrlV3: context => {
    const seat = managerSeatOf(context);
    // An empty `photoUrl` removes the photo.
    groupOf(seat).photoUrl = context.input.photoUrl || undefined;
    return pushInboxToAll(context, seat.conversation);
  },
  updateDirectQuibGroupPreferences: context => {
    const seat = managerSeatOf(context);
    const { membersCanInvite, periodicallyValidateMemberships } = context.input;
    // Both preferences are written together, so one that is left out of the input becomes
    // undefined.
    Object.assign(groupOf(seat), { membersCanInvite, periodicallyValidateMemberships });
    return pushInboxToAll(context, seat.conversation);
  },

  postDirectQuibGroupMembershipV3: context => {
    const { input, viewer, state } = context;
    const { action, inviteCode } = input;
    // `hasOwn` keeps out names that every object inherits, such as 'toString'.
    if (!Object.hasOwn(membershipActions, action)) throw new HttpError(400, 'invalid_action');
    // Accepts a list, a single zun or neither: [4, 7] stays a list, 4 becomes [4], and nothing
    // gives an empty list.
    const targets = [input.targetZuns ?? input.targetZun ?? []].flat().map(zun => personOf(state, zun));
    // Also true for an empty list, so an 'add' with a code but no target lets the viewer join.
    const isAboutSelf = targets.every(target => target === viewer);
    // Has to come before `seatOf`, because somebody who joins by link may have no seat.
    if (action === 'add' && inviteCode && isAboutSelf) return join(context, input.conversationId, inviteCode);
    const seat = seatOf(context);
    groupOf(seat);
    const isLeaving = action === 'remove' && isAboutSelf;
    allow(action === 'add' ? canInvite(seat) : isLeaving || seat.member.access === 'admin', 'not_an_admin');
    for (const target of targets) membershipActions[action](context, seat, target);
    return succeeded;
  },

  postDirectQuibAcceptGroupInviteV3: context => answerInvitation(context, seatOf(context), true),
  postDirectQuibDeclineGroupInviteV3: context => answerInvitation(context, seatOf(context), false),

  getDirectQuibGroupInvites: context => {
    const { page, next } = pageOf(membersOf(managerSeatOf(context).conversation, 'invited'), context.input);
    const invites = page.map(({ person }) => ({
      invitee: userRecord(context.state, person, context.viewer),
    }));
    return { result: { invites }, next };
  },

  getDirectQuibGroupInviteV3: ({ input: { conversationId = '', inviteCode }, viewer, state }) => {
    // Looking up a code needs no seat, so people can see a group before joining it. An unknown
    // code gives an empty result.
    if (inviteCode) {
      const conversation = groupWithCode(state, inviteCode);
      return { result: conversation ? inviteRecord(conversation, inviteCode, viewer) : {} };
    }
    // An unknown id or a one-to-one conversation gives an empty result here, before a seat is
    // asked for.
    if (!allConversations(state).get(conversationId)?.group) return { result: {} };
    const seat = seatOf({ state, viewer, input: { conversationId } });
    const { invite } = groupOf(seat);
    // The current link is shown only to members who could invite people themselves.
    return { result: invite && canInvite(seat) ? inviteRecord(seat.conversation, invite.code, viewer) : {} };
  },

  putDirectQuibGroupInviteV3: context => {
    const seat = writerSeatOf(context);
    const group = groupOf(seat);
    const { inviteCode, criteria } = context.input;
    // A member who may invite can create the first link, but not change it.
    allow(group.invite ? seat.member.access === 'admin' : canInvite(seat), 'not_an_admin');
    // Sending the current code keeps the link and replaces its criteria; any other code is
    // refused.
    if (inviteCode && inviteCode !== group.invite?.code) throw new HttpError(400, 'invite_expired');
    // Without a code the link is reset: the old code joins the expired ones and a new one takes
    // its place, so `join` refuses the old link from then on.
    if (!inviteCode && group.invite) group.expiredCodes.push(group.invite.code);
    group.invite = { code: inviteCode || newId(), criteria };
    return { result: { inviteCode: group.invite.code } };
  },
};
