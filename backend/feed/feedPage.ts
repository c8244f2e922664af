type FeedEntry = { id: string; timestamp: number };

type FeedRequest = {
  olderThan?: number;
  latestMainQuibTimestamp?: number;
  excludeItemIdPrefixes?: string[];
};

const pageSize = 15;

/** What the app sends back of the ids it holds. */
export const shortPrefix = (id: string) => id.slice(2, 10).toLowerCase();

/**
 * Picks the part of a feed, newest first, that a request asks for: the top, what is older than the top the app
 * holds, or what is newer than it.
 */
export const feedPage = <Entry extends FeedEntry>(
  entries: Entry[],
  { olderThan, latestMainQuibTimestamp, excludeItemIdPrefixes = [] }: FeedRequest,
) => {
  const held = new Set(excludeItemIdPrefixes);
  const missing = entries.filter(({ id }) => !held.has(shortPrefix(id)));
  // Never 0, which the app takes for missing.
  const newest = Math.max(1, ...entries.map(({ timestamp }) => timestamp));

  if (olderThan !== undefined) {
    const older = missing.filter(({ timestamp }) => timestamp <= olderThan);
    return { page: older.slice(0, pageSize), latestMainQuibTimestamp: olderThan || newest };
  }
  if (latestMainQuibTimestamp !== undefined) {
    const newer = missing.filter(({ timestamp }) => timestamp > latestMainQuibTimestamp);
    return {
      page: newer.slice(0, pageSize),
      latestMainQuibTimestamp: newest,
      replaceFeed: newer.length > pageSize || undefined,
    };
  }
  return { page: entries.slice(0, pageSize), latestMainQuibTimestamp: newest };
};
