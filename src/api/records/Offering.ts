/** The paid actions that have a price in zints as well as in the store. */
export type ZintsPricedTransactionType = 'create-onchain-signer' | 'remove-onchain-signers';

/** The paid actions whose store product the backend names. */
export type StorePricedTransactionType = 'register' | ZintsPricedTransactionType;

/** The account actions that the backend carries out on chain, for a fee. */
export type OnchainTransactionType = StorePricedTransactionType | 'rent-storage' | 'debug-onchain-trx-type';

/** The store product that pays for an action. */
export type Offering = { offering: { productId: string } };

/** The price of an action in zints. */
export type ZintsOffering = {
  amount: number;
  /** Sent back with the payment; absent when the price can't be paid. */
  offeringToken?: string;
  canPurchaseUsingZints: boolean;
  zintsBalance: number;
  /** Mints only: a mint of this asset that is already under way. */
  existingPurchaseWorkflowId?: string;
};
