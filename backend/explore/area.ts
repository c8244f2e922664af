import type { Area } from '../core/area';
import type { Handlers } from '../core/handler';

const handlers: Handlers = {
  discoverApps: () => ({ result: { apps: [] } }),
};

export const exploreArea: Area = {
  handlers: [handlers],
};
