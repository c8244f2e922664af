import type { Area } from '../core/area';
import type { Handlers } from '../core/handler';

const handlers: Handlers = {
  getRemoteSiwvRequest: () => ({ result: {} }),
};

export const devicesArea: Area = {
  handlers: [handlers],
};
