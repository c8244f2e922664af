import { done, type Handlers, HttpError, pageOf } from '../core/handler';
import type { State } from '../core/state';
import { notifyOfReaction } from '../notifications/notify';
import { userRecord } from '../users/records';
import { allPeople, type Person } from '../users/state';
import { once, transfer } from '../zints/ledger';
import { quibRecord } from './records';
import { allQuibs, bookmarksOf, isLive, quibOf, reactionTimesOf } from './state';

/** Most recent first. */
const usersOf = (state: State, zuns: Set<number>, viewer: Person) =>
  [...zuns].reverse().flatMap(zun => {
    const person = allPeople(state).get(zun);
    return person ? userRecord(state, person, viewer) : [];
  });

export const reactionHandlers: Handlers = {
  getQuibLikes: ({ input, viewer, state }) => {
    const { page, next } = pageOf(usersOf(state, quibOf(state, input.quibHash).likedBy, viewer), input);
    return { result: { likes: page.map(reactor => ({ reactor })) }, next };
  },
  createQuibLike: context => {
    const { input, viewer, state } = context;
    const quib = quibOf(state, input.quibHash);
    quib.likedBy.add(viewer.zun);
    notifyOfReaction(context, quib, 'quib-reaction', viewer);
    reactionTimesOf(state, viewer).likes.set(input.quibHash, Date.now());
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
  createRequib: context => {
    const { input, viewer, state } = context;
    const quib = quibOf(state, input.quibHash);
    quib.requibbedBy.add(viewer.zun);
    notifyOfReaction(context, quib, 'requib', viewer);
    reactionTimesOf(state, viewer).requibs.set(input.quibHash, Date.now());
    return { result: { quibHash: input.quibHash } };
  },
  deleteRequib: ({ input, viewer, state }) => {
    quibOf(state, input.quibHash).requibbedBy.delete(viewer.zun);
    return done;
  },

  getQuibQuotes: ({ input, viewer, state }) => {
    const quotes = quibOf(state, input.quibHash).quotedBy.filter(isLive).reverse();
    const { page, next } = pageOf(quotes, input);
    return { result: { quotes: page.map(quib => quibRecord(state, quib, viewer)) }, next };
  },

  tipQuib: context =>
    once(context, context.input.idempotencyKey, () => {
      const { input, viewer, state } = context;
      const { quibHash, zintsAmount: amount } = input;
      const quib = quibOf(state, quibHash);
      if (!isLive(quib)) throw new HttpError(400, 'quib_deleted');
      transfer(context, { kind: 'tip-quib', amount, from: viewer, to: quib.author, quibHash });
      quib.tips.set(viewer.zun, (quib.tips.get(viewer.zun) ?? 0) + amount);
      notifyOfReaction(context, quib, 'quib-tip', viewer);
      return done;
    }),

  getBookmarkedQuibs: ({ input, viewer, state }) => {
    const bookmarked = [...bookmarksOf(state, viewer)]
      .reverse()
      .flatMap(hash => allQuibs(state).get(hash) ?? []);
    const { page, next } = pageOf(bookmarked, input);
    return { result: { bookmarks: page.map(quib => quibRecord(state, quib, viewer)) }, next };
  },
  bookmarkQuib: ({ input, viewer, state }) => {
    const quib = quibOf(state, input.quibHash);
    if (!bookmarksOf(state, viewer).has(quib.hash)) quib.bookmarkCount += 1;
    bookmarksOf(state, viewer).add(quib.hash);
    return done;
  },
  removeQuibBookmark: ({ input, viewer, state }) => {
    const quib = quibOf(state, input.quibHash);
    if (bookmarksOf(state, viewer).delete(quib.hash)) quib.bookmarkCount -= 1;
    return done;
  },
};
