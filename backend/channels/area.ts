import type { Area } from '../core/area';
import { channelHandlers } from './handlers';
import { seedChannels } from './seed';
import { allChannels } from './state';
import { streakHandlers } from './streaks';

export const channelsArea: Area = {
  seed: seedChannels,
  handlers: [channelHandlers, streakHandlers],
  appContext: ({ state, viewer }) => ({
    modOfChannelKeys: [...allChannels(state).values()]
      .filter(({ moderatorZun }) => moderatorZun === viewer.zun)
      .map(({ key }) => key),
  }),
};
