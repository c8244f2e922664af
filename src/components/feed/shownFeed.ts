import type { MixedFeedItem } from '@/api/feedPages';
import { extractMixedFeedItemKey } from './feedKeys';

type Entries = readonly MixedFeedItem[];

type ShownFeed = {
  feed: Entries;
  /** The feed, below those entries that it lost while they were read. */
  entries: Entries;
  lost: number;
  /** How many entries are shown so far. */
  count: number;
};

export const showFeed = (feed: Entries, count: number): ShownFeed => ({
  feed,
  entries: feed,
  lost: 0,
  count,
});

const keyOf = (entry: MixedFeedItem) => extractMixedFeedItemKey(entry, 0);

/** The feed has changed under somebody who reads the entry at `place`: it stays before them, and so does a way on. */
export const keepPlace = ({ entries, lost, count }: ShownFeed, place: number, feed: Entries): ShownFeed => {
  const keys = feed.map(keyOf);
  const read = entries.slice(place, count).map(keyOf);
  const kept = lost ? undefined : read.find(key => keys.includes(key));
  if (kept !== undefined) {
    const movedBy = keys.indexOf(kept) - place - read.indexOf(kept);
    return showFeed(feed, count + Math.max(0, movedBy));
  }
  const past = entries.slice(0, lost || count);
  const pastKeys = new Set(past.map(keyOf));
  const others = feed.filter(entry => !pastKeys.has(keyOf(entry)));
  return { feed, entries: [...past, ...others], lost: past.length, count };
};
