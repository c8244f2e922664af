import type { Area } from '../core/area';
import type { Handlers } from '../core/handler';
import { ledgerHandlers } from './handlers';
import { ledgerOf } from './ledger';
import { seedBalances } from './seed';

const inviteHandlers: Handlers = {
  getInvitesAvailable: () => ({ allocatedInvitesCount: 3 }),
  getBrimlarkSponsoredInvites: () => ({ result: { invites: [] } }),
};

export const zintsArea: Area = {
  seed: seedBalances,
  handlers: [ledgerHandlers, inviteHandlers],
  unseen: ({ state, viewer }) => ({ zintTransactionCount: ledgerOf(state, viewer).unreadCount }),
};
