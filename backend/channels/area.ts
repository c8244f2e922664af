import type { Area } from '../core/area';
import { curationHandlers } from './curation';
import { channelHandlers } from './handlers';
import { membershipHandlers } from './membership';
import { ownershipHandlers } from './ownership';
import { roleIn } from './roles';
import { seedChannels } from './seed';
import { allChannels } from './state';
import { seedStreaks, streakHandlers } from './streaks';
import { userListHandlers } from './userLists';

export const channelsArea: Area = {
  seed: seedChannels,
  handlers: [channelHandlers, userListHandlers, membershipHandlers, ownershipHandlers, curationHandlers],
  appContext: ({ state, viewer }) => {
    const keysWith = (role: string) =>
      [...allChannels(state).values()]
        .filter(channel => roleIn(channel, viewer.zun) === role)
        .map(({ key }) => key);
    return { adminForChannelKeys: keysWith('owner'), modOfChannelKeys: keysWith('moderator') };
  },
};

/** An area of its own, because streaks are seeded from the quibs, which need the channels first. */
export const streaksArea: Area = { seed: seedStreaks, handlers: [streakHandlers] };
