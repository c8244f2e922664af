import type { Rule } from '../switchboard';
import { type Area, jsonRoute } from './area';
import { HttpError } from './handler';
import type { StreamMessage } from './stream';

/** The switchboard's endpoints. An area adds switches of its own as routes under /__test/. */
export const switches: Area = {
  routes: {
    'POST /__test/rules': jsonRoute<Rule[]>(({ switchboard, body }) => switchboard.setRules(body)),
    'GET /__test/requests': jsonRoute(({ switchboard }) => switchboard.requests()),
    'POST /__test/reset': jsonRoute(({ reset }) => reset()),
    'POST /__test/push': jsonRoute<StreamMessage>(({ stream, body }) => ({
      streams: stream.broadcast(body),
    })),
    '* /__test/*': () => {
      throw new HttpError(404, 'unknown_switch');
    },
  },
};
