import type { Page } from '@/api/operations/operation';
import { done, found, type Handlers, pageOf } from '../core/handler';
import type { State } from '../core/state';
import { allQuibs } from '../quibs/state';
import { userRecord } from './records';
import { allPeople, findByUsername, follow, type Person, peopleOf, personOf, unfollow } from './state';

const pageOfUsers = (state: State, zuns: Iterable<number>, viewer: Person, page: Page) => {
  const people = peopleOf(state, zuns);
  const { page: shown, next } = pageOf(people, page);
  return { result: { users: shown.map(person => userRecord(state, person, viewer)) }, next };
};

/** People the viewer follows but has never liked a quib of. */
const leastInteractedWith = (state: State, viewer: Person) => {
  const liked = new Set(
    [...allQuibs(state).values()].flatMap(({ likedBy, author }) =>
      likedBy.has(viewer.zun) ? author.zun : [],
    ),
  );
  return [...viewer.follows].filter(zun => !liked.has(zun));
};

const userAppContext = { userAppContext: { canAddLinks: true } };

export const userHandlers: Handlers = {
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
    const matches = [...allPeople(state).values()]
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
