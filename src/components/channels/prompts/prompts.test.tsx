/*
 * Checks the wording of remaining and window times, and that a streak prompt does not show a
 * cached streak whose window has passed. The last test fills the cache through
 * `useActiveChannelStreak`, swaps the response and only then mounts the prompt through `Opener`.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { Suspense, useState } from 'react';
import { Button } from 'react-native';
import { useActiveChannelStreak } from '@/api/channels/channelStreaks';
import { renderWithApi } from '@/testing/renderWithApi';
import { AboutChannelStreakPromptContent } from './AboutChannelStreakPrompt';
import { timeLeft, windowTime } from './promptTexts';

jest.mock('@/account/signedIn', () => ({ useCurrentUser_UNSAFE: () => ({ zun: 1 }) }));
jest.mock('@/routing/useNavigationMethods', () => ({ usePush: () => jest.fn() }));
jest.mock('expo-localization', () => ({ getCalendars: () => [] }));

const hour = 3_600_000;

// 45 seconds is the first span that no longer reads "now": 0.75 minutes rounds to 1. An hour less
// 20 seconds is 59.67 minutes, which rounds to 60 and so moves on to hours.
test.each([
  [-3 * hour, 'now'],
  [45_000, '1m'],
  [hour - 20_000, '1h'],
  [30 * hour, '30h'],
])('%d ms left reads %s', (span, text) => {
  expect(timeLeft(span)).toBe(text);
});

test("a window's time is shown in the given time zone", () => {
  // New York is five hours behind UTC in January, so 05:07 UTC is 12:07am there.
  expect(windowTime(Date.UTC(2025, 0, 15, 5, 7), 'America/New_York')).toBe('12:07am EST');
});

/**
 * Delays the prompt's mount until the press, so that the ended streak is already cached by then.
 */
const Opener = () => {
  const [isOpen, setIsOpen] = useState(false);
  return isOpen ? (
    <AboutChannelStreakPromptContent />
  ) : (
    <Button title="Open" onPress={() => setIsOpen(true)} />
  );
};

test('a cached streak whose window has ended is fetched again before it shows', async () => {
  const endingIn = (span: number) => ({
    body: {
      result: {
        streak: {
          channel: { key: 'chess' },
          streakCount: 2,
          metadata: {
            startedAtTimestamp: 0,
            expiresAtTimestamp: Date.now() + span,
            latestWindowQuibCount: 0,
          },
        },
      },
    },
  });
  const responses = { 'GET /v2/channel-streaks': endingIn(-3 * hour) };
  await renderWithApi(
    () => useActiveChannelStreak({ zun: 1 }),
    responses,
    children => (
      <Suspense>
        {children}
        <Opener />
      </Suspense>
    ),
  );
  const open = await screen.findByText(/open/i);
  // Replaced before the press: the cached streak ended three hours ago, so the 21 hours can only
  // come from a new request.
  responses['GET /v2/channel-streaks'] = endingIn(21 * hour);
  await userEvent.press(open);
  await screen.findByText('You have 21h left to quib');
});
