import { done, type Handlers, pageOf } from '../core/handler';
import { userRecord } from '../users/records';
import { allPeople } from '../users/state';
import { builtInFeeds, channelRecord, pageOfChannels } from './records';
import { canQuibIn, isManager } from './roles';
import { allChannels, type Channel, channelOf, favoritesOf } from './state';

const belongsTo = {
  follow: ({ followers }: Channel, zun: number) => followers.has(zun),
  member: ({ members }: Channel, zun: number) => members.has(zun),
  moderate: isManager,
};

export const channelHandlers: Handlers = {
  getChannel: ({ input, viewer, state }) => ({
    result: {
      channel: builtInFeeds.get(input.key) ?? channelRecord(state, channelOf(state, input.key), viewer),
    },
  }),

  getChannelDetails: ({ input, viewer, state }) => {
    const { leadZun, moderators, invites } = channelOf(state, input.key);
    const [moderatorZun] = moderators;
    const invited = invites.get(viewer.zun);
    const record = (zun = 0) => {
      const person = allPeople(state).get(zun);
      return person && userRecord(state, person, viewer);
    };
    const invite = invited && { role: invited.role, inviter: record(invited.inviter?.zun) };
    return {
      result: {
        details: { lead: record(leadZun), moderator: record(moderatorZun), viewerContext: { invite } },
      },
    };
  },

  getChannelFollowersYouKnow: ({ input, viewer, state }) => {
    const known = [...channelOf(state, input.channelKey).followers]
      .filter(zun => viewer.follows.has(zun))
      .flatMap(zun => allPeople(state).get(zun) ?? []);
    const { page, next } = pageOf(known, input);
    return { result: { users: page.map(person => userRecord(state, person, viewer)) }, next };
  },

  discoverChannels: ({ input, viewer, state }) => {
    const unfollowed = [...allChannels(state).values()].filter(
      ({ key, followers }) => key !== input.currentChannelKey && !followers.has(viewer.zun),
    );
    return pageOfChannels(state, unfollowed, viewer, input);
  },
  getUserChannels: ({ input, viewer, state }) => {
    const belongs = belongsTo[input.category];
    const theirs = [...allChannels(state).values()].filter(channel => belongs(channel, input.zun));
    return pageOfChannels(state, theirs, viewer, input);
  },
  getUserQuibableChannels: ({ input, viewer, state }) => {
    const open = [...allChannels(state).values()].filter(
      channel => channel.followers.has(viewer.zun) && (!input.forComposer || canQuibIn(channel, viewer.zun)),
    );
    return pageOfChannels(state, open, viewer, input);
  },

  createFeedFollow: ({ input, viewer, state }) => {
    channelOf(state, input.feedKey).followers.add(viewer.zun);
    return done;
  },
  deleteFeedFollow: ({ input, viewer, state }) => {
    channelOf(state, input.feedKey).followers.delete(viewer.zun);
    return done;
  },

  addFavoriteFeed: ({ input, viewer, state }) => {
    if (!favoritesOf(state, viewer).keys.includes(input.feedKey))
      favoritesOf(state, viewer).keys.push(input.feedKey);
    return done;
  },
  removeFavoriteFeed: ({ input, viewer, state }) => {
    favoritesOf(state, viewer).keys = favoritesOf(state, viewer).keys.filter(key => key !== input.feedKey);
    return done;
  },
  setFavoriteFeedPosition: ({ input, viewer, state }) => {
    const others = favoritesOf(state, viewer).keys.filter(key => key !== input.feedKey);
    favoritesOf(state, viewer).keys = others.toSpliced(input.position, 0, input.feedKey);
    return done;
  },

  enableChannelNotifications: ({ input, viewer, state }) => {
    channelOf(state, input.channelKey).notifies.add(viewer.zun);
    return { result: { success: true } };
  },
  disableChannelNotifications: ({ input, viewer, state }) => {
    channelOf(state, input.channelKey).notifies.delete(viewer.zun);
    return { result: { success: true } };
  },
};
