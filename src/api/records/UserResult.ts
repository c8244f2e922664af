import type { UserRecord } from './UserRecord';

export type UserQualityValue =
  'high' | 'good' | 'neutral' | 'low' | 'spam' | 'harmful' | 'unranked' | 'automated';

export type UserExtras = {
  zun?: number;
  custodyAddress?: string;
  ethWallets?: string[];
  solanaWallets?: string[];
};

/** What the look-ups of one user answer. */
export type UserResult = {
  user: UserRecord;
  quality?: UserQualityValue;
  /** From 0 to 100: how far a user of low quality is hidden from those who don't follow them. */
  badness?: number;
  extras?: UserExtras;
};
