/*
 * Runs thread publishing together with duplicate protection against a fake backend kept in a map.
 * Tests choose which texts lose their request or their response and whether the backend can be
 * read, then compare the outcome and everything the backend holds. The journal lives in real
 * storage while leftovers live in memory, which is what lets a restart be imitated.
 */
import type { QuibRecord } from '@/api/records/QuibRecord';
import { storage } from '@/storage/syncStorage';
import { makeQuib } from '@/testing/makeQuib';
import { settleQuibs, withoutDuplicates } from './createOnce';
import { publishThread } from './publishThread';

// The journal outlives a test, so entries from one would be taken for earlier attempts in the
// next.
beforeEach(() => storage.delete('unsettled-quibs'));

/** A backend that loses the responses for the texts in `lost`, and the requests for those in `dropped`. */
const setUp = () => {
  const quibs = new Map<string, QuibRecord>();
  const line = { lost: [] as string[], dropped: [] as string[], canRead: true };
  let count = 0;
  let leftovers = new Set<QuibRecord>();
  const { create, remove } = withoutDuplicates({
    create: async ({ quibText: text, parentQuibHash: parentHash }) => {
      // Thrown before the quib is stored, so the backend has nothing; the second throw comes after
      // storing, so the quib exists but the sender can't know.
      if (line.dropped.includes(text)) throw new Error('timeout');
      const quib = makeQuib({ hash: `0x${count++}`, text, parentHash, timestamp: Date.now() });
      quibs.set(quib.hash, quib);
      if (line.lost.includes(text)) throw new Error('timeout');
      return quib;
    },
    remove: async ({ hash }) => quibs.delete(hash),
    fetchLatest: async () => (line.canRead ? [...quibs.values()] : Promise.reject(new Error('offline'))),
  });
  const publish = async (...texts: string[]) => {
    const { kind } = await publishThread(texts, undefined, {
      waitForUploads: async () => {},
      beginCreating: () => true,
      create: (quibText, parentQuibHash) => create({ quibText, embeds: [], parentQuibHash }),
      remove,
      settle: settleQuibs,
      leftovers,
    });
    // Lists all quibs still stored, from earlier calls too, so a duplicate would show up as a
    // repeated text.
    return [kind, ...[...quibs.values()].map(({ text }) => text)];
  };
  // Forgets the leftovers but not the stored journal, as when the app is closed and opened again.
  const restart = () => {
    leftovers = new Set();
  };
  return { line, publish, restart };
};

test('a quib whose response is lost is found, and the thread goes on from it', async () => {
  const { line, publish } = setUp();
  line.lost = ['b'];
  expect(await publish('a', 'b', 'c')).toEqual(['published', 'a', 'b', 'c']);
});

test.each([false, true])('an outage mid-thread leaves one copy (restart: %s)', async isRestarted => {
  const { line, publish, restart } = setUp();
  // "b" is stored but can't be looked up, so the first attempt fails. "a" can't be taken back
  // either, because its removal first searches for a lost reply. Once reading works, a run without
  // a restart deletes both and sends the thread anew, while a restarted one finds both through the
  // journal and adds "c".
  Object.assign(line, { lost: ['b'], canRead: false });
  expect(await publish('a', 'b', 'c')).toEqual(['createFailed', 'a', 'b']);
  if (isRestarted) restart();
  expect(await publish('a', 'b', 'c')).toEqual(['createFailed', 'a', 'b']);
  Object.assign(line, { lost: [], canRead: true });
  expect(await publish('a', 'b', 'c')).toEqual(['published', 'a', 'b', 'c']);
});

test('the same words a second time are a new quib, and its failure is not hidden by the first', async () => {
  const { line, publish } = setUp();
  await publish('gm');
  line.dropped = ['gm'];
  // The first "gm" was settled, so the lookup after the timeout skips it. If it matched, this
  // attempt would wrongly count as published.
  expect(await publish('gm')).toEqual(['createFailed', 'gm']);
  line.dropped = [];
  expect(await publish('gm')).toEqual(['published', 'gm', 'gm']);
});
