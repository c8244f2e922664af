import type { FeedSummary } from '@/api/records/FeedSummary';
import { done, type Handlers, Refusal } from '../core/handler';
import { channelRecord, userRecord } from '../state/records';
import { feedPage } from './feedPage';
import {
  feedItem,
  feedOf,
  followedChannels,
  hasNewItems,
  highlightedChannels,
  suggestedUsers,
} from './feeds';

const ownFeeds = ['home', 'following', 'trending'];

/** Suggestions go with the first page and with the third. */
const itemsBeforeSuggestions = [0, 30];

export const feed: Handlers = {
  getFeedItems: ({ input, viewer, state }) => {
    const { feedKey, excludeItemIdPrefixes = [] } = input;
    if (!ownFeeds.includes(feedKey) && !state.channels.has(feedKey)) throw new Refusal(404, 'unknown_feed');
    const entries = feedOf(state, feedKey, viewer, input.sortMode?.type === 'reverse-chron');
    const { page, ...place } = feedPage(entries, input);
    const seenAt = viewer.feedsSeen.get(feedKey) ?? 0;
    if (input.updateState && input.olderThan === undefined) viewer.feedsSeen.set(feedKey, Date.now());
    const suggests =
      input.includeUserSuggestions && itemsBeforeSuggestions.includes(excludeItemIdPrefixes.length);
    const suggestions = suggests ? suggestedUsers(state, viewer).slice(0, 8) : [];
    return {
      result: {
        ...place,
        items: page.map(entry => feedItem(state, entry, viewer, feedKey)),
        suggestedUsers: suggestions.map(person => userRecord(state, person, viewer)),
        feedTopSeenAtTimestamp: seenAt,
      },
    };
  },

  setFeedSeen: ({ input, viewer }) => {
    for (const { feedKey, accessTimestamp, latestItemTimestamp = 0 } of input.feeds) {
      const seen = Math.max(viewer.feedsSeen.get(feedKey) ?? 0, accessTimestamp, latestItemTimestamp);
      viewer.feedsSeen.set(feedKey, seen);
    }
    return done;
  },

  getFeedSummaries: ({ viewer, state }) => {
    const summaries = followedChannels(state, viewer).map((channel, index): FeedSummary => {
      const { key, name = key, imageUrl, viewerContext } = channelRecord(channel, viewer);
      return {
        key,
        name,
        imageUrl,
        type: 'channel',
        sectionRank: 1,
        viewerContext: {
          ...viewerContext,
          hasUnseenItems: hasNewItems(state, key, viewer),
          activityRank: index,
        },
      };
    });
    return {
      result: {
        feedSummaries: [
          {
            type: 'feed',
            key: 'trending',
            name: 'Trending',
            imageUrl: '/_media/channel-memes.jpg',
            sectionRank: 0,
          },
          ...summaries,
        ],
      },
    };
  },

  getHighlightedChannels: ({ viewer, state }) => ({
    result: {
      channels: highlightedChannels(state, viewer).map(channel => channelRecord(channel, viewer)),
      viewerContext: { defaultFeed: viewer.preferences.defaultFeed ?? 'home' },
    },
  }),

  dismissSuggestedUsers: ({ input, viewer }) => {
    for (const zun of input.zuns) viewer.dismissed.add(zun);
    return done;
  },
  setSuggestedUsersAsSeen: () => done,
  dismissNewUserFollowsBanner: ({ viewer }) => {
    viewer.isNewcomer = false;
    return done;
  },
};
