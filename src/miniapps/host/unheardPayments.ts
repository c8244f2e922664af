import { isWithin } from '@/wallet/transactions/inDoubt';

/** In milliseconds. Whoever asks again later may well mean another payment, as for a daily game. */
const longestMemory = 600_000;

/** By what was asked for. Also those of mini apps that were closed. */
const unheard = new Map<string, { hash: unknown; paidAt: number }>();

/** For a payment whose page had gone when the wallet answered. */
export const keepUnheard = (payment: string, hash: unknown) => {
  unheard.set(payment, { hash, paidAt: Date.now() });
};

/** The answer for the next page that asks for the same payment. Only once. */
export const takeUnheard = (payment: string) => {
  const found = unheard.get(payment);
  unheard.delete(payment);
  return found && isWithin(found.paidAt, longestMemory) ? found.hash : undefined;
};
