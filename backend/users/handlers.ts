import { done, found, type Handlers } from '../core/handler';
import type { State } from '../core/state';
import { allQuibs } from '../quibs/state';
import { pageOfUsers, userRecord } from './records';
import { findByUsername, follow, matchedContactsOf, type Person, personOf, unfollow } from './state';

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

  getContactsUsers: ({ input, viewer, state }) =>
    pageOfUsers(state, matchedContactsOf(state, viewer), viewer, input),
};
