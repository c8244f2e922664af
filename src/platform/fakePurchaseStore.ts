import { fakeReceipt, fakeStoreProducts } from './fakeStoreProducts';
import type { PurchaseStore, StoreListeners, StorePurchase } from './purchaseStoreTypes';
import { syncStore } from './syncStore';

const deliveryDelay = 500;
const unfinishedKey = 'fake-store-unfinished';

type Transaction = { productId: string; transactionId: string };

/** Available as the global `fakeStore`, for the console and for browser tests. */
type FakeStoreControls = {
  /** The next purchase fails, as if the buyer had cancelled it. */
  failNext: () => void;
  /** The next purchase waits until `release` is called. */
  holdNext: () => void;
  release: () => void;
};

const readUnfinished = (): Transaction[] => JSON.parse(syncStore.getString(unfinishedKey) ?? '[]');

const writeUnfinished = (transactions: Transaction[]) =>
  syncStore.set(unfinishedKey, JSON.stringify(transactions));

const toStorePurchase = ({ productId, transactionId }: Transaction): StorePurchase => ({
  productId,
  transactionId,
  receipt: fakeReceipt(productId, transactionId),
  isPaid: true,
  finish: async () =>
    writeUnfinished(readUnfinished().filter(other => other.transactionId !== transactionId)),
});

/** Stands in for the platform's store in local builds. It charges nothing. */
export const createFakePurchaseStore = (): PurchaseStore => {
  let listeners: StoreListeners | undefined;
  let shouldFail = false;
  let hold: Promise<void> | undefined;

  const controls: FakeStoreControls = {
    failNext: () => {
      shouldFail = true;
    },
    holdNext: () => {
      hold = new Promise(resolve => {
        controls.release = resolve;
      });
    },
    release: () => {},
  };

  const deliver = (productId: string) => {
    const transaction = { productId, transactionId: `${Date.now()}-${Math.random().toString(36).slice(2)}` };
    writeUnfinished([...readUnfinished(), transaction]);
    listeners?.onPurchase(toStorePurchase(transaction));
  };

  const fail = (productId: string) => listeners?.onFailure({ productId, message: 'Purchase cancelled' });

  return {
    isAvailable: true,
    isOnDevice: true,

    connect: async connected => {
      listeners = connected;
      Object.assign(globalThis, { fakeStore: controls });
      return () => {
        if (listeners === connected) listeners = undefined;
      };
    },

    getProducts: async productIds =>
      fakeStoreProducts
        .filter(({ productId }) => productIds.includes(productId))
        .map(({ productId, price }) => ({ productId, localizedPrice: `$${(price / 100).toFixed(2)}` })),

    // Every product is consumable, so it is owned only until its transaction is finished.
    getPurchasedProductIds: async () => readUnfinished().map(({ productId }) => productId),

    getUnfinishedPurchases: async () => readUnfinished().map(toStorePurchase),

    buy: async ({ productId }) => {
      const settle = shouldFail ? fail : deliver;
      const delay = new Promise<void>(resolve => setTimeout(resolve, deliveryDelay));
      void Promise.all([hold, delay]).then(() => settle(productId));
      shouldFail = false;
      hold = undefined;
    },
  };
};
