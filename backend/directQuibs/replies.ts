import type { Context } from '../core/backend';
import { defineState } from '../core/state';
import { seedPeople } from '../users/people';
import { deliver, markRead } from './delivery';
import { accessOf } from './rights';
import { membersOf, type Seat } from './state';

const replies = [
  'Ha! I was just thinking about that.',
  'Good point. Let me sleep on it.',
  'Out of the house right now, will have a proper look tonight.',
  'Yes please.',
  'You always know how to find these things.',
  'Tell me more?',
  'Noted, and thank you 🙏',
];

/** By conversation id, so that several messages in a row get one reply. */
const timersOf = defineState(
  () => new Map<string, NodeJS.Timeout>(),
  timers => [...timers.values()].map(clearTimeout),
);

const reply = (context: Context, { conversation, member: sender }: Seat) => {
  // Nobody speaks for a person who has the app open.
  const connected = context.stream.viewers();
  const candidates = membersOf(conversation, 'active').filter(
    member =>
      member !== sender &&
      !connected.includes(member.person) &&
      seedPeople.some(({ username }) => username === member.person.username) &&
      accessOf(context.state, { conversation, member }) !== 'read',
  );
  const turn = conversation.storedIds.size;
  const member = candidates[turn % candidates.length];
  if (!member) return;
  markRead(context, { conversation, member });
  deliver(context, conversation, { sender: member.person, text: replies[turn % replies.length]! });
};

/** Has a seeded member answer, so that one person alone sees a living inbox. */
export const scheduleReply = (context: Context, seat: Seat) => {
  const { replyTakes } = context.settings;
  if (replyTakes === undefined) return;
  const timers = timersOf(context.state);
  clearTimeout(timers.get(seat.conversation.id));
  timers.set(seat.conversation.id, setTimeout(reply, replyTakes, context, seat));
};
