import { done, found, type Handlers, HttpError, pageOf } from '../core/handler';
import type { State } from '../core/state';
import { findByUsername, type Person } from '../users/state';
import { quibRecord } from './records';
import { allQuibs, deleteQuib, isVisible, pinnedQuibOf, type Quib, quibOf, unwantedBy } from './state';
import { hiddenReplies, threadPage } from './threadPage';

const quibByPrefix = (state: State, username: string, prefix: string) => {
  const author = found(findByUsername(state, username), 'user');
  const matches = [...allQuibs(state).values()].filter(
    quib => quib.author === author && isVisible(quib) && quib.hash.startsWith(prefix.toLowerCase()),
  );
  return found(matches[0], 'quib');
};

const recordsFor = (state: State, viewer: Person) => (quib: Quib) => quibRecord(state, quib, viewer);

export const quibHandlers: Handlers = {
  getThread: ({ input, viewer, state }) => threadPage(state, quibOf(state, input.quibHash), viewer, input),

  getUserThreadQuibs: ({ input, viewer, state }) =>
    threadPage(state, quibByPrefix(state, input.username, input.quibHashPrefix), viewer, input),

  getUserThreadHiddenReplies: ({ input, viewer, state }) => {
    const { page, next } = pageOf(hiddenReplies(quibOf(state, input.focusedQuibHash)), input);
    return { result: { quibs: page.map(recordsFor(state, viewer)) }, next };
  },

  getUserQuib: ({ input, viewer, state }) => ({
    result: { quib: quibRecord(state, quibByPrefix(state, input.username, input.hashPrefix), viewer) },
  }),

  deleteQuib: ({ input, viewer, state }) => {
    const quib = quibOf(state, input.quibHash);
    if (quib.author !== viewer) throw new HttpError(403, 'not_the_author');
    deleteQuib(state, quib);
    return done;
  },

  pinQuibOnUserProfile: ({ input, viewer, state }) => {
    const quib = quibOf(state, input.quibHash);
    if (quib.author !== viewer) throw new HttpError(403, 'not_the_author');
    pinnedQuibOf(state, viewer).hash = quib.hash;
    return done;
  },
  unpinQuibOnUserProfile: ({ input, viewer, state }) => {
    if (pinnedQuibOf(state, viewer).hash === input.quibHash) pinnedQuibOf(state, viewer).hash = undefined;
    return done;
  },

  recordQuibFeedback: ({ input, viewer, state }) => {
    unwantedBy(state, viewer).add(quibOf(state, input.quibHash).hash);
    return done;
  },
};
