/** An address that an account has proved to own. Compare addresses without regard to case. */
export type VerificationRecord = { address: string; protocol: 'ethereum' | 'solana' };

/** A "lodix" is a name registered with the network. */
export type OwnedUsername = { name: string; type: 'lodix' | 'ens_l1' };

export type UserUsernamesResult = {
  usernames?: OwnedUsername[];
  /** Present while the username can't be changed yet. */
  nextPossibleUpdateAt?: number;
  /** The cool-down that follows a change. */
  usernameUpdateLimitMillis: number;
};
