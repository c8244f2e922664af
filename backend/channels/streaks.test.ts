/*
 * Checks the streak arithmetic on its own with times given in days, then checks through a running
 * backend that the seed data yields real streaks.
 */
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';
import { measureStreak } from './streaks';

const day = 86_400_000;

// Columns are the title, the days of the quibs, the current day and the expected count. In the
// last row the quibs fall in windows 0 and 2; without today's that is 1 filled window where 2 are
// needed, so the streak is over.
test.each([
  ['ignores quibs from before its start', [-0.5], 0.5, 0],
  ['counts a day once', [0.1, 0.2, 1.1], 1.5, 2],
  ['lasts until the end of a day without a quib', [0.1], 1.9, 1],
  ['ends after a missed day', [0.1, 2.1], 2.5, undefined],
])('a streak %s', (_, postedOn, now, streakCount) => {
  const postedAt = postedOn.map(days => days * day);
  expect(measureStreak(0, postedAt, now * day)?.streakCount).toBe(streakCount);
});

test('some of the seeded people are on a streak', async () => {
  const backend = await startBackend();
  try {
    const client = await signedIn(backend.url);
    const { zun } = (await client.call('getUserByUsername', { username: 'juniper' })).result.user;
    const { result } = await client.call('getFollowing', { zun, limit: 50 });
    const streaks = await Promise.all(
      result.users.map(({ zun }) => client.call('getActiveChannelStreak', { zun })),
    );
    // People without a streak count as 0.
    expect(streaks.some(({ result: { streak } }) => (streak?.streakCount ?? 0) > 1)).toBe(true);
  } finally {
    await backend.close();
  }
});
