import { isPaymentRefusal, isUnpaidError, isUsedReceiptError } from '@/api/client/apiErrors';
import type { OnchainTransactionType } from '@/api/records/Offering';
import {
  FinishInAppPurchaseError,
  InAppPurchaseError,
  PaidForOtherAccountError,
  StartInAppPurchaseError,
  stringifyError,
} from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { isPaymentOpen, type StoreFailure, type StorePurchase } from '@/platform/purchaseStoreTypes';
import { getItem, setItem } from '@/storage/items';
import { paidRegistrationKey, recordedPurchaseKey, startedPurchasesKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';

/** Lets the UI show the success before the store transaction is finished. */
const finishDelay = 150;

/** The store may never say that its dialog was closed. After this, the next attempt doesn't wait for that. */
const longestDialog = 5 * 60 * 1000;

export type PurchaseRequest = {
  productId: string;
  onchainTransactionType: OnchainTransactionType;
  metadata?: unknown;
  /** The storage units that the product pays for. */
  units?: number;
};

type Requested = PurchaseRequest & {
  trackingId?: string;
  /**
   * `unconfirmed`: the payment is pending, or the backend failed to record it. The UI stops waiting; the next
   * purchase of the product resumes it.
   */
  outcome?: 'succeeded' | 'failed' | 'unconfirmed';
};

/** Unlike "failed", it doesn't invite people to pay at once again. */
export const unconfirmedText = "Your payment isn't confirmed yet. Please try again later.";

export type RequestedPurchase = Pick<Requested, 'trackingId' | 'outcome'>;

type PurchaseFlowOptions = {
  getAddress: () => string | undefined;
  isOffered: (productId: string) => boolean;
  getUnfinishedPurchases: () => Promise<StorePurchase[]>;
  openStore: (productId: string) => Promise<void>;
  /** Registers the purchase with the backend; resolves to its tracking id. */
  start: (request: PurchaseRequest) => Promise<string>;
  /** Asks the backend to verify the purchase and deliver the product. */
  finish: (request: PurchaseRequest, purchase: StorePurchase) => Promise<unknown>;
  onRecovery: (productId: string) => void;
  onChange: (requested: RequestedPurchase | undefined) => void;
};

type StartedPurchase = {
  address: string;
  trackingId: string;
  units?: number;
  /** An attempt to use the payment was made, and not refused. */
  mayBeUsed?: boolean;
  refusedAt?: number;
};

/**
 * By product id until the backend has recorded the payment; paid storage and key changes then wait under `paidKey`
 * until they are used.
 */
type StartedPurchases = Record<string, StartedPurchase | undefined>;

const paidKey = (type: OnchainTransactionType, address: string | undefined) => `${type}:${address}`;

const paidStorageKey = (address: string | undefined) => paidKey('rent-storage', address);

const keyChanges: OnchainTransactionType[] = ['create-onchain-signer', 'remove-onchain-signers'];

const readStarted = () => getItem<StartedPurchases>({ key: startedPurchasesKey, fallback: {} });

let lastWrite: Promise<unknown> = Promise.resolve();

/**
 * Writes are queued, because each rewrites the whole record. Rejects if the device's storage takes no further purchase:
 * one that the app forgets would be paid for again.
 */
const updateStarted = (changes: StartedPurchases) => {
  const write = lastWrite.then(async () => {
    const isStored = await setItem({
      key: startedPurchasesKey,
      value: { ...(await readStarted()), ...changes },
    });
    if (!isStored && Object.values(changes).some(Boolean))
      throw new Error('The purchase could not be stored');
  });
  lastWrite = write.catch(() => {});
  return write;
};

/** The storage that the account has paid for but not rented yet. */
export const findPaidStorage = async (address: string | undefined) => {
  await lastWrite;
  const paid = (await readStarted())[paidStorageKey(address)];
  return paid?.units ? { productPurchaseTrackingId: paid.trackingId, units: paid.units } : undefined;
};

export const forgetPaidStorage = async (address: string | undefined, trackingId: string) => {
  if ((await findPaidStorage(address))?.productPurchaseTrackingId === trackingId)
    await updateStarted({ [paidStorageKey(address)]: undefined });
};

/** Whether the account has paid for adding or removing an app key, and not done so yet. */
export const hasKeyPayment = async (type: OnchainTransactionType, address: string | undefined) => {
  await lastWrite;
  return !!(await readStarted())[paidKey(type, address)];
};

export const forgetKeyPayment = (type: OnchainTransactionType, address: string | undefined) =>
  updateStarted({ [paidKey(type, address)]: undefined });

/** Call before an attempt to use a payment. Resolves to whether an earlier one may have used it. */
export const notePaymentUse = async (type: OnchainTransactionType, address: string | undefined) => {
  await lastWrite;
  const key = paidKey(type, address);
  const paid = (await readStarted())[key];
  if (!paid || paid.mayBeUsed) return !!paid;
  await updateStarted({ [key]: { ...paid, mayBeUsed: true } }).catch(trackError);
  return false;
};

type PaidAttempt = {
  type: OnchainTransactionType;
  address: string | undefined;
  /** Checks what was paid for, without its payment. */
  simulate: () => Promise<unknown>;
};

const oneDay = 24 * 60 * 60 * 1000;

/**
 * Call when an attempt to use a payment has failed. The next one uses it again, unless the backend says that there is
 * none, or still refuses it after a day although the simulation succeeds: a payment that was refunded, or used by an
 * attempt whose response was lost, would block all further purchases. Any sooner, each retry could charge again.
 */
export const reviewPayment = async (error: unknown, { type, address, simulate }: PaidAttempt) => {
  if (!isPaymentRefusal(error)) return;
  await lastWrite;
  const key = paidKey(type, address);
  const paid = (await readStarted())[key];
  if (!paid) return;
  const { refusedAt = Date.now() } = paid;
  const isOver =
    isUnpaidError(error) ||
    (Date.now() - refusedAt > oneDay &&
      (await simulate().then(
        () => true,
        () => false,
      )));
  await updateStarted({ [key]: isOver ? undefined : { ...paid, refusedAt, mayBeUsed: false } }).catch(
    trackError,
  );
};

/** Stored while a transaction that the backend has recorded is still open in the store. */
const recordedKey = ({ transactionId }: StorePurchase) => `${recordedPurchaseKey}:${transactionId}`;

const isUnrecorded = (purchase: StorePurchase) => !storage.getBoolean(recordedKey(purchase));

type Step = (request: PurchaseRequest, purchase: StorePurchase) => Promise<void>;

/** The store may report a transaction many times; a step runs again only if it failed. */
const oncePerTransaction = (step: Step): Step => {
  const runs = new Map<string, Promise<void>>();
  return (request, purchase) => {
    const { transactionId } = purchase;
    const run =
      runs.get(transactionId) ??
      step(request, purchase).catch(error => {
        runs.delete(transactionId);
        throw error;
      });
    runs.set(transactionId, run);
    return run;
  };
};

/**
 * Runs one purchase at a time: backend registration, store dialog, delivery. Never charges twice: an
 * interrupted purchase is resumed.
 */
export const createPurchaseFlow = (options: PurchaseFlowOptions) => {
  let requested: Requested | undefined;

  const change = (next: Requested | undefined) => {
    requested = next;
    options.onChange(next && { trackingId: next.trackingId, outcome: next.outcome });
  };

  /** A failed transaction has nothing to finish; a paid one waits for the next purchase. */
  const onFailure = (failure: StoreFailure) => {
    if (!requested || requested.outcome) return;
    if (failure.productId && failure.productId !== requested.productId) return;
    change({ ...requested, outcome: isPaymentOpen(failure) ? 'unconfirmed' : 'failed' });
  };

  const findTrackingId = async ({ productId, trackingId }: Requested) => {
    if (trackingId) return trackingId;
    const started = (await readStarted())[productId];
    return started && started.address === options.getAddress() ? started.trackingId : undefined;
  };

  const confirm = oncePerTransaction(async (request, purchase) => {
    await options.finish(request, purchase).catch(error => {
      throw new FinishInAppPurchaseError({ error });
    });
  });

  const close = oncePerTransaction(async (_, purchase) => {
    storage.set(recordedKey(purchase), true);
    await purchase.finish();
    storage.delete(recordedKey(purchase));
  });

  /** Keeps the payment for its account until it is used. */
  const notePaid = async (
    { productId, onchainTransactionType: type, units }: Requested,
    { address, trackingId }: Partial<StartedPurchase>,
    transactionId: string,
  ) => {
    const changes: StartedPurchases = { [productId]: undefined };
    if (units && trackingId && address) changes[paidStorageKey(address)] = { address, trackingId, units };
    if (address && keyChanges.includes(type))
      changes[paidKey(type, address)] = { address, trackingId: trackingId ?? transactionId };
    await updateStarted(changes);
  };

  const noteRegistration = ({ onchainTransactionType }: Requested, address: string | undefined) => {
    if (address && onchainTransactionType === 'register') storage.set(paidRegistrationKey(address), true);
  };

  const deliver = async (request: Requested, purchase: StorePurchase) => {
    await confirm(request, purchase);
    const trackingId = await findTrackingId(request);
    const address = options.getAddress();
    await notePaid(request, { address, trackingId }, purchase.transactionId);
    if (requested?.productId === request.productId)
      change({ ...requested, trackingId, outcome: 'succeeded' });
    setTimeout(() => {
      // Noted here rather than by the registration screen, which may have been left, and before the store forgets it.
      noteRegistration(request, address);
      close(request, purchase).catch(trackError);
    }, finishDelay);
  };

  /**
   * The backend may have recorded a payment for the account that made it, and the response been lost before another
   * account came to this phone. The payment stays with the first one, which a reinstalled app doesn't know, and no
   * longer blocks the other's.
   */
  const leaveToPayer = async (failure: unknown, request: Requested, purchase: StorePurchase) => {
    const payer: Partial<StartedPurchase> = (await readStarted())[request.productId] ?? {};
    const isUsed = failure instanceof FinishInAppPurchaseError && isUsedReceiptError(failure.error);
    if (!isUsed || payer.address === options.getAddress()) throw failure;
    await notePaid(request, payer, purchase.transactionId);
    noteRegistration(request, payer.address);
    await close(request, purchase);
    throw new PaidForOtherAccountError();
  };

  let lastAttempt = { startedAt: 0, end: Promise.resolve() };

  const findUnderWay = () =>
    requested && !requested.outcome && Date.now() - lastAttempt.startedAt < longestDialog
      ? requested.productId
      : undefined;

  /** An earlier attempt may have been paid while the caller prepared this one. */
  const findUnused = async ({ onchainTransactionType: type, units }: Requested) => {
    const paid = (await readStarted())[paidKey(type, options.getAddress())];
    return paid?.units === units ? paid : undefined;
  };

  const start = (request: PurchaseRequest) =>
    options.start(request).catch(error => {
      throw new StartInAppPurchaseError({ error });
    });

  /** Storage is rented by tracking id, so a payment that has none (after a reinstall, say) is registered again. */
  const withTrackingId = async (request: Requested) => {
    if (!request.units || (await findTrackingId(request))) return request;
    const { productId } = request;
    const trackingId = await start(request);
    const address = options.getAddress();
    // An entry that exists belongs to another account.
    if (address && !(await readStarted())[productId])
      await updateStarted({ [productId]: { address, trackingId } });
    return { ...request, trackingId };
  };

  const findPaid = async (productIds: string[]) =>
    (await options.getUnfinishedPurchases()).filter(
      purchase => productIds.includes(purchase.productId) && purchase.isPaid,
    );

  const run = async (request: Requested) => {
    const { productId } = request;
    const unused = await findUnused(request);
    if (unused) return change({ ...request, trackingId: unused.trackingId, outcome: 'succeeded' });
    const purchases = await findPaid([productId]);
    const paid = purchases.find(isUnrecorded);
    if (paid) {
      options.onRecovery(productId);
      return deliver(await withTrackingId(request), paid).catch(failure =>
        leaveToPayer(failure, request, paid),
      );
    }
    if (!options.isOffered(productId)) throw new Error('Tried to purchase a product not offered.');
    // The store failed to close these. They pay for nothing more, neither here nor for another account.
    await Promise.all(purchases.map(purchase => close(request, purchase)));
    const trackingId = await start(request);
    change({ ...request, trackingId });
    const address = options.getAddress();
    if (address) await updateStarted({ [productId]: { address, trackingId } });
    await options.openStore(productId).catch((failure: StoreFailure) => {
      // Most store failures also reach the listeners, which have already handled them.
      if (isPaymentOpen(failure)) onFailure(failure);
      if (!requested?.outcome) throw failure;
    });
  };

  const attempt = async (request: Requested) => {
    const { productId } = request;
    change(request);
    try {
      await run(request);
    } catch (failure) {
      change(undefined);
      if (failure instanceof PaidForOtherAccountError) throw failure;
      const error = `Failed to start in-app purchase: ${stringifyError(failure)}`;
      throw new InAppPurchaseError({ productId, error });
    }
  };

  return {
    purchase: async ({ productId, onchainTransactionType, metadata, units }: PurchaseRequest) => {
      // Whoever has left a purchase under way returns to it, and hears if it can't be started.
      const underWay = findUnderWay();
      if (underWay === productId) return lastAttempt.end;
      if (underWay)
        throw new InAppPurchaseError({ productId, error: 'Another in-app purchase in progress.' });
      const end = attempt({ productId, onchainTransactionType, metadata, units });
      lastAttempt = { startedAt: Date.now(), end };
      return end;
    },

    onPurchase: async (purchase: StorePurchase) => {
      const request = requested;
      if (!request || request.productId !== purchase.productId || request.outcome === 'unconfirmed') return;
      if (!purchase.isPaid) return change({ ...request, outcome: 'unconfirmed' });
      try {
        await deliver(request, purchase);
      } catch (error) {
        trackError(error);
        if (requested === request) change({ ...request, outcome: 'unconfirmed' });
      }
    },

    onFailure,

    /**
     * The first of the products that is being paid for, or that the account has paid for without the backend having
     * recorded it. Purchasing it charges nothing more, whereas another way to pay would charge again.
     */
    findUnrecorded: async (productIds: string[]) => {
      const underWay = findUnderWay();
      if (underWay && productIds.includes(underWay)) return underWay;
      const started = await readStarted();
      const own = productIds.filter(productId => started[productId]?.address === options.getAddress());
      return own.length ? (await findPaid(own)).find(isUnrecorded)?.productId : undefined;
    },

    reset: () => change(undefined),
  };
};
