/*
 * Plugs the mini apps into the backend: the seeded favorites and launches, the handlers, and one
 * site for each domain in the catalogue.
 */
import type { Area } from '../core/area';
import { seeded } from '../core/seeding';
import { findByUsername } from '../users/state';
import { findMiniApp, miniApps } from './apps';
import { handlers, publicHandlers } from './handlers';
import { manifestHandlers } from './manifests';
import { sitePage } from './sites';
import { addFavoriteApp, launchedAppsOf } from './state';

/**
 * The order matters, since the end of each list also becomes the person's recent launches.
 */
const seededFavorites = {
  juniper: ['tidepool', 'crossings', 'fieldnotes', 'stretch'],
  pilar: ['pantry'],
  brimlark: ['testbench', 'sidebench', 'tidepool', 'crossings', 'fieldnotes', 'pantry', 'moonrise', 'steep'],
};

export const miniAppsArea: Area = {
  seed: ({ state }) => {
    for (const [username, slugs] of Object.entries(seededFavorites)) {
      const person = seeded(findByUsername(state, username), username);
      const apps = slugs.map(slug => seeded(findMiniApp(`${slug}.example`), slug));
      for (const app of apps) addFavoriteApp(state, person, app);
      // Takes the last three at most: crossings, fieldnotes and stretch for juniper, but just
      // pantry for pilar.
      launchedAppsOf(state, person).push(...apps.slice(-3).map(({ domain }) => domain));
    }
  },
  handlers: [handlers, manifestHandlers],
  publicHandlers: [publicHandlers],
  sites: Object.fromEntries(
    miniApps.map(({ domain, page, name, color, cards }) => [domain, sitePage(page, { name, color, cards })]),
  ),
};
