import type { Area } from '../core/area';
import { composerHandlers } from './handlers';

export const composerArea: Area = {
  handlers: [composerHandlers],
  appContext: () => ({ regularQuibByteLimit: 320, longQuibByteLimit: 1_024 }),
};
