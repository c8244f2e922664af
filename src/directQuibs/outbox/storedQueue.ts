import type { SendDirectQuibData } from '@/api/directQuibs/optimisticMessage';
import { inTurnFor } from '@/platform/inTurnFor';
import { getItem, setItem } from '@/storage/items';

type PendingDirectQuib = { sendDirectQuibParams: { data: SendDirectQuibData } };
type StoredQueue = { userZun: number; pendingDirectQuibs: PendingDirectQuib[] };

const keyOf = (zun: number) => `pending-direct-quibs-${zun}`;

const read = async (zun: number) => {
  const stored = await getItem<StoredQueue | null>({ key: keyOf(zun), fallback: null });
  if (stored?.userZun !== zun || !Array.isArray(stored.pendingDirectQuibs)) return [];
  return stored.pendingDirectQuibs
    .map(entry => entry?.sendDirectQuibParams?.data)
    .filter(data => data?.zun === zun && !!data.messageId);
};

/**
 * Changes apply to what is stored, not to a copy in memory: another browser tab, or the outbox of an earlier
 * sign-in, may have written since.
 */
const change = (zun: number, edit: (queue: SendDirectQuibData[]) => SendDirectQuibData[]) =>
  inTurnFor(keyOf(zun), async () => {
    const pendingDirectQuibs = edit(await read(zun)).map(data => ({ sendDirectQuibParams: { data } }));
    await setItem({ key: keyOf(zun), value: { userZun: zun, pendingDirectQuibs } satisfies StoredQueue });
  });

/** Each account's unsent messages on this device, oldest first. */
export const storedQueue = {
  load: (zun: number) => inTurnFor(keyOf(zun), () => read(zun)),
  add: (data: SendDirectQuibData) => change(data.zun, queue => [...queue, data]),
  remove: ({ zun, messageId }: SendDirectQuibData) =>
    change(zun, queue => queue.filter(data => data.messageId !== messageId)),
};
