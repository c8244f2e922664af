import { deleteItem } from './items';
import { pendingTransactionsKey, recentlyViewedUsersKey, storage } from './syncStorage';

type RecordName = 'unsettled-idempotency-keys' | 'unsettled-quibs';

export const localQuibstormDraftKey = 'local-quibstorm-draft';

/** A small record of an account's unfinished work. Writes are synchronous, so they can precede a request. */
export const accountRecord = <Value extends object>(name: RecordName, empty: Value) => ({
  get: (): Value => {
    try {
      return { ...empty, ...JSON.parse(storage.getString(name) ?? '{}') };
    } catch {
      return empty;
    }
  },
  set: (value: Value) => storage.set(name, JSON.stringify(value)),
});

const removeSettledTransactions = () => {
  try {
    const entries: { settledAt?: number }[] = JSON.parse(storage.getString(pendingTransactionsKey) ?? '[]');
    const pending = entries.filter(({ settledAt }) => !settledAt);
    if (pending.length) return storage.set(pendingTransactionsKey, JSON.stringify(pending));
  } catch {}
  storage.delete(pendingTransactionsKey);
};

/** Removes what the next account on this device would see of the former one. The rest waits for its next sign-in. */
export const clearAccountRecords = () => {
  storage.delete(recentlyViewedUsersKey);
  removeSettledTransactions();
  // Earlier versions kept the searches and the unfinished quibs of all accounts together.
  storage.delete('recentSearchQueries');
  return deleteItem({ key: localQuibstormDraftKey });
};
