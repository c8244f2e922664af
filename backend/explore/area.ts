/*
 * Gathers the explore handlers into one area and seeds locations before starter packs. Both seeds
 * work on people already in the state, so those must exist first. The app list is always empty.
 */
import type { Area } from '../core/area';
import type { Handlers } from '../core/handler';
import { placeHandlers, seedPlaces } from './places';
import { searchHandlers } from './search';
import { seedStarterPacks, starterPackHandlers } from './starterPacks';
import { suggestionHandlers } from './suggestions';

const handlers: Handlers = {
  discoverApps: () => ({ result: { apps: [] } }),
};

export const exploreArea: Area = {
  handlers: [handlers, searchHandlers, placeHandlers, starterPackHandlers, suggestionHandlers],
  seed: context => {
    seedPlaces(context);
    seedStarterPacks(context);
  },
};
