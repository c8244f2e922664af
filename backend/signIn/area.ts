/*
 * Joins the sign-in handlers into an area, seeds the first account and carries tokens into the new
 * state on a reset.
 */
import type { Area } from '../core/area';
import { sessionHandlers, signInHandlers } from './handlers';
import { recoveryHandlers } from './recovery';
import { accountByAddress, seedFirstAccount } from './seededAccounts';
import { authTokens } from './state';

export const signInArea: Area = {
  seed: ({ state }) => void seedFirstAccount(state),
  // Seeded accounts stay signed in across a reset.
  carryOver: (previous, next) => {
    // Tokens whose address has no account in the new state are dropped.
    for (const [token, address] of authTokens(previous)) {
      if (accountByAddress(next, address)) authTokens(next).set(token, address);
    }
  },
  publicHandlers: [signInHandlers, recoveryHandlers],
  accountHandlers: [sessionHandlers],
};
