import { isRefusal } from '@/api/client/apiErrors';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { accountRecord } from '@/storage/accountRecords';

/** How far the device's clock may be ahead of the backend's. */
const clockTolerance = 120_000;
/** After this long, the same words are taken for a new quib. */
const retryPeriod = 12 * 3_600_000;
const maxRemembered = 50;

export type QuibToSend = { quibText: string; embeds: string[]; parentQuibHash?: string; channelKey?: string };

/** A request of a thread that has not been published whole. `hash` is missing until a response arrives. */
type Sent = QuibToSend & { sentAt: number; hash?: string };

/** `settled` are quibs of earlier threads: the same words sent again are a new quib. */
const journal = accountRecord('unsettled-quibs', { sent: [] as Sent[], settled: [] as string[] });

const identityOf = ({ quibText, embeds, parentQuibHash, channelKey }: QuibToSend) =>
  JSON.stringify([quibText, embeds, parentQuibHash, channelKey]);

const note = (quib: QuibToSend, entry: Sent | undefined) => {
  const { sent, settled } = journal.get();
  const others = sent.filter(other => identityOf(other) !== identityOf(quib));
  journal.set({ sent: [...others, ...(entry ? [entry] : [])].slice(-maxRemembered), settled });
};

/** Call for quibs that are published for good, or deleted. */
export const settleQuibs = (quibs: readonly QuibRecord[]) => {
  const hashes = quibs.map(({ hash }) => hash);
  const { sent, settled } = journal.get();
  journal.set({
    sent: sent.filter(({ hash = '' }) => !hashes.includes(hash)),
    settled: [...settled, ...hashes].slice(-maxRemembered),
  });
};

type Requests = {
  create: (quib: QuibToSend) => Promise<QuibRecord>;
  remove: (quib: QuibRecord) => Promise<unknown>;
  /** The author's latest quibs and replies. */
  fetchLatest: () => Promise<QuibRecord[]>;
};

/**
 * Creating a quib takes no idempotency key, yet its response can be lost to a timeout or a restart. So each request
 * is stored first, and one that may have been carried out is looked up before it is repeated.
 */
export const withoutDuplicates = ({ create, remove, fetchLatest }: Requests) => {
  const findPublished = async ({ hash, quibText, parentQuibHash, sentAt }: Sent) => {
    const { settled } = journal.get();
    const isMatch = (quib: QuibRecord) =>
      hash
        ? quib.hash === hash
        : quib.text === quibText &&
          (quib.parentHash || undefined) === parentQuibHash &&
          quib.timestamp >= sentAt - clockTolerance &&
          !settled.includes(quib.hash);
    return (await fetchLatest()).find(quib => !quib.deleted && !quib.requib && isMatch(quib));
  };

  const send = async (entry: Sent) => {
    note(entry, entry);
    try {
      return await create(entry);
    } catch (error) {
      if (isRefusal(error)) note(entry, undefined);
      const arrived = !isRefusal(error) && (await findPublished(entry).catch(() => undefined));
      if (arrived) return arrived;
      throw error;
    }
  };

  return {
    create: async (quib: QuibToSend) => {
      const earlier = journal
        .get()
        .sent.find(
          other => identityOf(other) === identityOf(quib) && Date.now() - other.sentAt < retryPeriod,
        );
      const entry = { ...quib, sentAt: earlier?.sentAt ?? Date.now() };
      const published = (earlier && (await findPublished(earlier))) || (await send(entry));
      note(entry, { ...entry, hash: published.hash });
      return published;
    },

    /** Also takes back a reply to it whose response never came. */
    remove: async (quib: QuibRecord) => {
      for (const entry of journal.get().sent) {
        if (entry.hash || entry.parentQuibHash !== quib.hash) continue;
        const orphan = await findPublished(entry);
        if (orphan) await remove(orphan);
        note(entry, undefined);
      }
      await remove(quib);
      settleQuibs([quib]);
    },
  };
};
