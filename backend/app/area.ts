import type { Area, Route } from '../core/area';
import { sendJson } from '../core/exchange';
import { done, type Handlers, type PublicHandlers } from '../core/handler';
import { seenPromptsOf } from './state';

const publicHandlers: PublicHandlers = {
  getClientConfig: () => ({ result: { ios: {}, android: {}, server: { maintenance: false } } }),
  getHealth: () => done,
};

const handlers: Handlers = {
  getUserAppContext: context => ({
    result: { context: Object.assign({}, ...context.registry.areas.map(area => area.appContext?.(context))) },
  }),
  markPromptedFor: ({ input, viewer, state }) => {
    seenPromptsOf(state, viewer).add(input.promptType);
    return done;
  },
};

/** Production builds send product analytics and experiment requests through the backend. */
const acceptAnalytics: Route = context => sendJson(context, 200, { code: 200, has_updates: false });

export const appArea: Area = {
  publicHandlers: [publicHandlers],
  handlers: [handlers],
  routes: { '* /v2/amp/*': acceptAnalytics, '* /v2/ss/*': acceptAnalytics },
};
