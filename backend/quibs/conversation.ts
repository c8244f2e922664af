import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import type { Picture } from '../pictures/media';

type Details = {
  pictures?: Picture[];
  embeds?: Partial<QuibEmbeds>;
  likes?: number;
  /** Names a quib, so that others can quote it. */
  name?: string;
  quotes?: string[];
  /** Shown only among the hidden replies. */
  hidden?: boolean;
  replyDisabled?: boolean;
};

export type SeedReply = readonly [
  by: string,
  minutesLater: number,
  text: string,
  replies?: readonly SeedReply[],
  details?: Details,
];

/** A quib with its reactions and replies. */
export type Conversation = Details & {
  by: string;
  hoursAgo: number;
  text: string;
  channel?: string;
  requibbedBy?: string[];
  /** Pinned to its channel. */
  pinned?: boolean;
  /** Removed from its channel by a moderator. */
  disallowed?: boolean;
  /** Deleted by its author, after others quoted it. */
  deleted?: boolean;
  replies?: readonly SeedReply[];
};
