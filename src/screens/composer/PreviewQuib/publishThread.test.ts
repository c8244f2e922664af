/*
 * Checks the order of network calls in thread publishing, and which uploads the wait takes into
 * account. The fake steps record each create and delete as a readable string and fail on request.
 * Each publish call returns its outcome followed by the calls made during that attempt, so one
 * assertion covers both.
 */
import type { QuibRecord } from '@/api/records/QuibRecord';
import { makeQuib } from '@/testing/makeQuib';
import { type PublishSteps, publishThread } from './publishThread';
import { waitForUploads } from './waitForUploads';

/** A network on which the calls named in `failing` fail. */
const setUp = (overrides: Partial<PublishSteps<string>> = {}) => {
  const calls: string[] = [];
  const failing = new Set<string>();
  const send = async (call: string) => {
    // Recorded before it may fail, so failed calls appear in the expected lists as well.
    calls.push(call);
    if (failing.has(call)) throw new Error(call);
  };
  const steps: PublishSteps<string> = {
    waitForUploads: async () => {},
    beginCreating: () => true,
    // The text doubles as the hash, which makes a parent readable in the log: "b under a" means
    // that b replies to a.
    create: (text, parent) => send(`${text} under ${parent}`).then(() => makeQuib({ hash: text })),
    remove: ({ hash }) => send(`delete ${hash}`),
    settle: () => {},
    leftovers: new Set<QuibRecord>(),
    ...overrides,
  };
  const publish = async () => [
    (await publishThread(['a', 'b', 'c'], 'root', steps)).kind,
    ...calls.splice(0),
  ];
  return { failing, publish };
};

const creates = ['a under root', 'b under a', 'c under b'];

test('a failed thread is taken back, and nothing new is sent until all of it is gone', async () => {
  const { failing, publish } = setUp();
  // "c" fails after "a" and "b" exist, so both are deleted, but the deletion of "a" fails. The
  // next attempt owes just "a" and stops when that fails again. With the network back, "a" goes
  // first and then the whole thread is sent.
  failing.add('c under b').add('delete a');
  expect(await publish()).toEqual(['createFailed', ...creates, 'delete a', 'delete b']);
  expect(await publish()).toEqual(['createFailed', 'delete a']);
  failing.clear();
  expect(await publish()).toEqual(['published', 'delete a', ...creates]);
});

test.each([
  ['uploadFailed', { waitForUploads: () => Promise.reject(new Error()) }],
  ['left', { beginCreating: () => false }],
])('an attempt that ends as %s sends nothing', async (kind, overrides) => {
  // The list holds the kind alone, which proves that neither a create nor a delete was called.
  expect(await setUp(overrides).publish()).toEqual([kind]);
});

test('only the uploads of attached images count, and each needs variants', async () => {
  const upload = (imageUrl: string, variants: string[]) => ({
    imageUrl,
    previewUrl: '',
    aspectRatio: 1,
    // Reports success even with no variants, so "bad" has to be rejected for its empty list.
    finishUpload: async () => ({ success: true, result: { variants } }),
  });
  const images = [upload('good', ['small']), upload('bad', [])];
  // "bad" is uploaded but not attached here, so it must not block publishing; the next line
  // attaches it.
  await expect(waitForUploads(images, ['good'])).resolves.toBeUndefined();
  await expect(waitForUploads(images, ['good', 'bad'])).rejects.toThrow('failed to upload image');
});
