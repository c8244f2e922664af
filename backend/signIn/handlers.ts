/*
 * Turns a custody signature into an account and a session token, and moves new accounts through
 * onboarding. No timer drives this: each request for the onboarding state counts as a poll, and
 * that poll may confirm the email and finish a registration that has come due. Both ways of asking
 * for the state share this path.
 */
import { randomBytes, randomUUID } from 'node:crypto';
import { freshOnboardingState, type OnboardingState } from '@/api/records/OnboardingState';
import { type AccountHandlers, done, type PublicHandlers, type Settings } from '../core/handler';
import type { State } from '../core/state';
import { userRecord } from '../users/records';
import { allPeople, newPerson } from '../users/state';
import { bearerOf, checkIsCurrent, custodyAddressOf } from './custody';
import { accountByAddress } from './seededAccounts';
import { type Account, type Address, allAccounts, authTokens } from './state';

/** A sign-up with an address like "elsewhere@…" meets a rare case. The README says which. */
export const isSpecialEmail = (
  email: string | undefined,
  word: 'elsewhere' | 'storageless' | 'uninvited' | 'guided',
) => !!email?.startsWith(word);

/**
 * The spread comes first, so the new id and the payment flag win over the defaults.
 */
const freshAccount = (address: Address): Account => ({
  address,
  stateRequests: 0,
  state: { ...freshOnboardingState, id: randomUUID(), needsRegistrationPayment: false },
});

/** The account of a custody key; creates one for an unknown key. */
export const accountOf = (state: State, address: Address): Account => {
  // Must come before the lookup, or a key that an account has moved away from could be given a
  // fresh, empty account.
  checkIsCurrent(state, address);
  const account = accountByAddress(state, address) ?? freshAccount(address);
  allAccounts(state).set(address, account);
  return account;
};

/**
 * The token maps to the address, not the account object, which lets it be matched to an account in
 * another state after a reset. Earlier tokens of the account keep working.
 */
const issueToken = (state: State, { address }: Account) => {
  const secret = randomBytes(32).toString('hex');
  authTokens(state).set(secret, address);
  return { secret };
};

/** As if another app had registered the account, without our key and perhaps without storage. */
const isRegisteredElsewhere = ({ person, state }: Account) =>
  !person &&
  state.hasConfirmedEmail &&
  (isSpecialEmail(state.email, 'elsewhere') || isSpecialEmail(state.email, 'storageless'));

/**
 * Creates the person in two cases: a registration here has reached its time, or the confirmed
 * email plays an account registered elsewhere. Clearing `registration` and setting `person` keep
 * later polls from doing it again.
 */
const completeDueRegistration = (state: State, account: Account) => {
  // Without a registration the time is infinity, which is never due.
  const isDue = (account.registration?.doneAt ?? Number.POSITIVE_INFINITY) <= Date.now();
  if (!isDue && !isRegisteredElsewhere(account)) return;
  account.registration = undefined;
  // One above the highest in use: after 1042 to 1050 comes 1051. This needs at least one person,
  // as the maximum of nothing is minus infinity.
  const zun = Math.max(...allPeople(state).keys()) + 1;
  const { email } = account.state;
  account.person = newPerson(zun, {
    isNewcomer: true,
    needsFollowInstructions: isSpecialEmail(email, 'guided'),
  });
  allPeople(state).set(zun, account.person);
  // Only a registration made here brings a delegated signer.
  Object.assign(account.state, {
    hasZun: true,
    hasStorage: !isSpecialEmail(email, 'storageless'),
    hasDelegatedSigner: isDue,
  });
  if (!isDue) account.state.needsPhone = false;
};

const pollOnboardingState = (state: State, account: Account, settings: Settings): OnboardingState => {
  account.stateRequests += 1;
  // Stands in for a click in the mail, on the third poll at the earliest. Polls made before
  // onboarding began count too.
  if (settings.confirmEmails && account.state.hasOnboarding && account.stateRequests >= 3) {
    account.state.hasConfirmedEmail = true;
  }
  // Runs after the confirmation and before `person` is read, so one poll can confirm the email,
  // create the person and return the user.
  completeDueRegistration(state, account);
  const { person } = account;
  return { ...account.state, user: person && userRecord(state, person, person) };
};

export const signInHandlers: PublicHandlers = {
  getOnboardingStateAndAuthToken: async ({ input, state, request, settings }) => {
    const account = accountOf(state, await custodyAddressOf(request, input.authRequest));
    return {
      result: { state: pollOnboardingState(state, account, settings), token: issueToken(state, account) },
    };
  },

  // Here the input itself is the signed payload, not wrapped in `authRequest`.
  createAuthToken: async ({ input, state, request }) => {
    const account = accountOf(state, await custodyAddressOf(request, input));
    return { result: { token: issueToken(state, account) } };
  },
};

export const sessionHandlers: AccountHandlers = {
  getOnboardingState: ({ account, state, settings }) => ({
    result: { state: pollOnboardingState(state, account, settings) },
  }),

  // Ends only the session that sent the request.
  deleteAuthToken: ({ state, request }) => {
    authTokens(state).delete(bearerOf(request) ?? '');
    return done;
  },
};
