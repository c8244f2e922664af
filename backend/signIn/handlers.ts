import { randomBytes, randomUUID } from 'node:crypto';
import { freshOnboardingState, type OnboardingState } from '@/api/records/OnboardingState';
import { type AccountHandlers, done, type OpenHandlers, Refusal, type Settings } from '../core/handler';
import { userRecord } from '../state/records';
import { type Account, type Address, newPerson, type State } from '../state/state';
import { bearerOf, custodyAddressOf } from './custody';
import { accountByAddress } from './seededAccounts';

const freshAccount = (address: Address): Account => ({
  address,
  stateRequests: 0,
  state: { ...freshOnboardingState, id: randomUUID(), needsRegistrationPayment: false },
});

/** The account of a custody key; an unknown key starts one. */
export const accountOf = (state: State, address: Address): Account => {
  if (state.formerAddresses.has(address)) throw new Refusal(401, 'address_potentially_obsolete');
  const account = accountByAddress(state, address) ?? freshAccount(address);
  state.accounts.set(address, account);
  return account;
};

const issueToken = (state: State, { address }: Account) => {
  const secret = randomBytes(32).toString('hex');
  state.tokens.set(secret, address);
  return { secret };
};

const settleRegistration = (state: State, account: Account) => {
  const { registration } = account;
  if (!registration?.doneAt || registration.doneAt > Date.now()) return;
  account.registration = undefined;
  const zun = Math.max(...state.people.keys()) + 1;
  account.person = newPerson(zun, { isNewcomer: true });
  state.people.set(zun, account.person);
  Object.assign(account.state, { hasZun: true, hasStorage: true, hasDelegatedSigner: true });
};

const askForState = (state: State, account: Account, settings: Settings): OnboardingState => {
  account.stateRequests += 1;
  if (settings.confirmEmails && account.state.hasOnboarding && account.stateRequests >= 3) {
    account.state.hasConfirmedEmail = true;
  }
  settleRegistration(state, account);
  const { person } = account;
  return { ...account.state, user: person && userRecord(state, person, person) };
};

export const openSignIn: OpenHandlers = {
  getOnboardingStateAndAuthToken: async ({ input, state, request, settings }) => {
    const account = accountOf(state, await custodyAddressOf(request, input.authRequest));
    return { result: { state: askForState(state, account, settings), token: issueToken(state, account) } };
  },

  createAuthToken: async ({ input, state, request }) => {
    const account = accountOf(state, await custodyAddressOf(request, input));
    return { result: { token: issueToken(state, account) } };
  },
};

export const signIn: AccountHandlers = {
  getOnboardingState: ({ account, state, settings }) => ({
    result: { state: askForState(state, account, settings) },
  }),

  deleteAuthToken: ({ state, request }) => {
    state.tokens.delete(bearerOf(request) ?? '');
    return done;
  },
};
