/*
 * Keeps who follows whom within a limit, and finds the followed people with whom the viewer has
 * had no dealings. Following and unfollowing both answer with whether there is room for more, so
 * the app needs no second request. Lists of people go through `pageOfUsers`, which cuts them into
 * pages and builds the records.
 */
import { jsonRoute } from '../core/area';
import { done, type Handlers, HttpError } from '../core/handler';
import { defineState, type State } from '../core/state';
import { notifyOfFollow } from '../notifications/notify';
import { allQuibs, isLive } from '../quibs/state';
import { pageOfUsers } from './records';
import { follow, type Person, personOf, unfollow } from './state';

const followLimit = defineState(() => ({ limit: 10_000 }));

/**
 * Applies to everyone in this state. Lowering it ends no existing follow; it only stops new ones.
 */
export const setFollowLimit = jsonRoute<{ limit: number }>(({ state, body }) => {
  followLimit(state).limit = body.limit;
});

export const canAddLinks = (state: State, person: Person) => person.follows.size < followLimit(state).limit;

const permissionOf = (state: State, person: Person) => ({
  result: { userAppContext: { canAddLinks: canAddLinks(state, person) } },
});

/** People the viewer follows but has never liked, requibbed or replied to. */
const leastInteractedWith = (state: State, viewer: Person) => {
  // Starts from everyone the viewer follows and strikes out the author of each quib that the
  // viewer has touched. The set is a copy, so the follows themselves stay as they are.
  const zuns = new Set(viewer.follows);
  for (const { author, likedBy, requibbedBy, replies } of allQuibs(state).values()) {
    // A reply that is no longer live doesn't count as contact.
    const hasReplied = replies.some(reply => reply.author === viewer && isLive(reply));
    if (hasReplied || likedBy.has(viewer.zun) || requibbedBy.has(viewer.zun)) zuns.delete(author.zun);
  }
  return [...zuns];
};

const leastInteractedWithSummary = (state: State, viewer: Person) => {
  const zuns = leastInteractedWith(state, viewer);
  // With seven such people, `count` is 7 while the page holds two of them.
  return { count: zuns.length, ...pageOfUsers(state, zuns, viewer, { limit: 2 }).result };
};

export const followHandlers: Handlers = {
  getFollowers: ({ input, viewer, state }) =>
    pageOfUsers(state, personOf(state, input.zun).followers, viewer, input),
  getFollowing: ({ input, viewer, state }) => {
    const { result, next } = pageOfUsers(state, personOf(state, input.zun).follows, viewer, input);
    // The summary walks through all quibs, so it is left out for later pages and for other
    // people's lists.
    const isOwnFirstPage = input.zun === viewer.zun && !input.cursor;
    const summary = isOwnFirstPage ? leastInteractedWithSummary(state, viewer) : undefined;
    return { result: { ...result, leastInteractedWith: summary }, next };
  },
  getFollowersYouKnow: ({ input, viewer, state }) => {
    // The whole overlap is worked out before paging, because `totalCount` needs it.
    const known = [...personOf(state, input.zun).followers].filter(zun => viewer.follows.has(zun));
    const { result, next } = pageOfUsers(state, known, viewer, input);
    return { result: { ...result, totalCount: known.length }, next };
  },

  createFollow: context => {
    const { input, viewer, state } = context;
    const followee = personOf(state, input.targetZun);
    // Someone already followed passes even at the limit, so a repeated request is not refused.
    // With a limit of 10,000, the follow that starts from 10,000 is the first to fail.
    if (!viewer.follows.has(followee.zun) && !canAddLinks(state, viewer))
      throw new HttpError(400, 'follow_limit_reached');
    follow(viewer, followee);
    notifyOfFollow(context, viewer, followee);
    return permissionOf(state, viewer);
  },
  deleteFollow: ({ input, viewer, state }) => {
    unfollow(viewer, personOf(state, input.targetZun));
    return permissionOf(state, viewer);
  },

  getLeastInteractedWithFollowing: ({ input, viewer, state }) =>
    pageOfUsers(state, leastInteractedWith(state, viewer), viewer, input),
  unfollowLeastInteractedWithFollowing: ({ viewer, state }) => {
    // The list is an array of its own, so unfollowing during the loop can't make it skip anyone.
    for (const zun of leastInteractedWith(state, viewer)) unfollow(viewer, personOf(state, zun));
    return done;
  },
};
