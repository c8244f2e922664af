/*
 * Runs the purchase flow against a fake store and backend, and checks which side effects happen
 * and in what order. Each test builds its own flow, but the started and paid purchases live in
 * device storage that the flows share, so it is cleared before each test. Most scenarios interrupt
 * a purchase somewhere between registration, payment, delivery and closing, then purchase again
 * and compare the recorded calls. A second "buy" in that list means a second charge. Fake timers
 * drive the delay before closing and the time limits.
 */
import { VellomireApiError } from '@/api/client/apiErrors';
import { describeRemedy } from '@/errors/describeRemedy';
import { setErrorReporter } from '@/errors/trackError';
import { asyncStore } from '@/platform/asyncStore';
import type { StorePurchase } from '@/platform/purchaseStoreTypes';
import { paidRegistrationKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import {
  createPurchaseFlow,
  findPaidStorage,
  forgetPaidStorage,
  type RequestedPurchase,
  reviewPayment,
} from './purchaseFlow';

const request = { productId: 'register', onchainTransactionType: 'register' as const };

/**
 * The calls list keeps the order of side effects across the store and the backend. A mock that is
 * told to reject or return something else once skips its entry, so failed steps are missing from
 * the list.
 */
const setUp = () => {
  const calls: string[] = [];
  const unfinished: StorePurchase[] = [];
  const state: { requested?: RequestedPurchase; address: string } = { address: '0x1' };
  const paid: StorePurchase = {
    productId: 'register',
    transactionId: 'transaction',
    receipt: 'receipt',
    isPaid: true,
    finish: async () => void calls.push('store finish'),
  };
  const finish = jest.fn(async (..._: unknown[]) => void calls.push('backend finish'));
  const openStore = jest.fn(async (..._: unknown[]) => void calls.push('buy'));
  const flow = createPurchaseFlow({
    // Read anew on each call, so a test can switch accounts in the middle of a flow.
    getAddress: () => state.address,
    isOffered: productId => productId === 'register',
    getUnfinishedPurchases: async () => unfinished,
    openStore,
    start: async () => {
      calls.push('start');
      return 'tracking 1';
    },
    finish,
    onRecovery: () => calls.push('recover'),
    onChange: requested => {
      state.requested = requested;
    },
  });
  return { flow, calls, unfinished, state, paid, finish, openStore };
};

beforeEach(async () => {
  await asyncStore.clear();
  // These flags are in the synchronous storage, which clearing the asynchronous one doesn't touch.
  for (const address of ['0x1', '0x2']) storage.delete(paidRegistrationKey(address));
  jest.useFakeTimers();
  setErrorReporter(() => {});
});
afterEach(() => jest.useRealTimers());

test('a purchase is started, paid, delivered and finished, each once', async () => {
  const { flow, calls, paid, state } = setUp();
  await flow.purchase(request);
  // Its screen was left and opened again.
  expect(await flow.findUnrecorded(['other', 'register'])).toBe('register');
  await flow.purchase(request);
  await expect(flow.purchase({ ...request, productId: 'other' })).rejects.toMatchObject({
    error: 'Another in-app purchase in progress.',
  });

  // Both reports start a delivery and a timer of their own, but confirming and closing run once
  // per transaction id, hence the single finish calls below.
  await Promise.all([flow.onPurchase(paid), flow.onPurchase(paid)]);
  expect(state.requested).toEqual({ outcome: 'succeeded', trackingId: 'tracking 1' });
  // Resetting clears what the UI sees, but not the timer of the delivery: the store transaction is
  // still closed after 150 ms.
  flow.reset();
  await jest.advanceTimersByTimeAsync(150);
  expect(calls).toEqual(['start', 'buy', 'backend finish', 'store finish']);
  expect(storage.getBoolean(paidRegistrationKey('0x1'))).toBe(true);
});

test('whoever returns to a purchase under way pays once, and hears if it could not be started', async () => {
  const { flow, calls, paid, state } = setUp();
  const storage = { ...request, onchainTransactionType: 'rent-storage' as const, units: 3 };
  jest.spyOn(asyncStore, 'setItem').mockRejectedValueOnce(new Error('full'));
  // The second call gets the promise of the first, so both reject although the backend was asked
  // to start only once.
  const results = await Promise.allSettled([flow.purchase(storage), flow.purchase(storage)]);
  expect(results.map(({ status }) => status)).toEqual(['rejected', 'rejected']);

  await flow.purchase(storage);
  // The payment ends after they have pressed the button again, while the rental is being simulated.
  await flow.onPurchase(paid);
  await jest.advanceTimersByTimeAsync(150);
  // The payment now waits under the account's storage key with 3 units. The request asks for 3 as
  // well, so it succeeds at once, without a start or a dialog.
  await flow.purchase(storage);
  expect(state.requested).toEqual({ outcome: 'succeeded', trackingId: 'tracking 1' });
  expect(calls).toEqual(['start', 'start', 'buy', 'backend finish', 'store finish']);
});

test('a store dialog whose end is never reported does not block purchases for good', async () => {
  const { flow, calls, openStore } = setUp();
  openStore.mockReturnValueOnce(new Promise(() => {}));
  void flow.purchase(request);
  // An attempt counts as under way while less than 300,000 ms have passed. Exactly that many have
  // passed here, so the next purchase starts afresh.
  await jest.advanceTimersByTimeAsync(5 * 60 * 1000);
  await flow.purchase(request);
  expect(calls).toEqual(['start', 'start', 'buy']);
});

test('a product the store does not offer is rejected and does not block the flow', async () => {
  const { flow, calls } = setUp();
  await expect(flow.purchase({ ...request, productId: 'unknown' })).rejects.toMatchObject({
    error: expect.stringContaining('Tried to purchase a product not offered.'),
  });
  await flow.purchase(request);
  expect(calls).toEqual(['start', 'buy']);
});

test('a paid purchase that the backend missed is completed by the next attempt without charging again', async () => {
  const { flow, calls, unfinished, paid, finish, state } = setUp();
  finish.mockRejectedValueOnce(new Error('offline'));
  await flow.purchase(request);
  const products = ['other', 'register'];
  await flow.onPurchase(paid);
  expect(state.requested?.outcome).toBe('unconfirmed');

  unfinished.push(paid);
  expect(await flow.findUnrecorded(products)).toBe('register');
  await flow.purchase(request);
  // The store still lists the transaction, but the delivery has removed the product's started
  // entry, and without one the account has nothing to resume.
  expect(await flow.findUnrecorded(products)).toBeUndefined();
  await jest.advanceTimersByTimeAsync(150);
  expect(state.requested).toEqual({ outcome: 'succeeded', trackingId: 'tracking 1' });
  expect(calls).toEqual(['start', 'buy', 'recover', 'backend finish', 'store finish']);
});

test('storage paid for before a reinstall gets a tracking id, which a failed finish does not lose', async () => {
  const { flow, calls, unfinished, paid, finish } = setUp();
  const storage = { ...request, units: 3 };
  unfinished.push(paid);
  finish.mockRejectedValueOnce(new Error('timeout'));
  await expect(flow.purchase(storage)).rejects.toThrow();
  await flow.purchase(storage);
  // The first attempt stores the tracking id before the backend is asked to finish. The second
  // finds it there, so there is one start for two recoveries.
  expect(calls).toEqual(['recover', 'start', 'recover', 'backend finish']);
  expect(await findPaidStorage('0x1')).toEqual({ productPurchaseTrackingId: 'tracking 1', units: 3 });
});

test('a purchase that the device has no room to note is not paid for, and a paid one stays in the store', async () => {
  const { flow, calls, unfinished, paid, state } = setUp();
  const units = { ...request, units: 3 };
  const write = jest.spyOn(asyncStore, 'setItem').mockRejectedValueOnce(new Error('full'));
  await expect(flow.purchase(units)).rejects.toThrow();
  await flow.purchase(units);

  // This fails the write that follows the backend's confirmation. Closing is scheduled only after
  // that write, so the store keeps the transaction for a later recovery.
  write.mockRejectedValueOnce(new Error('full'));
  await flow.onPurchase(paid);
  await jest.advanceTimersByTimeAsync(150);
  expect(state.requested?.outcome).toBe('unconfirmed');
  expect(calls).toEqual(['start', 'start', 'buy', 'backend finish']);

  unfinished.push(paid);
  await flow.purchase(units);
  await jest.advanceTimersByTimeAsync(150);
  // There is no second backend finish, because the flow remembers that this transaction was
  // confirmed. Only the failed note is repeated, and then the transaction is closed.
  expect(calls.slice(4)).toEqual(['recover', 'store finish']);
  expect(await findPaidStorage('0x1')).toEqual({ productPurchaseTrackingId: 'tracking 1', units: 3 });
});

test('a recorded purchase that the store failed to close pays for nothing else, even for another account', async () => {
  const { flow, calls, unfinished, paid, state } = setUp();
  // The flag that marks the transaction as recorded is set before the store is asked to close it,
  // and outlives this failure. The next purchase therefore closes the leftover and starts a
  // payment of its own.
  jest.spyOn(paid, 'finish').mockRejectedValueOnce(new Error('disconnected'));
  await flow.purchase(request);
  await flow.onPurchase(paid);
  await jest.advanceTimersByTimeAsync(150);

  unfinished.push(paid);
  state.address = '0x2';
  await flow.purchase(request);
  expect(calls).toEqual(['start', 'buy', 'backend finish', 'store finish', 'start', 'buy']);
});

test.each([
  ["stays that account's", true],
  ['blocks no reinstalled app', false],
])('a payment recorded for another account %s, and the next one is new', async (_, isKnown) => {
  const { flow, calls, unfinished, paid, finish, state } = setUp();
  finish.mockRejectedValueOnce(new Error('The response was lost'));
  await flow.purchase(request);
  await flow.onPurchase(paid);
  unfinished.push(paid);
  // Clearing drops the started entry that names the first account, as a reinstall would, so the
  // flow can't tell who paid.
  if (!isKnown) await asyncStore.clear();

  state.address = '0x2';
  const responseData = { errors: [{ reason: 'receipt_already_used' }] };
  finish.mockRejectedValueOnce(
    new VellomireApiError({ endpointName: 'finishInAppPurchase', status: 400, responseData }),
  );
  const failure = await flow.purchase(request).catch(error => error);
  expect(describeRemedy(failure)).toMatch('another account');
  // The registration is credited to the payer named in the started entry. Without that entry it is
  // credited to nobody, and in neither case to the account that is signed in now.
  expect([1, 2].map(account => !!storage.getBoolean(paidRegistrationKey(`0x${account}`)))).toEqual([
    isKnown,
    false,
  ]);

  unfinished.pop();
  await flow.purchase(request);
  expect(calls).toEqual(['start', 'buy', 'recover', 'store finish', 'start', 'buy']);
});

test('a payment awaiting approval ends the attempt and is used by the next one', async () => {
  const { flow, calls, unfinished, paid, state } = setUp();
  await flow.purchase(request);
  await flow.onPurchase({ ...paid, isPaid: false });
  expect(state.requested?.outcome).toBe('unconfirmed');
  // Ignored, because the attempt is already unconfirmed: the calls don't grow until the next
  // purchase recovers the payment.
  await flow.onPurchase(paid);
  expect(calls).toEqual(['start', 'buy']);

  unfinished.push(paid);
  await flow.purchase(request);
  expect(state.requested?.outcome).toBe('succeeded');
  expect(calls).toEqual(['start', 'buy', 'recover', 'backend finish']);
});

test.each([
  ['that a parent has to approve', 'listener', 'deferred-payment'],
  ['that a parent has to approve', 'rejection', 'deferred-payment'],
  ['whose product was paid for before, and not delivered yet,', 'listener', 'already-owned'],
])('a payment %s has not failed: %s', async (_, way, code) => {
  const { flow, state, openStore } = setUp();
  const failure = Object.assign(new Error('Payment is still open'), { code });
  if (way === 'rejection') openStore.mockRejectedValueOnce(failure);
  await flow.purchase(request);
  // After a rejection this is the second report of the same failure. The outcome is already set by
  // then, so it changes nothing.
  flow.onFailure(failure);
  expect(state.requested?.outcome).toBe('unconfirmed');
});

test('payments for other products or accounts are left untouched', async () => {
  const { flow, calls, unfinished, paid, state } = setUp();
  const other = { ...paid, productId: 'storage', transactionId: 'other' };
  unfinished.push(other);
  await flow.purchase(request);
  await flow.onPurchase(other);
  expect(calls).toEqual(['start', 'buy']);
  expect(state.requested).toEqual({ outcome: undefined, trackingId: 'tracking 1' });

  flow.reset();
  state.address = '0x2';
  unfinished.push(paid);
  await flow.purchase(request);
  // The started entry belongs to 0x1, so its tracking id isn't handed to 0x2.
  expect(state.requested).toEqual({ outcome: 'succeeded', trackingId: undefined });
});

test('a store failure ends the attempt, and rejects if no listener was notified', async () => {
  const { flow, state, openStore } = setUp();
  await flow.purchase(request);
  // A failure that names another product is ignored, whereas one without a product id is taken to
  // concern the current attempt.
  flow.onFailure({ productId: 'other', message: 'no' });
  expect(state.requested?.outcome).toBeUndefined();
  flow.onFailure({ message: 'cancelled' });
  expect(state.requested?.outcome).toBe('failed');

  flow.reset();
  openStore.mockRejectedValueOnce(new Error('not connected'));
  await expect(flow.purchase(request)).rejects.toMatchObject({
    error: 'Failed to start in-app purchase: Error: not connected',
  });
  expect(state.requested).toBeUndefined();
});

test('paid storage is kept for its account until it is rented, and does not block the store', async () => {
  const { flow, paid } = setUp();
  await flow.purchase({ ...request, onchainTransactionType: 'rent-storage', units: 3 });
  expect(await findPaidStorage('0x1')).toBeUndefined();

  await flow.onPurchase(paid);
  await jest.advanceTimersByTimeAsync(150);
  await flow.purchase(request);
  // Forgetting needs the matching tracking id, so the end of one rental can't erase the payment
  // for another.
  await forgetPaidStorage('0x1', 'another purchase');
  expect(await findPaidStorage('0x1')).toEqual({ productPurchaseTrackingId: 'tracking 1', units: 3 });
  expect(await findPaidStorage('0x2')).toBeUndefined();

  await forgetPaidStorage('0x1', 'tracking 1');
  expect(await findPaidStorage('0x1')).toBeUndefined();
});

test('a payment outlives failures, but not a day of refusals of what the backend would otherwise do', async () => {
  const { flow, paid } = setUp();
  await flow.purchase({ ...request, onchainTransactionType: 'rent-storage', units: 3 });
  await flow.onPurchase(paid);
  const simulate = jest.fn(async () => {});
  const fail = async (status: number, reason = 'used') => {
    const error = new VellomireApiError({
      endpointName: 'rentStorage',
      status,
      responseData: { errors: [{ reason }] },
    });
    await reviewPayment(error, { type: 'rent-storage', address: '0x1', simulate });
    return !!(await findPaidStorage('0x1'));
  };
  const nextDay = () => jest.setSystemTime(Date.now() + 25 * 60 * 60 * 1000);
  // None of these may note a time of refusal. If one did, the first 400 on the next day would come
  // 25 hours after it and drop the payment.
  for (const status of [500, 429, 409]) expect(await fail(status)).toBe(true);
  nextDay();
  for (const status of [400, 400]) expect(await fail(status)).toBe(true);
  nextDay();
  expect(await fail(500)).toBe(true);
  // The first 400 was noted 25 hours ago, more than the limit of 24, so the simulation now
  // decides. It fails once, which keeps the payment, and then succeeds, which drops it.
  simulate.mockRejectedValueOnce(new Error('would revert'));
  expect(await fail(400)).toBe(true);
  expect(await fail(400)).toBe(false);

  // Reporting the transaction again stores the payment anew without another backend finish. The
  // last refusal then says that nothing was paid, which drops the payment without waiting a day.
  await flow.onPurchase(paid);
  expect(await fail(500)).toBe(true);
  expect(await fail(400, 'payment_required')).toBe(false);
});
