import type { Area } from '../core/area';
import { userHandlers } from './handlers';
import { moderationHandlers } from './moderation';
import { profileHandlers } from './profile';
import { seedUsers } from './seed';

export const usersArea: Area = {
  seed: seedUsers,
  handlers: [moderationHandlers, userHandlers],
  accountHandlers: [profileHandlers],
  appContext: ({ viewer }) => ({
    canAddLinks: true,
    newUserStatus: viewer.isNewcomer ? { showFollowsBanner: true, targetFollowingCount: 5 } : undefined,
  }),
};
