import type { Page } from '@/api/operations/operation';
import { done, found, type Handlers, pageOf } from '../core/handler';
import { userRecord } from '../state/records';
import { findByUsername, follow, type Person, type State, unfollow } from '../state/state';

const personOf = (state: State, zun: number) => found(state.people.get(zun), 'user');

const pageOfUsers = (state: State, zuns: Iterable<number>, viewer: Person, page: Page) => {
  const people = [...zuns].flatMap(zun => state.people.get(zun) ?? []);
  const { page: shown, next } = pageOf(people, page);
  return { result: { users: shown.map(person => userRecord(state, person, viewer)) }, next };
};

/** Those whom the viewer follows and has never liked anything of. */
const leastInteractedWith = ({ quibs }: State, viewer: Person) => {
  const liked = new Set(
    [...quibs.values()].flatMap(({ likedBy, author }) => (likedBy.has(viewer.zun) ? author.zun : [])),
  );
  return [...viewer.follows].filter(zun => !liked.has(zun));
};

const userAppContext = { userAppContext: { canAddLinks: true } };

export const users: Handlers = {
  getUser: ({ input, viewer, state }) => ({
    result: { user: userRecord(state, personOf(state, input.zun), viewer) },
  }),
  getUserByZUN: ({ input, viewer, state }) => ({
    result: { user: userRecord(state, personOf(state, input.zun), viewer) },
  }),
  getUserByUsername: ({ input, viewer, state }) => ({
    result: { user: userRecord(state, found(findByUsername(state, input.username), 'user'), viewer) },
  }),

  getFollowers: ({ input, viewer, state }) =>
    pageOfUsers(state, personOf(state, input.zun).followers, viewer, input),
  getFollowing: ({ input, viewer, state }) =>
    pageOfUsers(state, personOf(state, input.zun).follows, viewer, input),
  getFollowersYouKnow: ({ input, viewer, state }) => {
    const known = [...personOf(state, input.zun).followers].filter(zun => viewer.follows.has(zun));
    const { result, next } = pageOfUsers(state, known, viewer, input);
    return { result: { ...result, totalCount: known.length }, next };
  },

  createFollow: ({ input, viewer, state }) => {
    follow(viewer, personOf(state, input.targetZun));
    return { result: userAppContext };
  },
  deleteFollow: ({ input, viewer, state }) => {
    unfollow(viewer, personOf(state, input.targetZun));
    return { result: userAppContext };
  },

  getLeastInteractedWithFollowing: ({ input, viewer, state }) =>
    pageOfUsers(state, leastInteractedWith(state, viewer), viewer, input),
  unfollowLeastInteractedWithFollowing: ({ viewer, state }) => {
    for (const zun of leastInteractedWith(state, viewer)) unfollow(viewer, personOf(state, zun));
    return done;
  },

  limitVisibility: ({ input, viewer, state }) => {
    const { zun } = personOf(state, input.targetZun);
    (input.block ? viewer.blocks : viewer.mutes).add(zun);
    return done;
  },
  removeVisibilityRestrictions: ({ input, viewer }) => {
    viewer.blocks.delete(input.targetZun);
    viewer.mutes.delete(input.targetZun);
    return done;
  },
  reportUser: () => done,

  searchUsers: ({ input, viewer, state }) => {
    const wanted = input.q.toLowerCase().replace(/^@/, '');
    const matches = [...state.people.values()]
      .filter(person => `${person.username} ${person.displayName}`.toLowerCase().includes(wanted))
      .filter(person => !input.excludeSelf || person !== viewer);
    return pageOfUsers(
      state,
      matches.map(({ zun }) => zun),
      viewer,
      input,
    );
  },
};
