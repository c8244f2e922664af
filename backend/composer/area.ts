import type { Area } from '../core/area';
import { draftHandlers } from './drafts';
import { byteLimits, composerHandlers } from './handlers';

export const composerArea: Area = {
  handlers: [composerHandlers, draftHandlers],
  appContext: () => byteLimits,
};
