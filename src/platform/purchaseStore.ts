/*
 * Sells consumable products through `expo-iap`, or through a fake store in local builds. `connect`
 * has to come first, since the library needs an open connection for the other calls. `buy` only
 * starts a payment; its outcome arrives at the listeners given to `connect`, as a purchase that
 * stays unfinished until its `finish` is called.
 */
import { isDevice } from 'expo-device';
import {
  endConnection,
  fetchProducts,
  finishTransaction,
  getAvailablePurchases,
  getPendingTransactionsIOS,
  initConnection,
  type Purchase,
  purchaseErrorListener,
  purchaseUpdatedListener,
  requestPurchase,
} from 'expo-iap';
import { Platform } from 'react-native';
import { isLocalBuild } from '@/settings';
import { createFakePurchaseStore } from './fakePurchaseStore';
import type { PurchaseStore, StorePurchase } from './purchaseStoreTypes';

/**
 * Purchases from the listener and from the list of unfinished ones both pass through here, so they
 * can be handled alike. A missing token becomes an empty receipt.
 */
const toStorePurchase = (purchase: Purchase): StorePurchase => ({
  productId: purchase.productId,
  transactionId: purchase.transactionId ?? purchase.id,
  receipt: purchase.purchaseToken ?? '',
  isPaid: purchase.purchaseState === 'purchased',
  // The library needs its own purchase object, so the function holds on to it. Finishing it as a
  // consumable allows the product to be bought again.
  finish: () => finishTransaction({ purchase, isConsumable: true }),
});

/** The platform's in-app purchase store. */
const platformStore: PurchaseStore = {
  isAvailable: true,
  isOnDevice: isDevice,

  connect: async listeners => {
    // The listeners are added before the connection opens, so that a purchase the store delivers
    // right away isn't missed.
    const subscriptions = [
      purchaseUpdatedListener(purchase => listeners.onPurchase(toStorePurchase(purchase))),
      purchaseErrorListener(({ productId, message, code }) =>
        listeners.onFailure({ productId: productId ?? undefined, message, code }),
      ),
    ];
    await initConnection();
    return () => {
      for (const subscription of subscriptions) subscription.remove();
      // The caller doesn't wait for this, so a failure would otherwise become an unhandled
      // rejection.
      endConnection().catch(() => undefined);
    };
  },

  getProducts: async productIds => {
    const products = await fetchProducts({ skus: productIds, type: 'in-app' });
    // A null result becomes an empty list.
    return (products ?? []).map(({ id, displayPrice }) => ({ productId: id, localizedPrice: displayPrice }));
  },

  getPurchasedProductIds: async () => (await getAvailablePurchases()).map(({ productId }) => productId),

  getUnfinishedPurchases: async () => {
    // For consumable products, Google's store lists only unfinished purchases.
    const purchases = await (Platform.OS === 'ios' ? getPendingTransactionsIOS() : getAvailablePurchases());
    return purchases.map(toStorePurchase);
  },

  buy: async ({ productId, accountTag }) => {
    // Both requests are given, and the library uses the one for the platform it runs on.
    await requestPurchase({
      type: 'in-app',
      request: {
        apple: { sku: productId, appAccountToken: accountTag },
        google: { skus: [productId], obfuscatedAccountId: accountTag },
      },
    });
  },
};

export const purchaseStore = isLocalBuild ? createFakePurchaseStore() : platformStore;
