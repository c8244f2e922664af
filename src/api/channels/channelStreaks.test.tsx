import { renderWithApi } from '@/testing/renderWithApi';
import { buildActiveChannelStreakKey, useStartChannelStreak } from './channelStreaks';

test('starting a streak replaces a cached one, and marks it stale to get its window', async () => {
  const { result, queryClient } = await renderWithApi(useStartChannelStreak, {
    'POST /v2/channel-streaks': {},
  });
  const queryKey = buildActiveChannelStreakKey({ zun: 1 });
  const channel = { key: 'walks' };
  await result.current({ zun: 1, channel });
  expect(queryClient.getQueryData(queryKey)).toBeUndefined();

  queryClient.setQueryData(queryKey, { result: {} });
  await result.current({ zun: 1, channel });
  expect(queryClient.getQueryState(queryKey)).toMatchObject({
    data: { result: { streak: { channel, streakCount: 0 } } },
    isInvalidated: true,
  });
});
