/*
 * Gathers the composer's three handler tables, its action sites and its byte limits into one
 * `Area` value.
 */
import type { Area } from '../core/area';
import { composerActionHandlers, composerActionSites } from './actions';
import { draftHandlers } from './drafts';
import { byteLimits, composerHandlers } from './handlers';

export const composerArea: Area = {
  handlers: [composerHandlers, draftHandlers, composerActionHandlers],
  sites: composerActionSites,
  appContext: () => byteLimits,
};
