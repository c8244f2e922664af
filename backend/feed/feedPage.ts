type FeedEntry = { id: string; timestamp: number };

type FeedRequest = {
  olderThan?: number;
  latestMainQuibTimestamp?: number;
  excludeItemIdPrefixes?: string[];
};

const pageSize = 15;

/** The form in which the app sends the ids it already has. */
export const shortPrefix = (id: string) => id.slice(2, 10).toLowerCase();

/** Picks the page a request asks for, newest first: the top, or items older or newer than the app's. */
export const feedPage = <Entry extends FeedEntry>(
  entries: Entry[],
  { olderThan, latestMainQuibTimestamp, excludeItemIdPrefixes = [] }: FeedRequest,
) => {
  const loaded = new Set(excludeItemIdPrefixes);
  const missing = entries.filter(({ id }) => !loaded.has(shortPrefix(id)));
  // Never 0, which the app treats as missing.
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
