import type { ChannelRecord } from './ChannelRecord';
import type { IncludeReason } from './FeedItem';
import type { QuibEmbeds } from './QuibEmbeds';
import type { UserRecord } from './UserRecord';

/** A minimal user reference. */
export type UserMention = { zun: number; username?: string; displayName?: string };

type QuibViewerContext = {
  reacted?: boolean;
  requib?: boolean;
  bookmarked?: boolean;
  zintsTipped?: number;
};

export type QuibRecord = {
  hash: string;
  /** The hash of the thread's root quib; equals `hash` for the root itself. */
  threadHash: string;
  parentHash?: string;
  parentAuthor?: UserMention;
  /** The parent of a reply when it isn't a quib. */
  parentSource?: { type: string; url?: string };
  author: UserRecord;
  text: string;
  /** In milliseconds. */
  timestamp: number;
  embeds?: QuibEmbeds;
  mentions?: { username?: string }[];
  channelMentions?: { key?: string }[];
  channel?: ChannelRecord;
  quibType?: string;
  replies: { count: number; quibs?: QuibRecord[] };
  reactions: { count: number };
  requibs: { count: number; requibbers?: UserMention[] };
  combinedRequibCount?: number;
  bookmarkCount?: number;
  viewCount?: number;
  quoteCount?: number;
  zintsTipped?: number;
  viewerContext?: QuibViewerContext;
  deleted?: boolean;
  pinned?: boolean;
  replyDisabled?: boolean;
  /** Set when the record is a requib, which has its own cache entry. */
  requib?: unknown;
  /** Why a list shows the quib. */
  reason?: IncludeReason;
};

/** The entries of a nested list that can be identified. Code outside a row's error boundary must not trust the rest. */
export const identifiableQuibs = (quibs: readonly QuibRecord[] | undefined): QuibRecord[] =>
  Array.isArray(quibs) ? quibs.filter(quib => typeof quib?.hash === 'string') : [];
