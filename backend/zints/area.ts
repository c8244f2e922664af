import type { Area } from '../core/area';
import { done, type Handlers, type PublicHandlers } from '../core/handler';

const publicHandlers: PublicHandlers = {
  getProductCatalog: () => ({ result: { catalog: [] } }),
};

const handlers: Handlers = {
  getInvitesAvailable: () => ({ allocatedInvitesCount: 3 }),
  getBrimlarkSponsoredInvites: () => ({ result: { invites: [] } }),
  markAllZintTransactionsRead: () => done,
};

export const zintsArea: Area = {
  handlers: [handlers],
  publicHandlers: [publicHandlers],
};
