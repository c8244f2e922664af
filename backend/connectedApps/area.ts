/*
 * Assembles the connected apps area: seed, handlers, relay routes and a `/__test` route that sets
 * `failsNext` on the key registry. `showConnectedApps` turns true with the first signer, and
 * removed signers count, since they stay in the list.
 */
import { type Area, jsonRoute } from '../core/area';
import { keyRequestHandlers } from './keyRequests';
import { relayHandlers, relayRoutes } from './relay';
import { remoteSignInHandlers } from './remoteSignIns';
import { seedConnectedApps } from './seed';
import { signerHandlers } from './signers';
import { keyRegistry, signersOf } from './state';

export const connectedAppsArea: Area = {
  seed: seedConnectedApps,
  handlers: [keyRequestHandlers, signerHandlers, remoteSignInHandlers, relayHandlers],
  appContext: ({ state, viewer }) => ({ showConnectedApps: signersOf(state, viewer).length > 0 }),
  routes: {
    ...relayRoutes,
    'POST /__test/fail-next-key-transaction': jsonRoute(({ state }) => {
      keyRegistry(state).failsNext = true;
    }),
  },
};
