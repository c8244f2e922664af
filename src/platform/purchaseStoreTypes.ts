export type StoreProduct = { productId: string; localizedPrice: string };

export type StorePurchase = {
  productId: string;
  transactionId: string;
  receipt: string;
  /** False while the payment is pending or awaiting approval. */
  isPaid: boolean;
  /** Tells the store that the product was delivered. */
  finish: () => Promise<void>;
};

export type StoreFailure = { productId?: string; message: string; code?: string };

/**
 * Apple's store reports a payment that a parent still has to approve as a failure, and Google's refuses to sell a
 * product whose earlier payment is still open.
 */
export const isPaymentOpen = ({ code = '' }: StoreFailure) =>
  ['deferred-payment', 'already-owned'].includes(code);

export type StoreListeners = {
  onPurchase: (purchase: StorePurchase) => void;
  onFailure: (failure: StoreFailure) => void;
};

export type PurchaseStore = {
  isAvailable: boolean;
  /** False in a simulator, where the store can't take payments. */
  isOnDevice: boolean;
  /** Resolves to a disconnect function. */
  connect: (listeners: StoreListeners) => Promise<() => void>;
  getProducts: (productIds: string[]) => Promise<StoreProduct[]>;
  /** Products that were bought and are still owned. */
  getPurchasedProductIds: () => Promise<string[]>;
  getUnfinishedPurchases: () => Promise<StorePurchase[]>;
  /** Opens the store's own dialog; the outcome reaches the listeners. */
  buy: (order: { productId: string; accountTag?: string }) => Promise<void>;
};
