import type { Page } from '@/api/operations/operation';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { done, found, type Handlers, pageOf } from '../core/handler';
import { channelRecord, userRecord } from '../state/records';
import type { Channel, Person, State } from '../state/state';

const channelOf = (state: State, key: string) => found(state.channels.get(key), 'channel');

/** Feeds of the network's own open like channels, but nobody runs them. */
const ownFeeds: Record<string, ChannelRecord | undefined> = {
  trending: { key: 'trending', type: 'feed', name: 'Trending', showQuibTags: true },
  following: { key: 'following', type: 'feed', name: 'Following', showQuibTags: true },
};

const pageOfChannels = (channels: Channel[], viewer: Person, page: Page) => {
  const { page: shown, next } = pageOf(channels, page);
  return { result: { channels: shown.map(channel => channelRecord(channel, viewer)) }, next };
};

const belongsTo = {
  follow: ({ followers }: Channel, zun: number) => followers.has(zun),
  member: ({ members }: Channel, zun: number) => members.has(zun),
  moderate: ({ leadZun, moderatorZun }: Channel, zun: number) => leadZun === zun || moderatorZun === zun,
};

export const channels: Handlers = {
  getChannel: ({ input, viewer, state }) => ({
    result: { channel: ownFeeds[input.key] ?? channelRecord(channelOf(state, input.key), viewer) },
  }),

  getChannelDetails: ({ input, viewer, state }) => {
    const { leadZun, moderatorZun = 0 } = channelOf(state, input.key);
    const record = (zun: number) => {
      const person = state.people.get(zun);
      return person && userRecord(state, person, viewer);
    };
    return { result: { details: { lead: record(leadZun), moderator: record(moderatorZun) } } };
  },

  getChannelFollowersYouKnow: ({ input, viewer, state }) => {
    const known = [...channelOf(state, input.channelKey).followers]
      .filter(zun => viewer.follows.has(zun))
      .flatMap(zun => state.people.get(zun) ?? []);
    const { page, next } = pageOf(known, input);
    return { result: { users: page.map(person => userRecord(state, person, viewer)) }, next };
  },

  discoverChannels: ({ input, viewer, state }) => {
    const unknown = [...state.channels.values()].filter(
      ({ key, followers }) => key !== input.currentChannelKey && !followers.has(viewer.zun),
    );
    return pageOfChannels(unknown, viewer, input);
  },
  getUserChannels: ({ input, viewer, state }) => {
    const belongs = belongsTo[input.category];
    const theirs = [...state.channels.values()].filter(channel => belongs(channel, input.zun));
    return pageOfChannels(theirs, viewer, input);
  },
  getUserQuibableChannels: ({ input, viewer, state }) => {
    const open = [...state.channels.values()].filter(
      ({ followers, membersOnly, members }) =>
        followers.has(viewer.zun) && (!membersOnly || members.has(viewer.zun)),
    );
    return pageOfChannels(open, viewer, input);
  },
  searchChannels: ({ input, viewer, state }) => {
    const wanted = input.q.toLowerCase().replace(/^\//, '');
    const matches = [...state.channels.values()].filter(({ key, name }) =>
      `${key} ${name}`.toLowerCase().includes(wanted),
    );
    return pageOfChannels(matches, viewer, input);
  },

  createFeedFollow: ({ input, viewer, state }) => {
    channelOf(state, input.feedKey).followers.add(viewer.zun);
    return done;
  },
  deleteFeedFollow: ({ input, viewer, state }) => {
    channelOf(state, input.feedKey).followers.delete(viewer.zun);
    return done;
  },

  addFavoriteFeed: ({ input, viewer }) => {
    if (!viewer.favorites.includes(input.feedKey)) viewer.favorites.push(input.feedKey);
    return done;
  },
  removeFavoriteFeed: ({ input, viewer }) => {
    viewer.favorites = viewer.favorites.filter(key => key !== input.feedKey);
    return done;
  },
  setFavoriteFeedPosition: ({ input, viewer }) => {
    const others = viewer.favorites.filter(key => key !== input.feedKey);
    viewer.favorites = others.toSpliced(input.position, 0, input.feedKey);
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
