/*
 * Provides the purchase store for browsers: the fake one in local builds, otherwise one that
 * reports itself as unavailable.
 */
import { isLocalBuild } from '@/settings';
import { createFakePurchaseStore } from './fakePurchaseStore';
import type { PurchaseStore } from './purchaseStoreTypes';

/**
 * As an async function it rejects instead of throwing at the call, and `Promise<never>` fits the
 * result type of each method.
 */
const notAvailable = async (): Promise<never> => {
  throw new Error('The store is not available in the browser');
};

/** Browsers have no in-app purchases. */
const noStore: PurchaseStore = {
  isAvailable: false,
  isOnDevice: false,
  connect: notAvailable,
  getProducts: notAvailable,
  getPurchasedProductIds: notAvailable,
  getUnfinishedPurchases: notAvailable,
  buy: notAvailable,
};

export const purchaseStore = isLocalBuild ? createFakePurchaseStore() : noStore;
