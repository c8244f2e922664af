import { invalidate } from '@/api/cache/invalidate';
import { defineWrite } from '@/api/cache/write';
import type { InputOf } from '@/api/operations/operations';
import { buildUserByUsernameKey, buildUserByZunKey, buildUserKey } from './users';

/** The backend takes a moment to apply a rating. */
const refreshDelay = 500;

export const useSetUserQuality = defineWrite({
  call: async (
    { apiClient },
    { username: _, ...rating }: InputOf<'setUserQuality'> & { username?: string },
  ) => (await apiClient.setUserQuality(rating)).data,
  onSuccess: ({ queryClient }, { zun, username }) => {
    const keys = [buildUserByZunKey({ zun }), buildUserKey({ zun })];
    if (username) keys.push(buildUserByUsernameKey({ username }));
    setTimeout(() => {
      for (const key of keys) void invalidate(queryClient, key);
    }, refreshDelay);
  },
});
