import type { QuibRecord } from '@/api/records/QuibRecord';
import { quibRecord } from '../state/records';
import type { Person, Quib, State } from '../state/state';
import { isThere } from './state';

/** So many answers to an answer come along with it. */
const inlineDepth = 2;

/** A deleted quib is still shown where a conversation hangs on it. */
export const isVisible = (quib: Quib): boolean => isThere(quib) || quib.replies.some(isVisible);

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

/** The way down to a quib, the quib, and the answers to it, each with the start of what it led to. */
export const threadPage = (
  state: State,
  focused: Quib,
  viewer: Person,
  { cursor, limit = 15 }: { cursor?: string; limit?: number },
) => {
  const start = Number(cursor ?? 0);
  const quibs =
    start === 0 ? [...ancestorsOf(focused), focused].map(quib => quibRecord(state, quib, viewer)) : [];
  const replies = openReplies(focused);
  let next = start;
  for (const reply of replies.slice(start)) {
    if (quibs.length >= limit) break;
    quibs.push(...chainRecords(state, reply, viewer));
    next += 1;
  }
  return {
    result: {
      quibs,
      hasHiddenReplies: hiddenReplies(focused).length > 0,
      disallowed: focused.disallowed ?? false,
    },
    next: next < replies.length ? { cursor: String(next) } : undefined,
  };
};
