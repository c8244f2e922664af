/*
 * Answers searches for people, channels and quibs by scanning everything in the state. Each query
 * is trimmed and lowercased, items that don't match are dropped, and rank orders the rest by a
 * list of scores. The handlers then apply their own filters before cutting a page, so that a page
 * isn't left short by items removed afterwards.
 */
import { channelRecord, pageOfChannels } from '../channels/records';
import { allChannels } from '../channels/state';
import { type Handlers, pageOf } from '../core/handler';
import type { State } from '../core/state';
import { quibRecord } from '../quibs/records';
import { allQuibs, isLive, type Quib } from '../quibs/state';
import { pageOfUsers } from '../users/records';
import { allPeople, isInvisibleTo, type Person } from '../users/state';

/** Sorts by the first score, then by the second, and so on; highest first. */
const rank = <Item>(items: Item[], ...scores: ((item: Item) => number | boolean)[]) =>
  items.toSorted((a, b) => scores.map(score => Number(score(b)) - Number(score(a))).find(Boolean) ?? 0);

/** 3 for a name that equals the text, 2 for one that starts with it, 1 for one that contains it, else 0. */
const closeness = (text: string, names: (string | undefined)[]) =>
  Math.max(
    ...names.map((name = '') => {
      const lower = name.toLowerCase();
      // The three tests add up, since an equal name also starts with and contains the text. For
      // "moss", the name "Moss" gives 3, "Mossy" 2 and "Old moss" 1.
      return Number(lower === text) + Number(lower.startsWith(text)) + Number(lower.includes(text));
    }),
  );

const normalize = (q: string) => q.trim().toLowerCase();

/** The zuns of the people who match, best first. */
export const findPeople = (state: State, viewer: Person, q: string, prioritized: number[] = []) => {
  // A blank query or a lone "@" leaves an empty text, which every name starts with, so everyone
  // matches.
  const text = normalize(q).replace(/^@/, '');
  const score = ({ username, displayName }: Person) => closeness(text, [username, displayName]);
  // A score of 0 is falsy, so the filter drops people who don't match at all. Being prioritized
  // only reorders those who do; it adds nobody.
  return rank(
    [...allPeople(state).values()].filter(score),
    ({ zun }) => prioritized.includes(zun),
    score,
    ({ zun }) => viewer.follows.has(zun),
    ({ followers, extraFollowers }) => followers.size + extraFollowers,
  ).map(({ zun }) => zun);
};

const findChannels = (state: State, viewer: Person, q: string, prioritizeFollowed = false) => {
  const text = normalize(q).replace(/^\//, '');
  const score = ({ key, name }: { key: string; name: string }) => closeness(text, [key, name]);
  // When prioritizeFollowed is off, the first score is false for every channel, so it ties and
  // closeness decides.
  return rank(
    [...allChannels(state).values()].filter(score),
    ({ followers }) => prioritizeFollowed && followers.has(viewer.zun),
    score,
    ({ followers, extraFollowers }) => followers.size + extraFollowers,
  );
};

const hasTerm = (text: string, term: string) => {
  // The dollar sign is optional, so "ticker:moss" and "ticker:$moss" both look for moss. A bare
  // "ticker:" doesn't fit the pattern and is searched for as ordinary text.
  const [, ticker] = term.match(/^ticker:\$?(.+)/) ?? [];
  // Compares whole cashtags, so moss doesn't find "$mossy", whereas a plain word matches anywhere
  // in the text.
  return ticker ? [...text.matchAll(/\$(\w+)/g)].some(([, tag]) => tag === ticker) : text.includes(term);
};

const recentFirst = 'sort:recent';

/** Quibs with every word of the query; "ticker:x" stands for the cashtag $X. */
const findQuibs = (state: State, viewer: Person, q: string) => {
  const words = normalize(q).split(/\s+/).filter(Boolean);
  const terms = words.filter(word => word !== recentFirst);
  // A query that is blank or holds only the sort word stops here, because a test of no terms would
  // pass for every quib.
  if (!terms.length) return [];
  const matches = [...allQuibs(state).values()].filter(
    quib =>
      isLive(quib) &&
      !isInvisibleTo(viewer, quib.author) &&
      terms.every(term => hasTerm(quib.text.toLowerCase(), term)),
  );
  // Sorting by recent gives every quib 0, so they all tie and the timestamp decides. Otherwise two
  // likes and one requib make 3.
  const popularity = ({ likedBy, requibbedBy }: Quib) =>
    words.includes(recentFirst) ? 0 : likedBy.size + requibbedBy.size;
  // Reversed, so that quibs of the same millisecond are newest first too.
  return rank(matches.reverse(), popularity, ({ timestamp }) => timestamp);
};

export const searchHandlers: Handlers = {
  searchUsers: ({ input, viewer, state }) => {
    // The priorities arrive as one string, so "12,7" becomes the numbers 12 and 7. When they are
    // absent, findPeople falls back to an empty list.
    const zuns = findPeople(state, viewer, input.q, input.prioritizeZuns?.split(',').map(Number)).filter(
      zun => !input.excludeSelf || zun !== viewer.zun,
    );
    return pageOfUsers(state, zuns, viewer, input);
  },

  searchUsersForStarterPacks: ({ input, viewer, state }) =>
    pageOfUsers(state, findPeople(state, viewer, input.search), viewer, input),

  searchChannels: ({ input, viewer, state }) => {
    const channels = findChannels(state, viewer, input.q, input.prioritizeFollowed).filter(
      channel => !input.forComposer || channelRecord(state, channel, viewer).viewerContext?.canQuib,
    );
    return pageOfChannels(state, channels, viewer, input);
  },

  searchQuibs: ({ input, viewer, state }) => {
    const { page, next } = pageOf(findQuibs(state, viewer, input.q), input);
    return { result: { quibs: page.map(quib => quibRecord(state, quib, viewer)) }, next };
  },

  // Only the results are merged and any cursor is dropped, so a summary can't be paged through.
  searchSummary: ({ input: { q, maxUsers, maxChannels }, viewer, state }) => ({
    result: {
      ...pageOfUsers(state, findPeople(state, viewer, q), viewer, { limit: maxUsers }).result,
      ...pageOfChannels(state, findChannels(state, viewer, q), viewer, { limit: maxChannels }).result,
    },
  }),
};
