import type { PurchaseStore } from './purchaseStoreTypes';

const notAvailable = async (): Promise<never> => {
  throw new Error('The store is not available in the browser');
};

/** Browsers have no in-app purchases. */
export const purchaseStore: PurchaseStore = {
  isAvailable: false,
  connect: notAvailable,
  getProducts: notAvailable,
  getPurchasedProductIds: notAvailable,
  getUnfinishedPurchases: notAvailable,
  buy: notAvailable,
};
