/*
 * Wraps the platform's synchronous key-value store so that its failures are reported instead of
 * thrown, and builds the app's small stored settings on that wrapper. A read that fails looks the
 * same as a missing value: both give `undefined`. The hooks read through the same `storage`
 * functions and listen to the store, so components also learn of values that were set outside any
 * hook.
 */
import { useSyncExternalStore } from 'react';
import { trackError } from '@/errors/trackError';
import { syncStore } from '@/platform/syncStore';

const attempt = <Result>(call: () => Result): Result | undefined => {
  try {
    return call();
  } catch (failure) {
    trackError(failure);
    return undefined;
  }
};

/** Synchronous storage for small values; never throws. */
export const storage = {
  getString: (key: string) => attempt(() => syncStore.getString(key)),
  getNumber: (key: string) => {
    const number = attempt(() => syncStore.getNumber(key));
    // NaN becomes undefined so that a caller's `??` default applies. NaN would slip past it and
    // make comparisons such as the one in `monthly` false.
    return Number.isNaN(number) ? undefined : number;
  },
  getBoolean: (key: string) => attempt(() => syncStore.getBoolean(key)),
  set: (key: string, value: string | number | boolean) => {
    attempt(() => syncStore.set(key, value));
  },
  delete: (key: string) => {
    attempt(() => syncStore.remove(key));
  },
};

/**
 * Defined outside the hook to keep its identity, as React subscribes anew whenever it gets another
 * function. It isn't tied to a key: if another key's change calls the listener, React compares the
 * value read with the last one and skips the re-render when they are equal.
 */
const subscribe = (listener: () => void) => {
  const { remove } = syncStore.addOnValueChangedListener(listener);
  return remove;
};

const createStoredValueHook =
  <Value extends string | number | boolean>(read: (key: string) => Value | undefined) =>
  (key: string) => {
    const value = useSyncExternalStore(subscribe, () => read(key));
    const set = (next: Value | undefined) =>
      next === undefined ? storage.delete(key) : storage.set(key, next);
    return [value, set] as const;
  };

/** A stored value and its setter; every component that reads the key re-renders on change. */
export const useStoredString = createStoredValueHook<string>(storage.getString);

export const useStoredBoolean = createStoredValueHook<boolean>(storage.getBoolean);

// Cleared at sign-out, except for transactions that are still under way.
export const recentlyViewedUsersKey = 'recentlyViewedUsers';
export const pendingTransactionsKey = 'pending-transactions';

const samplingRateKey = 'datadog-rum-sampling-rate-override';

export const getDatadogRUMSamplingRate = () => storage.getNumber(samplingRateKey);
export const setDatadogRUMSamplingRate = ({ samplingRate }: { samplingRate: number }) =>
  storage.set(samplingRateKey, samplingRate);

const thirtyDays = 30 * 24 * 60 * 60 * 1000;

/**
 * For things done at most every thirty days: a check for whether it is due, and a function that marks it
 * done.
 */
const monthly = (key: string) =>
  [
    () => Date.now() - (storage.getNumber(key) ?? 0) > thirtyDays,
    () => storage.set(key, Date.now()),
  ] as const;

/**
 * With nothing stored, the last time counts as 0, so the check says yes on first use. The check
 * itself stores nothing: it keeps saying yes until the second function is called.
 */
export const [shouldPromptForPushes, setPromptedForPushes] = monthly('prompt-for-pushes');
export const [shouldReportStorageKeys, setReportedStorageKeys] = monthly('storage-keys-reported-at');

/**
 * `false` is stored like `true` and doesn't delete the key.
 */
const createNudgeSetter =
  (key: string) =>
  ({ nudged }: { nudged: boolean }) =>
    storage.set(key, nudged);

export const framesHomeTabNudgeKey = 'already-nudged-frames-home-tab';
export const setFramesHomeTabNudged = createNudgeSetter(framesHomeTabNudgeKey);
export const walletTabNudgeKey = 'already-nudged-wallet-tab';
export const setWalletTabNudged = createNudgeSetter(walletTabNudgeKey);
