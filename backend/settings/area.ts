/*
 * Answers the settings requests and hands the app its login protection. Most handlers act on the
 * signed-in viewer, but advanced protection is public and finds its person through the key that
 * signed the request. The flag it sets lives in per-person state, from which `appContext` reads
 * it.
 */
import type { Area } from '../core/area';
import type { PublicHandlers } from '../core/handler';
import { done, found, type Handlers } from '../core/handler';
import { definePersonState } from '../core/state';
import { custodyAddressOf } from '../signIn/custody';
import { accountByAddress } from '../signIn/seededAccounts';
import { peopleOf, unfollow } from '../users/state';
import { mutedWordHandlers } from './mutedWords';
import { preferencesOf } from './state';

const handlers: Handlers = {
  getUserPreferences: ({ viewer, state }) => ({ result: { preferences: preferencesOf(state, viewer) } }),
  setUserPreferences: ({ input, viewer, state }) => {
    // Merges at the top level: switches that the input leaves out keep their value.
    Object.assign(preferencesOf(state, viewer), input.preferences);
    return done;
  },
  resetToNewUserExperience: ({ viewer, state }) => {
    for (const followee of peopleOf(state, viewer.follows)) unfollow(viewer, followee);
    viewer.isNewcomer = true;
    return done;
  },
  // Nothing is sent; the log line stands in for the push.
  sendPushNotification: ({ viewer, settings }) => {
    settings.log(`Push to @${viewer.username}: this is a test`);
    return done;
  },
  // Only logs the mail, and the account stays as it is.
  requestAccountDelete: ({ account, settings }) => {
    settings.log(`To ${account.state.email}: confirm that you want to delete your account`);
    return done;
  },
};

const protectionOf = definePersonState(() => ({ emailLoginDisabled: false }));

const custodyHandlers: PublicHandlers = {
  // The address comes from the signature, not from the input. A key whose account has no person
  // yet is turned down by `found`.
  setupAdvancedProtection: async ({ input, request, state }) => {
    const account = accountByAddress(state, await custodyAddressOf(request, input.authRequest));
    protectionOf(state, found(account?.person, 'user')).emailLoginDisabled = input.enabled;
    return done;
  },
};

export const settingsArea: Area = {
  handlers: [handlers, mutedWordHandlers],
  publicHandlers: [custodyHandlers],
  appContext: ({ state, viewer }) => protectionOf(state, viewer),
};
