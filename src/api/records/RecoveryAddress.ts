export type RecoveryAddress = {
  address?: string;
  /** The address is the one that the app manages for its users. */
  isBrimlarkRecoveryAddress: boolean;
  canChange: boolean;
  pendingChangeId?: string;
};

/** Still in progress while it has neither time. */
export type RecoveryAddressChange = { completedAt?: number; failedAt?: number };
