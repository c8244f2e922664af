import { readSecureItem, removeSecureItem, writeSecureItem } from '@/storage/items';
import { createQueue } from '@/utilities/createQueue';

/** A value in the secure store whose edits don't overlap. An unreadable value rejects, so it is never overwritten. */
export const secureRecord = <Value>(key: string, empty: Value) => {
  const inOrder = createQueue();
  const read = async () => (await readSecureItem<Value>({ key })) ?? empty;
  return {
    read: () => inOrder(read),
    edit: (change: (value: Value) => Value) =>
      inOrder(async () => writeSecureItem({ key, value: change(await read()) })),
    remove: () => inOrder(() => removeSecureItem({ key })),
  };
};
