import type { ChannelRecord } from './ChannelRecord';

/** A feed that the user can open: a channel's or a built-in one. */
export type FeedSummary = Pick<ChannelRecord, 'key' | 'imageUrl' | 'viewerContext'> & {
  type: string;
  name: string;
  sectionRank?: number;
};
