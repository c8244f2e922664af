import type { QueuedQuib } from '@/routing/routes';
import { localQuibstormDraftKey as key } from '@/storage/accountRecords';
import { getItem, setItem } from '@/storage/items';
import { debounce } from '@/utilities/debounce';

/** The autosaved copy of the thread being written. */
export type LocalQuibstormDraft = {
  queuedQuibs: QueuedQuib[];
  channelKey?: string;
  /** By local key. */
  embedUrls: Record<number, string[]>;
  parentQuibHash?: string;
};

export const getLocalDraft = async () => {
  const copy = await getItem<LocalQuibstormDraft | null>({ key, fallback: null });
  return Array.isArray(copy?.queuedQuibs) && copy.embedUrls ? copy : undefined;
};

const autosave = debounce((value: LocalQuibstormDraft) => void setItem({ key, value }), 100);

export const autosaveLocalDraft = autosave.call;

/** Also drops a pending autosave, which would bring a published thread back. */
export const setLocalDraft = (value: LocalQuibstormDraft | undefined) => {
  autosave.cancel();
  return setItem({ key, value });
};
