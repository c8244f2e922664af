import type { Area } from '../core/area';
import type { Handlers } from '../core/handler';

const handlers: Handlers = {
  getFavoriteFrames: () => ({ result: { frames: [] } }),
};

export const miniAppsArea: Area = {
  handlers: [handlers],
};
