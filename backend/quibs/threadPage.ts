import type { QuibRecord } from '@/api/records/QuibRecord';
import type { State } from '../core/state';
import { preferencesOf } from '../settings/state';
import type { Person } from '../users/state';
import { quibRecord } from './records';
import { isVisible, type Quib } from './state';

/** How many levels of nested replies come with each direct reply. */
const inlineDepth = 2;

const ancestorsOf = ({ parent }: Quib): Quib[] => (parent ? [...ancestorsOf(parent), parent] : []);

const openReplies = (quib: Quib) => quib.replies.filter(reply => isVisible(reply) && !reply.hidden);

export const hiddenReplies = (quib: Quib) => quib.replies.filter(reply => isVisible(reply) && reply.hidden);

const chainFrom = (quib: Quib, depth = inlineDepth): Quib[] => {
  const [first] = depth > 0 ? openReplies(quib) : [];
  return first ? [quib, ...chainFrom(first, depth - 1)] : [quib];
};

const chainRecords = (state: State, quib: Quib, viewer: Person): QuibRecord[] => {
  const chain = chainFrom(quib);
  return chain.map((link, index) =>
    quibRecord(state, link, viewer, { withReplies: chain.slice(index + 1, index + 2) }),
  );
};

/** A quib's ancestors, the quib, and its replies, each followed by its first nested replies. */
export const threadPage = (
  state: State,
  focused: Quib,
  viewer: Person,
  { cursor, limit = 15 }: { cursor?: string; limit?: number },
) => {
  const start = Number(cursor ?? 0);
  const quibs =
    start === 0 ? [...ancestorsOf(focused), focused].map(quib => quibRecord(state, quib, viewer)) : [];
  const showsAll = preferencesOf(state, viewer).conversationRepliesShown === 'all';
  const replies = [...openReplies(focused), ...(showsAll ? hiddenReplies(focused) : [])];
  let next = start;
  for (const reply of replies.slice(start)) {
    // Every page has a reply, however many quibs are above the focused one, or the next would be the same page.
    if (quibs.length >= limit && next > start) break;
    quibs.push(...chainRecords(state, reply, viewer));
    next += 1;
  }
  return {
    result: {
      quibs,
      hasHiddenReplies: !showsAll && hiddenReplies(focused).length > 0,
      disallowed: focused.disallowed ?? false,
    },
    next: next < replies.length ? { cursor: String(next) } : undefined,
  };
};
