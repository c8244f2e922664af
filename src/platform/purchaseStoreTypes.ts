export type StoreProduct = { productId: string; localizedPrice: string };

export type StorePurchase = {
  productId: string;
  transactionId: string;
  receipt: string;
  /** False while somebody must still approve it, or the money is on its way. */
  isPaid: boolean;
  /** Tells the store that the buyer has what they paid for. */
  finish: () => Promise<void>;
};

export type StoreFailure = { productId?: string; message: string };

type StoreListeners = {
  onPurchase: (purchase: StorePurchase) => void;
  onFailure: (failure: StoreFailure) => void;
};

export type PurchaseStore = {
  isAvailable: boolean;
  /** Resolves to what ends the connection. */
  connect: (listeners: StoreListeners) => Promise<() => void>;
  getProducts: (productIds: string[]) => Promise<StoreProduct[]>;
  /** Of what was bought and still counts. */
  getPurchasedProductIds: () => Promise<string[]>;
  getUnfinishedPurchases: () => Promise<StorePurchase[]>;
  /** Opens the store's own dialog; the outcome reaches the listeners. */
  buy: (order: { productId: string; accountTag?: string }) => Promise<void>;
};
