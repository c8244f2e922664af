import { compactQueryKey } from '@/api/cache/queryKey';

export const buildActiveChannelStreakKey = ({ zun }: { zun?: number } = {}) =>
  compactQueryKey(['activeChannelStreak', zun]);
