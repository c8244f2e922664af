import type { Channel, Person, Quib, State } from '../state/state';

type NewQuib = {
  hash: string;
  author: Person;
  text: string;
  timestamp: number;
  parent?: Quib;
  channel?: Channel;
  quotes?: Quib[];
} & Partial<Quib>;

export const addQuib = (state: State, { parent, quotes = [], ...details }: NewQuib): Quib => {
  const quib: Quib = {
    threadHash: parent?.threadHash ?? details.hash,
    parent,
    quotes,
    quotedBy: [],
    replies: [],
    likedBy: new Set(),
    requibbedBy: new Set(),
    bookmarkCount: 0,
    viewCount: 0,
    ...details,
    channel: details.channel ?? parent?.channel,
  };
  state.quibs.set(quib.hash, quib);
  parent?.replies.push(quib);
  for (const quoted of quotes) quoted.quotedBy.push(quib);
  return quib;
};

/** A deleted quib stays where others have answered it, as a gap. */
export const deleteQuib = (state: State, quib: Quib) => {
  quib.deleted = true;
  for (const person of state.people.values()) person.bookmarks.delete(quib.hash);
};

export const isThere = (quib: Quib) => !quib.deleted;
