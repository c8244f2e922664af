import { deleteItem } from './items';
import { storage } from './syncStorage';

const names = ['unsettled-idempotency-keys', 'unsettled-quibs'] as const;

export const localQuibstormDraftKey = 'local-quibstorm-draft';

/** A small record of the signed-in account. Writes are synchronous, so they can precede a request. */
export const accountRecord = <Value extends object>(name: (typeof names)[number], empty: Value) => ({
  get: (): Value => {
    try {
      return { ...empty, ...JSON.parse(storage.getString(name) ?? '{}') };
    } catch {
      return empty;
    }
  },
  set: (value: Value) => storage.set(name, JSON.stringify(value)),
});

/** Removes the unfinished work of an account, which the next one on this device must not see. */
export const clearAccountRecords = () => {
  for (const name of names) storage.delete(name);
  return deleteItem({ key: localQuibstormDraftKey });
};
