import type { QuibRecord } from './QuibRecord';
import type { UserRecord } from './UserRecord';

/** Why a quib is in the feed. */
export type IncludeReason = { type: string };

/** The label above a quib: who in the viewer's network interacted with it. */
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
  /** Only the last one is rendered, below the main quib. */
  replies?: QuibRecord[];
  otherParticipants?: UserRecord[];
  meta?: { includeReason?: IncludeReason; topHat?: TopHat; authorQuality?: string };
  pinned?: boolean;
};

export type FeedSortMode = { type: string };

/** One page of a feed. */
export type FeedItemsResult = {
  items: FeedItem[];
  suggestedUsers?: UserRecord[];
  latestMainQuibTimestamp?: number;
  feedTopSeenAtTimestamp?: number;
  /** Set when there are too many new items to prepend to the cached pages. */
  replaceFeed?: boolean;
};
