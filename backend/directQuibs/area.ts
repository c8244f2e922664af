import type { Area } from '../core/area';
import type { Handlers } from '../core/handler';

const handlers: Handlers = {
  getDirectQuibInbox: () => ({
    result: { conversations: [], requestsCount: 0, hasUnreadRequests: false, hasArchived: false },
  }),
};

export const directQuibsArea: Area = {
  handlers: [handlers],
};
