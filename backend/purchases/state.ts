import type { OnchainTransactionType } from '@/api/records/Offering';
import { HttpError } from '../core/handler';
import { defineState, type State } from '../core/state';
import type { Account } from '../signIn/state';

export type Purchase = {
  trackingId: string;
  account: Account;
  type: OnchainTransactionType;
  productId: string;
  metadata?: unknown;
  /** The store's transaction, once the purchase is paid. */
  transactionId?: string;
  isRedeemed?: boolean;
};

/** Oldest first. */
export const allPurchases = defineState<Purchase[]>(() => []);

/** Uses up one of the account's paid purchases, the one with `trackingId` if given. Throws if there is none. */
export const redeemPurchase = (
  state: State,
  { account, type, trackingId }: Pick<Purchase, 'account' | 'type'> & { trackingId?: string },
) => {
  const purchase = allPurchases(state)
    .filter(({ transactionId, isRedeemed }) => transactionId && !isRedeemed)
    .filter(paid => paid.account === account && paid.type === type)
    .find(paid => trackingId === undefined || paid.trackingId === trackingId);
  if (!purchase) throw new HttpError(400, 'payment_required', 'This has not been paid for');
  purchase.isRedeemed = true;
  return purchase;
};
