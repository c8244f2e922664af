import type { Page } from '@/api/operations/operation';
import { type Handlers, pageOf } from '../core/handler';
import type { State } from '../core/state';
import { quibRecord } from '../quibs/records';
import { allQuibs, isLive, pinnedQuibOf, type Quib, reactionTimesOf } from '../quibs/state';
import { isInvisibleTo, type Person, personOf } from './state';

type Entry = { quib: Quib; at: number; asRequib?: boolean };

const liveQuibs = (state: State) => [...allQuibs(state).values()].filter(isLive);

/** A pinned quib comes first. */
const written = (state: State, person: Person): Entry[] => {
  const pinned = pinnedQuibOf(state, person).hash;
  return liveQuibs(state)
    .filter(({ author }) => author === person)
    .map(quib => ({ quib, at: quib.hash === pinned ? Number.MAX_SAFE_INTEGER : quib.timestamp }));
};

const reactedTo = (state: State, person: Person, viewer: Person, kind: 'likes' | 'requibs'): Entry[] => {
  const times = reactionTimesOf(state, person)[kind];
  const asRequib = kind === 'requibs';
  return liveQuibs(state)
    .filter(quib => (asRequib ? quib.requibbedBy : quib.likedBy).has(person.zun))
    .filter(({ author }) => !isInvisibleTo(viewer, author))
    .map(quib => ({ quib, at: times.get(quib.hash) ?? quib.timestamp, asRequib }));
};

const newestFirst = (state: State, entries: Entry[], viewer: Person, input: Page) => {
  const { page, next } = pageOf(
    entries.toReversed().sort((a, b) => b.at - a.at),
    input,
  );
  return {
    result: { quibs: page.map(({ quib, asRequib }) => quibRecord(state, quib, viewer, { asRequib })) },
    next,
  };
};

export const profileQuibHandlers: Handlers = {
  getUserQuibs: ({ input, viewer, state }) => {
    const person = personOf(state, input.zun);
    const roots = written(state, person).filter(({ quib }) => !quib.parent);
    return newestFirst(state, [...roots, ...reactedTo(state, person, viewer, 'requibs')], viewer, input);
  },
  getUserQuibsAndReplies: ({ input, viewer, state }) =>
    newestFirst(state, written(state, personOf(state, input.zun)), viewer, input),
  getUserLikedQuibs: ({ input, viewer, state }) =>
    newestFirst(state, reactedTo(state, personOf(state, input.zun), viewer, 'likes'), viewer, input),
};
