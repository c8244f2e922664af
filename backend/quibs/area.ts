/*
 * Gathers what the backend needs for quibs into one area object: seeding, three handler groups, a
 * shareable image route, and a test route that hands its JSON body, a list of new posts, to
 * publish.
 */
import { type Area, jsonRoute } from '../core/area';
import { quibHandlers } from './handlers';
import { type NewPost, publish } from './publish';
import { quibActionHandlers, quibActionsContext } from './quibActions';
import { reactionHandlers } from './reactions';
import { seedQuibs } from './seed';
import { serveShareableImage } from './shareableImage';

export const quibsArea: Area = {
  seed: seedQuibs,
  handlers: [quibHandlers, reactionHandlers, quibActionHandlers],
  routes: {
    'GET /v2/quib-image': serveShareableImage,
    'POST /__test/quibs': jsonRoute<NewPost[]>(context => publish(context, context.body)),
  },
  appContext: quibActionsContext,
};
