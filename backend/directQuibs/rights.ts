import { found, HttpError } from '../core/handler';
import type { State } from '../core/state';
import { preferencesOf } from '../settings/state';
import type { Person } from '../users/state';
import { allConversations, counterPartyOf, dropExpired, pairId, type Seat } from './state';

/** The accounts that the network suggests to everybody. */
const suggestedUsernames = ['zella', 'vera'];

/** Where the recipient's settings put a first message. */
const inboxFor = (state: State, sender: Person, recipient: Person) => {
  if (recipient.follows.has(sender.zun)) return 'primary';
  const { recommendDirectQuibInbox = 'primary', defaultDirectQuibInbox = 'request' } = preferencesOf(
    state,
    recipient,
  );
  return suggestedUsernames.includes(sender.username ?? '')
    ? recommendDirectQuibInbox
    : defaultDirectQuibInbox;
};

export const categoryFor = (state: State, sender: Person, recipient: Person) =>
  inboxFor(state, sender, recipient) === 'primary' ? 'default' : 'request';

export const canWriteTo = (state: State, sender: Person, recipient: Person) => {
  if (sender === recipient || recipient.blocks.has(sender.zun) || sender.blocks.has(recipient.zun))
    return false;
  if (allConversations(state).has(pairId(sender, recipient))) return true;
  if (recipient.mutes.has(sender.zun)) return false;
  return inboxFor(state, sender, recipient) !== 'block';
};

/** Anybody else has to accept an invitation. */
export const canAddDirectly = (state: State, adder: Person, person: Person) =>
  person.follows.has(adder.zun) && canWriteTo(state, adder, person);

export const accessOf = (state: State, seat: Seat) => {
  const other = counterPartyOf(seat);
  return other && !canWriteTo(state, seat.member.person, other.person) ? 'read' : seat.member.access;
};

export const allow = (isAllowed: unknown, reason: string) => {
  if (!isAllowed) throw new HttpError(403, reason);
};

type Asking = { state: State; viewer: Person; input: { conversationId: string } };

/** The viewer's seat in the requested conversation. A pending invitation counts. */
export const seatOf = ({ state, viewer, input }: Asking): Seat => {
  const conversation = found(allConversations(state).get(input.conversationId), 'conversation');
  const member = conversation.members.get(viewer.zun);
  if (!member || member.status === 'removed') throw new HttpError(403, 'not_a_member');
  dropExpired(conversation);
  return { conversation, member };
};

export const writerSeatOf = (asking: Asking) => {
  const seat = seatOf(asking);
  allow(seat.member.status === 'active' && accessOf(asking.state, seat) !== 'read', 'read_only');
  return seat;
};

/** For shared settings: a group's admins may change them, and both people of a pair. */
export const managerSeatOf = (asking: Asking) => {
  const seat = writerSeatOf(asking);
  allow(!seat.conversation.group || seat.member.access === 'admin', 'not_an_admin');
  return seat;
};

export const groupOf = ({ conversation }: Seat) => found(conversation.group, 'group');
