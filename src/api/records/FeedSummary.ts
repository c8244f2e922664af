import type { ChannelRecord } from './ChannelRecord';

/** One feed that the user can open: a channel's, or one that the network itself offers. */
export type FeedSummary = Pick<ChannelRecord, 'key' | 'imageUrl' | 'viewerContext'> & {
  type: string;
  name: string;
  sectionRank?: number;
};
