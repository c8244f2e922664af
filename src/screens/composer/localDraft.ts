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

/** An interrupted thread waits behind the ones that were begun since, and comes back after them. */
const maxDrafts = 5;

/** The unfinished threads, latest first. Earlier versions stored only one, or null. */
export const getLocalDrafts = async () => {
  const stored = await getItem<LocalQuibstormDraft[] | LocalQuibstormDraft>({ key, fallback: [] });
  return [stored].flat().filter(copy => Array.isArray(copy?.queuedQuibs) && !!copy.embedUrls);
};

const write = (drafts: LocalQuibstormDraft[]) => setItem({ key, value: drafts.slice(0, maxDrafts) });

const autosave = debounce((drafts: LocalQuibstormDraft[]) => void write(drafts), 100);

export const autosaveLocalDrafts = autosave.call;

/** Also drops a pending autosave, which would bring a discarded thread back. */
export const setLocalDrafts = (drafts: LocalQuibstormDraft[]) => {
  autosave.cancel();
  return write(drafts);
};

/** Forgets the thread that was written last, once it is published. */
export const dropLatestLocalDraft = async () => {
  autosave.cancel();
  const [, ...others] = await getLocalDrafts();
  await setLocalDrafts(others);
};
