import { editQueryData } from '@/api/cache/editQueryData';
import { type FamilyTools, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { ResponseOf } from '@/api/operations/operations';
import type { ChannelRecord } from '@/api/records/ChannelRecord';

type OfUser = { zun: number };
type StreakBody = ResponseOf<'getActiveChannelStreak'>;

const twelveHours = 43_200_000;

const activeChannelStreakDefaultQueryOptions = { staleTime: twelveHours, gcTime: twelveHours };

export const {
  buildKey: buildActiveChannelStreakKey,
  use: useActiveChannelStreak,
  usePrefetch: usePrefetchActiveChannelStreak,
} = recordFamily({
  key: ({ zun }: Partial<OfUser>) => compactQueryKey(['activeChannelStreak', zun]),
  fetch: async ({ apiClient }: FamilyTools, { zun }: OfUser) =>
    requireResult('getActiveChannelStreak', await apiClient.getActiveChannelStreak({ zun })),
  options: activeChannelStreakDefaultQueryOptions,
});

const replaceCachedStreak = ({ queryClient }: FamilyTools, zun: number, result: StreakBody['result']) =>
  editQueryData<StreakBody>(queryClient, buildActiveChannelStreakKey({ zun }), () => ({ result }));

export const useStartChannelStreak = defineWrite({
  call: async ({ apiClient }, { channel }: OfUser & { channel: ChannelRecord }) =>
    (await apiClient.startChannelStreak({ channelKey: channel.key })).data,
  onSuccess: (tools, { zun, channel }) =>
    replaceCachedStreak(tools, zun, { streak: { channel, streakCount: 0 } }),
  // Only the server knows the streak's window.
  invalidates: ({ zun }) => [buildActiveChannelStreakKey({ zun })],
});

export const useStopActiveChannelStreak = defineWrite({
  call: async ({ apiClient }, _: OfUser) => (await apiClient.stopActiveChannelStreaks()).data,
  onSuccess: (tools, { zun }) => replaceCachedStreak(tools, zun, {}),
});
