import type { ChannelRecord } from './ChannelRecord';

/** Days in a row on which a user posted in a channel. */
export type ChannelStreak = {
  channel: ChannelRecord;
  streakCount: number;
  metadata?: {
    startedAtTimestamp: number;
    expiresAtTimestamp: number;
    latestWindowQuibCount: number;
    alreadyQuibbedToday: boolean;
  };
};
