/*
 * Runs a pretend in-app store: it lists products, opens purchases and marks them as paid once a
 * receipt checks out. A purchase starts without a transaction, and finishing it fills in the
 * store's transaction id. That id is what later lets the purchase be redeemed, for example when
 * storage is rented. The purchase list in the state is shared by these steps.
 */
import { randomUUID } from 'node:crypto';
import type { OnchainTransactionType } from '@/api/records/Offering';
import { fakeReceipt, fakeStoreProducts } from '@/platform/fakeStoreProducts';
import type { Area } from '../core/area';
import { type AccountHandlers, done, found, HttpError, type PublicHandlers } from '../core/handler';
import type { State } from '../core/state';
import { custodyAddressOf } from '../signIn/custody';
import { accountOf } from '../signIn/handlers';
import { allPurchases, type Purchase } from './state';
import { storageHandlers } from './storage';

/**
 * The fake products have no separate description here, so the name fills both fields.
 */
const catalog = fakeStoreProducts.map(product => ({
  ...product,
  description: product.name,
  type: 'consumable',
}));

/** The products that can pay for each action. */
const productIdsOf = new Map<OnchainTransactionType, string[]>([
  ['register', ['register']],
  ['create-onchain-signer', ['connect-app']],
  ['remove-onchain-signers', ['disconnect-app']],
  ['rent-storage', ['storage-1', 'storage-3']],
  ['debug-onchain-trx-type', catalog.map(({ productId }) => productId)],
]);

/**
 * Checks the product against the action before anything is stored: register with storage-1 is
 * refused with invalid_product and leaves the list as it was. An action that isn't in the map is
 * refused the same way.
 */
const startPurchase = (state: State, order: Omit<Purchase, 'trackingId'>) => {
  if (!productIdsOf.get(order.type)?.includes(order.productId)) throw new HttpError(400, 'invalid_product');
  const purchase: Purchase = { ...order, trackingId: randomUUID() };
  allPurchases(state).push(purchase);
  return purchase;
};

const publicHandlers: PublicHandlers = {
  getProductCatalog: () => ({ result: { catalog } }),

  startInAppPurchaseWithCustody: async ({ input, state, request }) => {
    // The account is found through the custody address, so this works without a signed-in session.
    const account = accountOf(state, await custodyAddressOf(request, input.authRequest));
    const { onchainTransactionType: type, productId, metadata } = input;
    const { trackingId } = startPurchase(state, { account, type, productId, metadata });
    return { result: { productPurchaseTrackingId: trackingId } };
  },

  finishInAppPurchaseWithCustody: async ({ input, state, request }) => {
    const account = accountOf(state, await custodyAddressOf(request, input.authRequest));
    const { onchainTransactionType: type, productId, transactionIdIOS: transactionId } = input;
    // The receipt is computed again from the product and transaction and must match exactly, so a
    // receipt for one product can't finish a purchase of another.
    if (!transactionId || input.transactionReceiptIOS !== fakeReceipt(productId, transactionId))
      throw new HttpError(400, 'invalid_receipt');

    // A transaction pays for one purchase. Sending it again from the same account succeeds without
    // changing anything, which makes retries harmless; from another account it is an error.
    const recorded = allPurchases(state).find(purchase => purchase.transactionId === transactionId);
    if (recorded && recorded.account !== account) throw new HttpError(400, 'receipt_already_used');
    if (recorded) return done;

    // Picks the newest unpaid match, as new purchases are pushed to the end. If storage-1 was
    // started twice and one payment arrives, the later start is marked paid and the earlier one
    // stays open.
    const started = allPurchases(state)
      .filter(purchase => purchase.account === account && !purchase.transactionId)
      .findLast(purchase => purchase.type === type && purchase.productId === productId);
    // A transaction recovered from the store may have been started by another account or before a reset.
    (started ?? startPurchase(state, { account, type, productId })).transactionId = transactionId;
    return done;
  },
};

const accountHandlers: AccountHandlers = {
  getOffering: ({ input }) => {
    // The first product listed for an action is the one offered, so rent-storage gives storage-1
    // although storage-3 can pay for it as well.
    const productId = found(productIdsOf.get(input.onchainTransactionType)?.[0], 'offering');
    return { result: { offering: { productId } } };
  },
};

export const purchasesArea: Area = {
  handlers: [storageHandlers],
  publicHandlers: [publicHandlers],
  accountHandlers: [accountHandlers],
};
