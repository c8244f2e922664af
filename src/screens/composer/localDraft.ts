import { inShortTurnFor } from '@/platform/inTurnFor';
import { claim } from '@/platform/otherTabs';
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
  activeDraftId?: string;
};

type StoredDraft = LocalQuibstormDraft & { id: string };

/** An interrupted thread waits behind the ones that were begun since, and comes back after them. */
const maxDrafts = 5;

/** The unfinished threads, latest first. Earlier versions stored only one, or null, and no ids. */
export const getLocalDrafts = async (): Promise<StoredDraft[]> => {
  const stored = await getItem<StoredDraft[] | StoredDraft>({ key, fallback: [] });
  return [stored]
    .flat()
    .filter(copy => Array.isArray(copy?.queuedQuibs) && !!copy.embedUrls)
    .map((copy, index) => ({ ...copy, id: copy.id ?? `${index}` }));
};

/** Edits what is stored, not a copy in memory: another browser tab may have written since. */
const change = (edit: (drafts: StoredDraft[]) => StoredDraft[]) =>
  inShortTurnFor(key, async () => setItem({ key, value: edit(await getLocalDrafts()).slice(0, maxDrafts) }));

/** Keeps other browser tabs from offering a thread that is still being written in this one. */
export const claimLocalDraft = (id: string, until: Promise<unknown>) => claim(`quib-draft-${id}`, until);

/** Finds the latest thread that fits and that no other browser tab has. */
export const takeLocalDraft = (fits: (copy: LocalQuibstormDraft) => boolean, until: Promise<unknown>) =>
  inShortTurnFor(key, async () => {
    for (const copy of await getLocalDrafts())
      if (fits(copy) && (await claimLocalDraft(copy.id, until))) return copy;
    return undefined;
  });

let latestId: string | undefined;

const save = debounce((id: string, copy: LocalQuibstormDraft | undefined) => {
  void change(drafts => [...(copy ? [{ ...copy, id }] : []), ...drafts.filter(other => other.id !== id)]);
}, 100);

/** Without a copy, the thread is forgotten. */
export const autosaveLocalDraft = (id: string, copy: LocalQuibstormDraft | undefined) => {
  latestId = id;
  save.call(id, copy);
};

/** Also drops a pending autosave, which would bring a discarded thread back. */
export const dropLocalDraft = (id: string | undefined) => {
  save.cancel();
  return change(drafts => drafts.filter(other => other.id !== id));
};

/** Forgets the thread that was written last, once it is published. */
export const dropLatestLocalDraft = () => dropLocalDraft(latestId);
