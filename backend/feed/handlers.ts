/*
 * Answers the client's feed calls by joining the feed builders with what is remembered per person.
 * A page request runs through feedOf, feedPage and feedItem in that order. getFeedItems and
 * setFeedSeen both write the seen times, on which the unseen marks of getFeedSummaries depend, and
 * dismissals change what later requests suggest.
 */
import type { FeedSummary } from '@/api/records/FeedSummary';
import { channelRecord, favoritePositionOf } from '../channels/records';
import { allChannels } from '../channels/state';
import { tick } from '../core/clock';
import { done, type Handlers, HttpError } from '../core/handler';
import { preferencesOf } from '../settings/state';
import { userRecord } from '../users/records';
import { feedPage } from './feedPage';
import {
  feedItem,
  feedOf,
  followedChannels,
  hasNewItems,
  highlightedChannels,
  suggestedUsers,
} from './feeds';
import { dismissedBy, feedsSeenBy } from './state';

const builtInFeeds = ['home', 'following', 'trending'];

/** Suggested users come with the first and the third page. */
const itemsBeforeSuggestions = [0, 30];

export const feedHandlers: Handlers = {
  getFeedItems: ({ input, viewer, state }) => {
    const { feedKey, excludeItemIdPrefixes = [] } = input;
    // feedOf would answer an unknown key with an empty list, so the 404 has to be raised here.
    if (!builtInFeeds.includes(feedKey) && !allChannels(state).has(feedKey))
      throw new HttpError(404, 'unknown_feed');
    const entries = feedOf(state, feedKey, viewer, input.sortMode?.type === 'reverse-chron');
    const { page, ...position } = feedPage(entries, input);
    // Must be read before the update below; otherwise the answer would carry the time of this very
    // request instead of the previous visit.
    const seenAt = feedsSeenBy(state, viewer).get(feedKey) ?? 0;
    // Only a request from the top of the feed counts as a visit. Paging down sends olderThan and
    // leaves the seen time alone.
    if (input.updateState && input.olderThan === undefined)
      feedsSeenBy(state, viewer).set(feedKey, tick(state));
    // The number of excluded ids tells how far the client has got, and it has to match exactly: 0
    // or 30 brings suggestions, 29 or 31 doesn't. Channel feeds get none.
    const suggests =
      input.includeUserSuggestions &&
      !allChannels(state).has(feedKey) &&
      itemsBeforeSuggestions.includes(excludeItemIdPrefixes.length);
    const suggestions = suggests ? suggestedUsers(state, viewer).slice(0, 8) : [];
    return {
      result: {
        ...position,
        items: page.map(entry => feedItem(state, entry, viewer, feedKey)),
        suggestedUsers: suggestions.map(person => userRecord(state, person, viewer)),
        feedTopSeenAtTimestamp: seenAt,
      },
    };
  },

  setFeedSeen: ({ input, viewer, state }) => {
    for (const { feedKey, accessTimestamp, latestItemTimestamp = 0 } of input.feeds) {
      // The seen time never moves back: with 500 stored, an access at 300 and a latest item at 400
      // leave it at 500. A request that arrives late therefore can't make old items look new
      // again.
      const seen = Math.max(
        feedsSeenBy(state, viewer).get(feedKey) ?? 0,
        accessTimestamp,
        latestItemTimestamp,
      );
      feedsSeenBy(state, viewer).set(feedKey, seen);
    }
    return done;
  },

  getFeedSummaries: ({ viewer, state }) => {
    // The activity rank is just the position in followedChannels, which follows the order of the
    // channel map.
    const summaries = followedChannels(state, viewer).map((channel, index): FeedSummary => {
      const { key, name, imageUrl } = channel;
      return {
        key,
        name,
        imageUrl,
        type: 'channel',
        sectionRank: 1,
        viewerContext: {
          favoritePosition: favoritePositionOf(state, viewer, key),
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
      channels: highlightedChannels(state, viewer).map(channel => channelRecord(state, channel, viewer)),
      viewerContext: { defaultFeed: preferencesOf(state, viewer).defaultFeed ?? 'home' },
    },
  }),

  dismissSuggestedUsers: ({ input, viewer, state }) => {
    // The set absorbs repeats, and suggestedUsers leaves these people out from the next request
    // on.
    for (const zun of input.zuns) dismissedBy(state, viewer).add(zun);
    return done;
  },
  dismissNewUserFollowInstructions: ({ viewer }) => {
    viewer.needsFollowInstructions = false;
    return done;
  },
  setSuggestedUsersAsSeen: () => done,
  dismissNewUserFollowsBanner: ({ viewer }) => {
    // getUserAppContext reads this flag: once it is false, the context has no newUserStatus any
    // more.
    viewer.isNewcomer = false;
    return done;
  },
};
