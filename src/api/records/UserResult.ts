import type { UserRecord } from './UserRecord';

export type UserQualityValue =
  'high' | 'good' | 'neutral' | 'low' | 'spam' | 'harmful' | 'unranked' | 'automated';

export type UserExtras = {
  zun?: number;
  custodyAddress?: string;
  ethWallets?: string[];
  solanaWallets?: string[];
};

/** The response of single-user lookups. */
export type UserResult = {
  user: UserRecord;
  quality?: UserQualityValue;
  /** From 0 to 100: how strongly a low-quality user is hidden from non-followers. */
  badness?: number;
  extras?: UserExtras;
};
