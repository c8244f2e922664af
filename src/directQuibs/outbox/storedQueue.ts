import type { SendDirectQuibData } from '@/api/directQuibs/optimisticMessage';
import { inShortTurnFor } from '@/platform/inTurnFor';
import { announceChange, onChangeElsewhere } from '@/platform/otherTabs';
import { leaveDraft } from '@/state/directQuibs/createDrafts';
import { getItem, setItems, type WithValue } from '@/storage/items';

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
const change = (
  zun: number,
  edit: (queue: SendDirectQuibData[]) => SendDirectQuibData[],
  alongside: WithValue[] = [],
) =>
  inShortTurnFor(keyOf(zun), async () => {
    const pendingDirectQuibs = edit(await read(zun)).map(data => ({ sendDirectQuibParams: { data } }));
    const value: StoredQueue = { userZun: zun, pendingDirectQuibs };
    await setItems([{ key: keyOf(zun), value }, ...alongside]);
  });

/** Each account's unsent messages on this device, oldest first. */
export const storedQueue = {
  /** Those that `take` resolves to true for. None is added or removed meanwhile. */
  load: (zun: number, take: (data: SendDirectQuibData) => Promise<boolean> = async () => true) =>
    inShortTurnFor(keyOf(zun), async () => {
      const stored = await read(zun);
      const areTaken = await Promise.all(stored.map(take));
      return stored.filter((_, index) => areTaken[index]);
    }),
  onAddedElsewhere: (zun: number, listener: () => void) => onChangeElsewhere(keyOf(zun), listener),
  /** The text that was in the field leaves the draft in the same write, so that a reload neither loses nor repeats it. */
  add: (data: SendDirectQuibData, text = '') =>
    leaveDraft({ ...data, text }, async drafts => {
      await change(data.zun, queue => [...queue, data], drafts);
      announceChange(keyOf(data.zun));
    }),
  remove: ({ zun, messageId }: SendDirectQuibData) =>
    change(zun, queue => queue.filter(data => data.messageId !== messageId)),
};
