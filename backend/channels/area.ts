import type { Area } from '../core/area';
import { channelHandlers } from './handlers';
import { seedChannels } from './seed';
import { allChannels } from './state';

export const channelsArea: Area = {
  seed: seedChannels,
  handlers: [channelHandlers],
  appContext: ({ state, viewer }) => ({
    modOfChannelKeys: [...allChannels(state).values()]
      .filter(({ moderatorZun }) => moderatorZun === viewer.zun)
      .map(({ key }) => key),
  }),
};
