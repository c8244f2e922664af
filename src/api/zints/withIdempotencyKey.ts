import { isVellomireApiError } from '@/api/client/apiErrors';
import { generateIdempotencyKey } from '@/utilities/generateIdempotencyKey';

/** These say nothing about the payment, which an earlier attempt may have made. */
const inconclusiveStatuses = [401, 408, 429];

/** The server turned the request down, and would do so again. */
export const isRefusal = (error: unknown) => {
  const status = (isVellomireApiError(error) && error.status) || 0;
  return status >= 400 && status < 500 && !inconclusiveStatuses.includes(status);
};

// Outside React, so that a key outlives the sheet or screen that made the first attempt.
const unsettledKeys = new Map<string, string>();

/**
 * Sends a payment with an idempotency key. A request that timed out may have been paid, so attempts at the same
 * `purchase` share one key until the server accepts or refuses it.
 */
export const withIdempotencyKey = async <Response>(
  purchase: string,
  send: (idempotencyKey: string) => Promise<Response>,
) => {
  const key = unsettledKeys.get(purchase) ?? generateIdempotencyKey();
  unsettledKeys.set(purchase, key);
  const settle = () => unsettledKeys.get(purchase) === key && unsettledKeys.delete(purchase);
  try {
    const response = await send(key);
    settle();
    return response;
  } catch (error) {
    if (isRefusal(error)) settle();
    throw error;
  }
};
