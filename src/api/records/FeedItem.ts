import type { QuibRecord } from './QuibRecord';
import type { UserRecord } from './UserRecord';

/** Why the feed holds a quib. */
export type IncludeReason = { type: string };

/** Who of the viewer's circle did something with the quib, named above it. */
export type TopHat = {
  type: string;
  interactionType?: string;
  actor1: UserRecord;
  actor2?: UserRecord;
  /** `actor1` included. */
  numActors: number;
};

export type FeedItem = {
  id: string;
  timestamp?: number;
  quib: QuibRecord;
  /** Of these the last is drawn, below the main quib. */
  replies?: QuibRecord[];
  otherParticipants?: UserRecord[];
  meta?: { includeReason?: IncludeReason; topHat?: TopHat; authorQuality?: string };
  pinned?: boolean;
};

export type FeedSortMode = { type: string };

/** What one request for a part of a feed answers. */
export type FeedItemsResult = {
  items: FeedItem[];
  suggestedUsers?: UserRecord[];
  latestMainQuibTimestamp?: number;
  feedTopSeenAtTimestamp?: number;
  /** Set when too much is new to join it to the pages that are held. */
  replaceFeed?: boolean;
};
