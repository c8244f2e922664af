/*
 * Checks search, places, blocks and streaks through a real backend and a client signed in as
 * juniper. The backend starts once for all tests, so quibs and likes from one test are still there
 * in the next. That is why the quib searches use made-up words that seeded text is unlikely to
 * contain.
 */
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';

let backend: Awaited<ReturnType<typeof startBackend>>;
let client: Awaited<ReturnType<typeof signedIn>>;
beforeAll(async () => {
  backend = await startBackend();
  client = await signedIn(backend.url, keyOf('juniper'));
});
afterAll(() => backend.close());

const post = (by: string, text: string, channel?: string) =>
  client.send('POST', '/__test/quibs', [{ by, text, channel }]);
const quibsFor = async (q: string) => (await client.call('searchQuibs', { q })).result.quibs;
const textsFor = async (q: string) => (await quibsFor(q)).map(({ text }) => text);
const userNamed = async (username: string) =>
  (await client.call('getUserByUsername', { username })).result.user;

test('quib search finds new quibs by words and ticker, most liked or most recent first', async () => {
  // The second ticker only begins like the first, which shows that a cashtag has to match whole.
  // The bracket and percent sign show that the query is taken literally, not as a pattern.
  const [older, newer] = ['Zyx $MOSS (100%)', 'zyx $MOSSY'];
  await post('pilar', older);
  await post('tove', newer);
  // Only the older quib contains "(100%", so it gets the like and comes first by popularity,
  // although it was posted earlier.
  await client.call('createQuibLike', { quibHash: (await quibsFor('zyx (100%'))[0]!.hash });
  expect(await textsFor('ZYX')).toEqual([older, newer]);
  expect(await textsFor('zyx sort:recent')).toEqual([newer, older]);
  expect(await textsFor('ticker:MOSS sort:recent')).toEqual([older]);
  expect(await textsFor('  ')).toEqual([]);
});

test('user search ranks prioritized users first, and can leave out the viewer', async () => {
  const search = async (input: { q: string; prioritizeZuns?: string; excludeSelf?: boolean }) =>
    (await client.call('searchUsers', input)).result.users.map(({ username }) => username);
  const { zun } = await userNamed('juniper');
  // The name juniper merely contains an "i", while seeded names such as inez start with it and
  // match more closely. Only the priority can put juniper first.
  expect((await search({ q: 'i', prioritizeZuns: String(zun) }))[0]).toBe('juniper');
  expect(await search({ q: '@Junip' })).toEqual(['juniper']);
  expect(await search({ q: '@Junip', excludeSelf: true })).toEqual([]);
});

test('a predicted place lists the people who live there', async () => {
  const [place] = (await client.call('findLocation', { q: 'lisb' })).result.predictions;
  const { users } = (await client.call('getUsersByLocation', { placeId: place!.placeId })).result;
  // Comparing sets folds the many equal locations into one, and still fails if no users come back.
  expect(new Set(users.map(({ profile }) => profile?.location?.description))).toEqual(
    new Set(['Lisbon, Portugal']),
  );
});

test('a block unfollows the user and hides their quibs until it is lifted', async () => {
  const { zun: targetZun } = await userNamed('marsh');
  await post('marsh', 'Qwv');
  // Switched on before the block, so that the check below can show the block ends the follow but
  // leaves this setting alone.
  await client.call('enableLinkNotifications', { targetZun });
  await client.call('limitVisibility', { targetZun, block: true });
  expect((await userNamed('marsh')).viewerContext).toMatchObject({
    invisible: true,
    blocking: true,
    following: false,
    enableNotifications: true,
  });
  expect(await textsFor('qwv')).toEqual([]);
  await client.call('removeVisibilityRestrictions', { targetZun });
  // The same quib turns up again, so a block hides quibs without deleting them.
  expect(await textsFor('qwv')).toEqual(['Qwv']);
});

test('a streak counts quibs in its channel, and shows on the user until it is stopped', async () => {
  await client.call('startChannelStreak', { channelKey: 'walks' });
  // Posted to another channel, so it must not count: two quibs are written, but the streak stays
  // at 1.
  await post('juniper', 'Elsewhere', 'kitchen');
  await post('juniper', 'Out again', 'walks');
  expect((await userNamed('juniper')).streak).toMatchObject({
    streakCount: 1,
    metadata: { latestWindowQuibCount: 1 },
  });
  await client.call('stopActiveChannelStreaks');
  expect((await userNamed('juniper')).streak).toBeUndefined();
});
