/*
 * Connects the feed handlers to the backend, and reports unseen feeds and the autoplay setting to
 * the app.
 */
import type { Area } from '../core/area';
import { seededUsername } from '../users/people';
import { seededPerson } from '../users/seed';
import { unseenFeeds } from './feeds';
import { feedHandlers } from './handlers';
import { feedsSeenBy } from './state';

export const feedArea: Area = {
  seed: ({ state, now }) => {
    const seen = feedsSeenBy(state, seededPerson(state, seededUsername));
    // Marks three feeds as last seen an hour and a half ago, leaving room for newer quibs.
    for (const key of ['home', 'walks', 'kitchen']) seen.set(key, now - 90 * 60_000);
  },
  handlers: [feedHandlers],
  appContext: () => ({ enabledVideoAutoplay: true }),
  unseen: ({ state, viewer }) => ({ channelFeeds: unseenFeeds(state, viewer) }),
};
