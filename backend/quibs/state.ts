import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import type { Channel } from '../channels/state';
import { found } from '../core/handler';
import { definePersonState, defineState, type State } from '../core/state';
import { allPeople, type Person } from '../users/state';

export type Quib = {
  hash: string;
  threadHash: string;
  parent?: Quib;
  author: Person;
  text: string;
  timestamp: number;
  channel?: Channel;
  embeds?: Partial<QuibEmbeds>;
  quotes: Quib[];
  quotedBy: Quib[];
  replies: Quib[];
  likedBy: Set<number>;
  requibbedBy: Set<number>;
  /** The zints given for it, by the giver's zun. */
  tips: Map<number, number>;
  bookmarkCount: number;
  viewCount: number;
  hidden?: boolean;
  replyDisabled?: boolean;
  disallowed?: boolean;
  pinned?: boolean;
  deleted?: boolean;
};

/** By hash, in the order they were added. */
export const allQuibs = defineState(() => new Map<string, Quib>());

/** Hashes, oldest bookmark first. */
export const bookmarksOf = definePersonState(() => new Set<string>());

/** When a person liked and requibbed quibs, by hash. Seeded reactions have no entry. */
export const reactionTimesOf = definePersonState(() => ({
  likes: new Map<string, number>(),
  requibs: new Map<string, number>(),
}));

/** The hashes of the quibs that a person asked to see fewer like; their home feed leaves these out. */
export const unwantedBy = definePersonState(() => new Set<string>());

/** The quib pinned to a person's profile. */
export const pinnedQuibOf = definePersonState((): { hash?: string } => ({}));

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
    tips: new Map(),
    bookmarkCount: 0,
    viewCount: 0,
    ...details,
    channel: details.channel ?? parent?.channel,
  };
  allQuibs(state).set(quib.hash, quib);
  parent?.replies.push(quib);
  for (const quoted of quotes) quoted.quotedBy.push(quib);
  return quib;
};

/** Only marks the quib, so that its replies keep their place in the thread. */
export const deleteQuib = (state: State, quib: Quib) => {
  quib.deleted = true;
  for (const person of allPeople(state).values()) bookmarksOf(state, person).delete(quib.hash);
};

export const isLive = (quib: Quib) => !quib.deleted;

/** A deleted quib stays visible while it has visible replies. */
export const isVisible = (quib: Quib): boolean => isLive(quib) || quib.replies.some(isVisible);

export const quibOf = (state: State, hash: string): Quib => {
  const quib = allQuibs(state).get(hash);
  return found(quib && isVisible(quib) ? quib : undefined, 'quib');
};
