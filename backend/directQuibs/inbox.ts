import type { Page } from '@/api/operations/operation';
import type { ShareTarget } from '@/api/operations/quibs';
import type { DirectQuibCategoryTarget, DirectQuibInboxFilter } from '@/api/records/DirectQuibConversation';
import type { Context, ViewerContext } from '../core/backend';
import { type Handlers, HttpError, pageOf } from '../core/handler';
import type { State } from '../core/state';
import { findPeople } from '../explore/search';
import { pageOfUsers, userRecord } from '../users/records';
import { isInvisibleTo, type Person, peopleOf } from '../users/state';
import { markRead, pushInbox, succeeded } from './delivery';
import { answerInvitation } from './groups';
import { conversationRecord, isUnread } from './records';
import { accessOf, seatOf } from './rights';
import { allConversations, counterPartyOf, dropExpired, type Member, membersOf, type Seat } from './state';

const lastActivity = ({ conversation }: Seat) =>
  conversation.messages.at(-1)?.sentAt ?? conversation.createdAt;

/** Pinned conversations first, then by last message. People who are muted or blocked are left out. */
const inboxOf = (state: State, viewer: Person, category: DirectQuibCategoryTarget = 'default') =>
  [...allConversations(state).values()]
    .flatMap(conversation => {
      const member = conversation.members.get(viewer.zun);
      if (member?.category !== category || member.status === 'removed') return [];
      const other = counterPartyOf({ conversation, member });
      dropExpired(conversation);
      return other && isInvisibleTo(viewer, other.person) ? [] : { conversation, member };
    })
    .sort(
      (a, b) =>
        Number(!!b.member.isPinned) - Number(!!a.member.isPinned) || lastActivity(b) - lastActivity(a),
    );

export const unreadConversationCount = ({ state, viewer }: ViewerContext) =>
  inboxOf(state, viewer).filter(seat => !seat.member.isMuted && isUnread(seat)).length;

const filters: Record<DirectQuibInboxFilter, (seat: Seat) => boolean> = {
  unread: isUnread,
  group: ({ conversation }) => !!conversation.group,
  '1-1': ({ conversation }) => !conversation.group,
};

const searchableTexts = ({ conversation, member }: Seat) => [
  conversation.group?.name,
  ...membersOf(conversation, 'active').flatMap(({ person }) =>
    person === member.person ? [] : [person.username, person.displayName],
  ),
  ...conversation.messages.flatMap(({ type, deletedBy, text }) =>
    type === 'text' && !deletedBy ? text : [],
  ),
];

const pageOfConversations = (state: State, seats: Seat[], input: Page) => {
  const { page, next } = pageOf(seats, input);
  return { result: { conversations: page.map(seat => conversationRecord(state, seat)) }, next };
};

/** Recent conversations that the viewer can write in, then mutual follows. */
const shareTargets = (state: State, viewer: Person) => {
  const recent = inboxOf(state, viewer).filter(seat => accessOf(state, seat) !== 'read');
  const friends = peopleOf(state, viewer.follows).filter(({ follows }) => follows.has(viewer.zun));
  const candidates = new Set([...recent.map(seat => counterPartyOf(seat)?.person ?? seat), ...friends]);
  return [...candidates]
    .slice(0, 12)
    .map(
      (target): ShareTarget =>
        'zun' in target
          ? { type: 'user', content: { user: userRecord(state, target, viewer) } }
          : { type: 'group-conversation', content: { conversation: conversationRecord(state, target) } },
    );
};

const categorize = (context: Context, seat: Seat, category: DirectQuibCategoryTarget) => {
  if (!['default', 'request', 'archived', 'deleted'].includes(category))
    throw new HttpError(400, 'invalid_category');
  if (seat.member.status === 'invited' && (category === 'default' || category === 'deleted'))
    return answerInvitation(context, seat, category === 'default');
  seat.member.category = category;
  if (category !== 'deleted') return pushInbox(context, [seat.member]);
  seat.member.isPinned = false;
  return markRead(context, seat);
};

const setOwn = (context: ViewerContext & { input: { conversationId: string } }, changes: Partial<Member>) =>
  pushInbox(context, [Object.assign(seatOf(context).member, changes)]);

export const inboxHandlers: Handlers = {
  getDirectQuibInbox: ({ input, viewer, state }) => {
    const seats = inboxOf(state, viewer, input.category);
    const { result, next } = pageOfConversations(
      state,
      input.filter ? seats.filter(filters[input.filter]) : seats,
      input,
    );
    const requests = inboxOf(state, viewer, 'request');
    const summary = {
      requestsCount: requests.length,
      hasUnreadRequests: requests.some(isUnread),
      hasArchived: inboxOf(state, viewer, 'archived').length > 0,
    };
    return { result: { ...result, ...summary }, next };
  },

  searchDirectQuibInbox: ({ input, viewer, state }) => {
    const q = input.q.trim().toLowerCase();
    const matches = (seat: Seat) => q && searchableTexts(seat).some(text => text?.toLowerCase().includes(q));
    return pageOfConversations(state, inboxOf(state, viewer, input.category).filter(matches), input);
  },

  getDirectQuibConversation: context => ({
    result: { conversation: conversationRecord(context.state, seatOf(context)) },
  }),

  getDirectQuibUsers: ({ input, viewer, state }) => {
    const excluded = [viewer.zun, ...(input.excludeZuns?.split(',').map(Number) ?? [])];
    const recent = inboxOf(state, viewer).flatMap(seat => counterPartyOf(seat)?.person.zun ?? []);
    const zuns = findPeople(state, viewer, input.q ?? '', recent).filter(zun => !excluded.includes(zun));
    return pageOfUsers(state, zuns, viewer, input);
  },

  shareQuib: ({ viewer, state }) => ({ result: { targets: shareTargets(state, viewer) } }),

  postDirectQuibReadV3: context => markRead(context, seatOf(context)),
  manuallyMarkConversationUnread: context => setOwn(context, { isMarkedUnread: true }),
  pinDirectQuibConversation: context => setOwn(context, { isPinned: true }),
  unpinDirectQuibConversation: context => setOwn(context, { isPinned: false }),
  postDirectQuibConversationNotificationsV3: context => setOwn(context, { isMuted: context.input.muted }),

  postDirectQuibConversationCategorizationV3: context =>
    categorize(context, seatOf(context), context.input.category),
  postDirectQuibConversationCategorizationBulkV3: context => {
    for (const seat of inboxOf(context.state, context.viewer, 'request'))
      categorize(context, seat, context.input.category);
    return succeeded;
  },
};
