import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';

let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.close());

const as = (username: string) => signedIn(backend.url, keyOf(username));

test('a profile lists the pinned quib first, then requibs and likes by when they were made', async () => {
  const gus = await as('gus');
  const { zun } = (await gus.call('getUserByUsername', { username: 'gus' })).result.user;
  const post = async (by: string, text: string): Promise<string> => {
    await gus.send('POST', '/__test/quibs', [{ by, text }]);
    const author = (await gus.call('getUserByUsername', { username: by })).result.user;
    return (await gus.call('getUserQuibs', { zun: author.zun })).result.quibs[0]!.hash;
  };
  const pinned = await post('gus', 'Pinned');
  const shared = await post('dot', 'Shared');
  await post('gus', 'Newest');
  await gus.call('createRequib', { quibHash: shared });
  await gus.call('createQuibLike', { quibHash: pinned });
  await gus.call('pinQuibOnUserProfile', { quibHash: pinned });

  const { quibs } = (await gus.call('getUserQuibs', { zun })).result;
  expect(quibs.slice(0, 3)).toMatchObject([
    { text: 'Pinned' },
    { text: 'Shared', requib: true },
    { text: 'Newest' },
  ]);
  expect((await gus.call('getUserLikedQuibs', { zun })).result.quibs[0]?.text).toBe('Pinned');
});

test('only admins set and see ratings, and "harmful" clears the profile', async () => {
  const [admin, gus] = [await as('brimlark'), await as('gus')];
  const lookUp = async (client: typeof gus) =>
    (await client.call('getUserByUsername', { username: 'otto' })).result;
  const { user, extras } = await lookUp(gus);
  const { zun } = user;
  expect(extras?.custodyAddress).toBe(keyOf('otto').address.toLowerCase());

  expect((await gus.call('setUserQuality', { zun, quality: 'spam' })).status).toBe(403);
  expect((await admin.call('setUserQuality', { zun, quality: 'harmful', reason: ' ' })).status).toBe(400);
  await admin.call('setUserQuality', { zun, quality: 'low', badness: 40 });
  expect(await lookUp(admin)).toMatchObject({ quality: 'low', badness: 40 });
  expect(await lookUp(gus)).not.toHaveProperty('quality');

  await admin.call('setUserQuality', { zun, quality: 'harmful', reason: 'Threats' });
  expect((await lookUp(gus)).user).not.toHaveProperty('pfp');
});
