import type { Area } from '../core/area';
import { defineState } from '../core/state';
import { giftHandlers } from './gifts';
import { ledgerHandlers } from './handlers';
import { claimInvitePage, inviteHandlers } from './invites';
import { ledgerOf } from './ledger';
import { mintHandlers } from './mints';
import { seedLedgers } from './seed';

/** Her quibs are boosted for two hours. */
const boostedUsername = 'zella';
const boostOf = defineState(() => ({ endsAt: Date.now() + 7_200_000 }));

export const zintsArea: Area = {
  seed: seedLedgers,
  handlers: [ledgerHandlers, giftHandlers, inviteHandlers, mintHandlers],
  routes: { 'GET /_invite': claimInvitePage },
  appContext: ({ state, viewer }) =>
    viewer.username === boostedUsername ? { userBoost: { endsAt: boostOf(state).endsAt } } : {},
  unseen: ({ state, viewer }) => ({ zintTransactionCount: ledgerOf(state, viewer).unreadCount }),
};
