import { isPaymentRefusal } from '@/api/client/apiErrors';
import { accountRecord } from '@/storage/accountRecords';
import { generateIdempotencyKey } from '@/utilities/generateIdempotencyKey';

// Stored, so that a key outlives the sheet that made the first attempt, a restart and a sign-out.
const unsettledKeys = accountRecord<Record<string, string | undefined>>('unsettled-idempotency-keys', {});

let payer = '';

/** The custody address that pays from now on. Each account only finds its own attempts. */
export const setPayer = (address = '') => {
  payer = address;
};

const idOf = (purchase: string) => `${payer} ${purchase}`;

/** A full storage takes no further key. Those last until the app restarts. */
const unstoredKeys = new Map<string, string>();

const findKey = (id: string) => unsettledKeys.get()[id] ?? unstoredKeys.get(id);

const setKey = (id: string, key: string | undefined) => {
  unsettledKeys.set({ ...unsettledKeys.get(), [id]: key });
  if (key && unsettledKeys.get()[id] !== key) unstoredKeys.set(id, key);
  else unstoredKeys.delete(id);
};

/** Whether an attempt at `purchase` may have been paid for without a response. */
export const isUnsettled = (purchase: string) => !!findKey(idOf(purchase));

/** The next attempt at `purchase` is a new payment. */
export const settlePurchase = (purchase: string) => setKey(idOf(purchase), undefined);

/**
 * What the payer's last `purchase` has started, and nobody has seen the end of. Whoever has left its progress returns
 * to it instead of paying again. After `followedFor`, the next purchase is meant as another one.
 */
export const runningPurchase = <Started>(purchase: string, followedFor: number) => {
  const id = idOf(`started-${purchase}`);
  return {
    find: (): Started | undefined => {
      const { started, startedAt } = JSON.parse(findKey(id) ?? '{}');
      return Date.now() - startedAt < followedFor ? started : undefined;
    },
    note: (started: Started) => setKey(id, JSON.stringify({ started, startedAt: Date.now() })),
    forget: () => setKey(id, undefined),
  };
};

/**
 * Sends a payment with an idempotency key. A request that timed out may have been paid, so attempts at the same
 * `purchase` share one key until the server accepts or refuses it.
 */
export const withIdempotencyKey = async <Response>(
  purchase: string,
  send: (idempotencyKey: string) => Promise<Response>,
) => {
  const id = idOf(purchase);
  const key = findKey(id) ?? generateIdempotencyKey();
  setKey(id, key);
  const settle = () => findKey(id) === key && setKey(id, undefined);
  try {
    const response = await send(key);
    settle();
    return response;
  } catch (error) {
    if (isPaymentRefusal(error)) settle();
    throw error;
  }
};
