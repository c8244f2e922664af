import type { QuibRecord } from '@/api/records/QuibRecord';

export type PublishSteps<Queued> = {
  waitForUploads: () => Promise<unknown>;
  /** The last chance to stop: returns false if the user has left. */
  beginCreating: () => boolean;
  create: (quib: Queued, parentQuibHash: string | undefined) => Promise<QuibRecord>;
  remove: (quib: QuibRecord) => Promise<unknown>;
  /** Called once the whole thread is published. */
  settle: (quibs: QuibRecord[]) => unknown;
  /** Quibs of failed attempts that are still published. Kept up to date by each attempt. */
  leftovers: Set<QuibRecord>;
};

export type PublishOutcome =
  | { kind: 'published'; first: QuibRecord }
  | { kind: 'left' }
  | { kind: 'uploadFailed' | 'createFailed'; error: unknown };

/** Publishes the whole thread or none of it, each quib replying to the one before. */
export const publishThread = async <Queued>(
  quibs: readonly Queued[],
  parentQuibHash: string | undefined,
  { waitForUploads, beginCreating, create, remove, settle, leftovers }: PublishSteps<Queued>,
): Promise<PublishOutcome> => {
  const removeLeftovers = async () => {
    const removals = [...leftovers].map(quib => remove(quib).then(() => leftovers.delete(quib)));
    return (await Promise.allSettled(removals)).find(removal => removal.status === 'rejected');
  };

  try {
    await waitForUploads();
  } catch (error) {
    return { kind: 'uploadFailed', error };
  }
  if (!beginCreating()) return { kind: 'left' };

  const failedRemoval = await removeLeftovers();
  if (failedRemoval) return { kind: 'createFailed', error: failedRemoval.reason };

  const created: QuibRecord[] = [];
  try {
    for (const quib of quibs) created.push(await create(quib, created.at(-1)?.hash ?? parentQuibHash));
  } catch (error) {
    for (const quib of created) leftovers.add(quib);
    await removeLeftovers();
    return { kind: 'createFailed', error };
  }
  await settle(created);
  const [first] = created;
  return first ? { kind: 'published', first } : { kind: 'left' };
};
