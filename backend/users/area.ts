/*
 * Assembles the user features into the one object that plugs them into the backend: seeding,
 * handlers, routes and a share of the app context. The handlers are split into groups, so a new
 * one has to go into the list that fits who may call it. The app context is worked out from the
 * viewer and the state on each call and stores nothing itself.
 */
import { seenPromptsOf } from '../app/state';
import type { Area } from '../core/area';
import { connectedAccountHandlers } from './connectedAccounts';
import { consentRoutes } from './consentPage';
import { canAddLinks, followHandlers, setFollowLimit } from './follows';
import { userHandlers } from './handlers';
import { accountLookupHandlers, lookupHandlers } from './lookups';
import { moderationHandlers } from './moderation';
import { profileHandlers } from './profile';
import { profileQuibHandlers } from './profileQuibs';
import { recoveryAddressHandlers } from './recoveryAddress';
import { seedUsers } from './seed';
import { seedAccountDetails } from './seedAccountDetails';
import { seedUnusualPeople } from './seedUnusualPeople';
import { usernameHandlers } from './usernames';
import { signedVerificationHandlers, verificationHandlers, verificationPage } from './verifications';

/**
 * The app receives the same number that is compared below, so both agree on when the target is
 * met.
 */
const targetFollowingCount = 5;

export const usersArea: Area = {
  seed: context => {
    seedUsers(context);
    seedUnusualPeople(context);
    seedAccountDetails(context.state);
  },
  handlers: [
    connectedAccountHandlers,
    followHandlers,
    lookupHandlers,
    profileQuibHandlers,
    moderationHandlers,
    recoveryAddressHandlers,
    userHandlers,
    usernameHandlers,
    verificationHandlers,
  ],
  accountHandlers: [accountLookupHandlers, profileHandlers],
  publicHandlers: [signedVerificationHandlers],
  routes: {
    ...consentRoutes,
    'GET /verify/*': verificationPage,
    'POST /__test/follow-limit': setFollowLimit,
  },
  // A newcomer who needs instructions sees them with 0 to 4 follows and no longer from the fifth
  // on. The banner does not depend on the count and stays as long as `isNewcomer` holds.
  appContext: ({ viewer, state }) => ({
    canAddLinks: canAddLinks(state, viewer),
    shouldPromptForUserFollowsSyncContacts: !seenPromptsOf(state, viewer).has('user-follows-sync-contacts'),
    newUserStatus: viewer.isNewcomer
      ? {
          showFollowInstructions:
            viewer.needsFollowInstructions && viewer.follows.size < targetFollowingCount,
          showFollowsBanner: true,
          targetFollowingCount,
        }
      : undefined,
  }),
};
