import { type Area, jsonRoute } from '../core/area';
import { quibHandlers } from './handlers';
import { type NewPost, publish } from './publish';
import { installedQuibActions, quibActionHandlers } from './quibActions';
import { reactionHandlers } from './reactions';
import { seedQuibs } from './seed';

export const quibsArea: Area = {
  seed: seedQuibs,
  handlers: [quibHandlers, reactionHandlers, quibActionHandlers],
  routes: { 'POST /__test/quibs': jsonRoute<NewPost[]>(context => publish(context, context.body)) },
  appContext: () => ({ quibActions: installedQuibActions }),
};
