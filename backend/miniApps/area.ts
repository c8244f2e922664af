import type { Area } from '../core/area';
import type { Handlers } from '../core/handler';

const handlers: Handlers = {
  discoverApps: () => ({ result: { apps: [] } }),
  getFavoriteFrames: () => ({ result: { frames: [] } }),
};

export const miniAppsArea: Area = {
  handlers: [handlers],
};
