/*
 * Tests favorites, notifications and recent launches through a client that is signed in to a
 * running backend. The steps within a test build on the state that the earlier ones left, so their
 * order matters.
 */
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';

let backend: Awaited<ReturnType<typeof startBackend>>;
let client: Awaited<ReturnType<typeof signedIn>>;

beforeAll(async () => {
  backend = await startBackend();
  // The seeding gives dot no favorites or launches, so the tests can compare whole lists.
  client = await signedIn(backend.url, keyOf('dot'));
});
afterAll(() => backend.close());

const [tidepool, stretch] = ['tidepool.example', 'stretch.example'];

const favorites = async () =>
  (await client.call('getFavoriteFrames', {})).result.frames.map(({ domain, viewerContext }) => [
    domain,
    viewerContext?.notificationsEnabled,
  ]);

test('favourites keep their order, and only they may notify', async () => {
  expect((await client.call('addFavoriteFrame', { domain: 'unknown.example' })).status).toBe(404);
  // Tidepool does support notifications; the refusal is because it isn't a favorite yet.
  expect((await client.call('enableFrameNotifications', { domain: tidepool })).status).toBe(400);

  const { notificationDetails } = (await client.call('addFavoriteFrame', { domain: tidepool })).result;
  await client.call('addFavoriteFrame', { domain: stretch });
  await client.call('updateFavoriteFrame', { domain: stretch, position: 0 });
  // Stretch is a favorite by now, so this refusal comes from its lack of support for
  // notifications.
  expect((await client.call('enableFrameNotifications', { domain: stretch })).status).toBe(400);
  expect(await favorites()).toEqual([
    [stretch, false],
    [tidepool, true],
  ]);

  // Switching notifications off keeps the app among the favorites, as the list below shows.
  await client.call('updateFavoriteFrame', { domain: tidepool, disableNotifications: true });
  await client.call('removeFavoriteFrame', { domain: stretch });
  expect(await favorites()).toEqual([[tidepool, false]]);
  const renewed = await client.call('enableFrameNotifications', { domain: tidepool });
  // Enabling again issues a new token and doesn't bring back the one from before.
  expect(renewed.result.notificationDetails.token).not.toBe(notificationDetails?.token);
});

test('launch events make the recent list', async () => {
  // Steep comes twice, to show that a repeated launch moves to the front without a second entry.
  // The unknown domain is skipped and doesn't spoil the rest of the batch.
  const launches = ['steep.example', 'pantry.example', 'unknown.example', 'steep.example'];
  const events = launches.map(frameDomain => ({ type: 'frame-launch', data: { frameDomain }, ts: 0 }));
  await client.call('recordAnalyticsEvents', { events });
  const { frames } = (await client.call('getRecentlyLaunchedFrames', {})).result;
  expect(frames.map(({ name }) => name)).toEqual(['Steep', 'Pantry']);
});
