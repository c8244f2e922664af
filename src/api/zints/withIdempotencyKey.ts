import { isRefusal } from '@/api/client/apiErrors';
import { accountRecord } from '@/storage/accountRecords';
import { generateIdempotencyKey } from '@/utilities/generateIdempotencyKey';

// Stored, so that a key outlives the sheet that made the first attempt, and a restart.
const unsettledKeys = accountRecord<Record<string, string | undefined>>('unsettled-idempotency-keys', {});

const setKey = (purchase: string, key: string | undefined) =>
  unsettledKeys.set({ ...unsettledKeys.get(), [purchase]: key });

/** Whether an attempt at `purchase` may have been paid for without a response. */
export const isUnsettled = (purchase: string) => !!unsettledKeys.get()[purchase];

/** The next attempt at `purchase` is a new payment. */
export const settlePurchase = (purchase: string) => setKey(purchase, undefined);

/**
 * Sends a payment with an idempotency key. A request that timed out may have been paid, so attempts at the same
 * `purchase` share one key until the server accepts or refuses it.
 */
export const withIdempotencyKey = async <Response>(
  purchase: string,
  send: (idempotencyKey: string) => Promise<Response>,
) => {
  const key = unsettledKeys.get()[purchase] ?? generateIdempotencyKey();
  setKey(purchase, key);
  const settle = () => unsettledKeys.get()[purchase] === key && settlePurchase(purchase);
  try {
    const response = await send(key);
    settle();
    return response;
  } catch (error) {
    if (isRefusal(error)) settle();
    throw error;
  }
};
