import type { Area } from '../core/area';
import type { Handlers } from '../core/handler';
import { deviceKeyHandlers } from './deviceKeys';
import { syncChannelHandlers } from './syncChannel';

const handlers: Handlers = {
  getRemoteSiwvRequest: () => ({ result: {} }),
};

export const devicesArea: Area = {
  handlers: [handlers, deviceKeyHandlers],
  publicHandlers: [syncChannelHandlers],
};
