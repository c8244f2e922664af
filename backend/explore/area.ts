import type { Area } from '../core/area';
import type { Handlers } from '../core/handler';
import { placeHandlers, seedPlaces } from './places';
import { searchHandlers } from './search';

const handlers: Handlers = {
  discoverApps: () => ({ result: { apps: [] } }),
};

export const exploreArea: Area = {
  handlers: [handlers, searchHandlers, placeHandlers],
  seed: seedPlaces,
};
