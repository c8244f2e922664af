/*
 * Plugs zints into the backend: it seeds the ledgers, gathers the handlers, serves the invite page
 * and reports the viewer's unread count from the same ledger that the handlers change.
 */
import type { Area } from '../core/area';
import { giftHandlers } from './gifts';
import { ledgerHandlers } from './handlers';
import { claimInvitePage, inviteHandlers } from './invites';
import { ledgerOf } from './ledger';
import { mintHandlers } from './mints';
import { seedLedgers } from './seed';

export const zintsArea: Area = {
  seed: seedLedgers,
  handlers: [ledgerHandlers, giftHandlers, inviteHandlers, mintHandlers],
  routes: { 'GET /_invite': claimInvitePage },
  unseen: ({ state, viewer }) => ({ zintTransactionCount: ledgerOf(state, viewer).unreadCount }),
};
