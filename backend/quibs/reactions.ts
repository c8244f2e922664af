import { done, type Handlers, pageOf } from '../core/handler';
import { quibRecord, userRecord } from '../state/records';
import type { Person, State } from '../state/state';
import { quibOf } from './handlers';
import { isThere } from './state';

/** The latest first. */
const usersOf = (state: State, zuns: Set<number>, viewer: Person) =>
  [...zuns].reverse().flatMap(zun => {
    const person = state.people.get(zun);
    return person ? userRecord(state, person, viewer) : [];
  });

export const reactions: Handlers = {
  getQuibLikes: ({ input, viewer, state }) => {
    const { page, next } = pageOf(usersOf(state, quibOf(state, input.quibHash).likedBy, viewer), input);
    return { result: { likes: page.map(reactor => ({ reactor })) }, next };
  },
  createQuibLike: ({ input, viewer, state }) => {
    quibOf(state, input.quibHash).likedBy.add(viewer.zun);
    return done;
  },
  deleteQuibLike: ({ input, viewer, state }) => {
    quibOf(state, input.quibHash).likedBy.delete(viewer.zun);
    return done;
  },

  getQuibRequibbers: ({ input, viewer, state }) => {
    const { page, next } = pageOf(usersOf(state, quibOf(state, input.quibHash).requibbedBy, viewer), input);
    return { result: { users: page }, next };
  },
  createRequib: ({ input, viewer, state }) => {
    quibOf(state, input.quibHash).requibbedBy.add(viewer.zun);
    return { result: { quibHash: input.quibHash } };
  },
  deleteRequib: ({ input, viewer, state }) => {
    quibOf(state, input.quibHash).requibbedBy.delete(viewer.zun);
    return done;
  },

  getQuibQuotes: ({ input, viewer, state }) => {
    const quotes = quibOf(state, input.quibHash).quotedBy.filter(isThere).reverse();
    const { page, next } = pageOf(quotes, input);
    return { result: { quotes: page.map(quib => quibRecord(state, quib, viewer)) }, next };
  },

  getBookmarkedQuibs: ({ input, viewer, state }) => {
    const kept = [...viewer.bookmarks].reverse().flatMap(hash => state.quibs.get(hash) ?? []);
    const { page, next } = pageOf(kept, input);
    return { result: { bookmarks: page.map(quib => quibRecord(state, quib, viewer)) }, next };
  },
  bookmarkQuib: ({ input, viewer, state }) => {
    const quib = quibOf(state, input.quibHash);
    if (!viewer.bookmarks.has(quib.hash)) quib.bookmarkCount += 1;
    viewer.bookmarks.add(quib.hash);
    return done;
  },
  removeQuibBookmark: ({ input, viewer, state }) => {
    const quib = quibOf(state, input.quibHash);
    if (viewer.bookmarks.delete(quib.hash)) quib.bookmarkCount -= 1;
    return done;
  },
};
