/**
 * Pure functions that choose the registration step's view and write its price and inviter, without
 * hooks or storage, so plain calls can test them.
 */
type RegistrationView = 'waiting' | 'invitation' | 'free' | 'purchase' | 'unavailable';

type Situation = {
  needsRegistrationPayment: boolean;
  hasInviter: boolean;
  /** The store has returned its products. */
  isStoreKnown: boolean;
  hasStoreTimedOut: boolean;
  hasOffering: boolean;
  isPurchasingEnabled: boolean;
};

/**
 * The order matters: an account that owes nothing doesn't wait for the store, and a timeout counts
 * only while the store is unknown, so a late answer can still lead to 'purchase'.
 */
export const chooseRegistrationView = (situation: Situation): RegistrationView => {
  if (!situation.needsRegistrationPayment) return situation.hasInviter ? 'invitation' : 'free';
  if (!situation.isStoreKnown) return situation.hasStoreTimedOut ? 'unavailable' : 'waiting';
  return situation.hasOffering && situation.isPurchasingEnabled ? 'purchase' : 'unavailable';
};

/** Formats a price in cents: 500 is "$5", 250 "$2.5". */
export const formatPrice = (cents: number) => `$${cents / 100}`;

export const inviterHandle = ({
  zun,
  username,
  displayName,
}: {
  zun: number;
  username?: string;
  displayName?: string;
}) => {
  if (username) return `@${username}`;
  return displayName || `User ${zun}`;
};
