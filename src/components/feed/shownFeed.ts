import type { MixedFeedItem } from '@/api/feed/feedPages';
import { extractMixedFeedItemKey } from './feedKeys';

type Entries = readonly MixedFeedItem[];

type ShownFeed = {
  feed: Entries;
  /** The feed, plus items that were removed from it while the user was reading. */
  entries: Entries;
  /** How many items of a replaced feed are still shown above this one. */
  past: number;
  /** How many entries are shown so far. */
  count: number;
};

export const showFeed = (feed: Entries, count: number): ShownFeed => ({
  feed,
  entries: feed,
  past: 0,
  count,
});

const keyOf = (entry: MixedFeedItem) => extractMixedFeedItemKey(entry, 0);

/**
 * Keeps the visible items in place when the feed changes during reading. If the feed has no more pages, any
 * missing items were removed from it.
 */
export const keepReadingPosition = (
  { entries, past, count }: ShownFeed,
  feed: Entries,
  isWhole: boolean,
): ShownFeed => {
  const shown = entries.slice(0, past || count);
  const keys = shown.map(keyOf);
  const places = new Map(feed.map((entry, index) => [keyOf(entry), index]));
  const last = keys.findLastIndex(key => places.has(key));

  if (past || last < 0) {
    const others = feed.filter(entry => !keys.includes(keyOf(entry)));
    return { feed, entries: [...shown, ...others], past: shown.length, count };
  }
  const next = (places.get(keys[last] ?? '') ?? 0) + 1;
  const cutOff = isWhole ? [] : shown.slice(last + 1);
  return {
    feed,
    entries: cutOff.length ? [...feed.slice(0, next), ...cutOff, ...feed.slice(next)] : feed,
    past: 0,
    count: Math.max(count, next + cutOff.length),
  };
};
