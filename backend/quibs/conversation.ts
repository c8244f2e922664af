import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import type { Picture } from '../pictures/seeds';

type Details = {
  pictures?: Picture[];
  embeds?: Partial<QuibEmbeds>;
  likes?: number;
  /** Names a quib, so that others can quote it. */
  name?: string;
  quotes?: string[];
  /** Kept out of the thread until somebody asks for more replies. */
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

/** A quib and what people made of it. */
export type Conversation = Details & {
  by: string;
  hoursAgo: number;
  text: string;
  channel?: string;
  requibbedBy?: string[];
  /** To the channel it stands in. */
  pinned?: boolean;
  /** Taken out of its channel by a moderator. */
  disallowed?: boolean;
  /** By its author, after others had quoted it. */
  deleted?: boolean;
  replies?: readonly SeedReply[];
};
