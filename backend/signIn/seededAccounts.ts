/*
 * Creates the seeded people's accounts on demand and finds accounts by address or e-mail. Both
 * lookups first work out which seeded person is meant, make sure that person's account exists, and
 * then read the shared account map. Accounts that were added elsewhere are therefore found too.
 */
import type { State } from '../core/state';
import { seededUsername, seedPeople, usernameWithoutWallet } from '../users/people';
import { findByUsername, type Person } from '../users/state';
import { keyOf, ownerOf } from './seededKeys';
import { type Account, type Address, allAccounts } from './state';

/** The address of `seededPhrase`, written out so that starting the backend derives no key. */
const firstAddress: Address = '0xf39fd6e51aad88f6f4ce6ab8827279cfffb92266';

const usernames = seedPeople.map(({ username }) => username);

const emailOf = (username?: string) => `${username}@mail.example`;

/**
 * The id ends in the zun padded to twelve digits, so zun 7 gives `000000000007` and the id is the
 * same on each start.
 */
const seededAccount = (person: Person, address: Address): Account => ({
  address,
  person,
  stateRequests: 0,
  state: {
    id: `7f5b1a52-3c8e-4c0d-9a61-${String(person.zun).padStart(12, '0')}`,
    email: emailOf(person.username),
    hasOnboarding: true,
    canRegisterUsername: true,
    needsRegistrationPayment: false,
    hasZun: true,
    hasLodix: true,
    hasPhone: true,
    needsPhone: false,
    hasConfirmedEmail: true,
    hasDelegatedSigner: true,
    hasStorage: true,
    hasCompletedRegistration: true,
    hasSetupProfile: true,
    handledConnectAddress: true,
    handledPushNotificationsNudge: true,
    handledContactsNudge: true,
    handledInterestsNudge: true,
    hasValidPaidInvite: false,
    hasBrimlarkWalletAddress: person.username !== usernameWithoutWallet,
    sponsoredRegisterEligible: false,
    geoRestricted: false,
  },
});

/** A seeded person's account. Created on first use, because it needs their key. */
const seededAccountOf = (state: State, username: string) => {
  const person = findByUsername(state, username);
  if (!person) return undefined;
  // Matched by person, not by address: after a recovery the account sits under another address,
  // and a search by the seeded one would create a second account.
  const existing = [...allAccounts(state).values()].find(account => account.person === person);
  if (existing) return existing;
  const address = username === seededUsername ? firstAddress : keyOf(username).address.toLowerCase();
  const account = seededAccount(person, address as Address);
  allAccounts(state).set(account.address, account);
  return account;
};

export const seedFirstAccount = (state: State) => seededAccountOf(state, seededUsername);

/** Use this instead of `allAccounts` for an address that may not have signed in yet. */
export const accountByAddress = (state: State, address: Address) => {
  // The map is asked first because `ownerOf` may have to derive many keys. For a recovered
  // person's old address it still names the owner, but the final `get` finds nothing there.
  const owner = !allAccounts(state).has(address) && ownerOf(address, usernames);
  if (owner) seededAccountOf(state, owner);
  return allAccounts(state).get(address);
};

export const accountByEmail = (state: State, email: string) => {
  const owner = usernames.find(username => emailOf(username) === email);
  if (owner) seededAccountOf(state, owner);
  // Searches by the e-mail that the account has now; `owner` only made sure that a seeded account
  // exists.
  return [...allAccounts(state).values()].find(account => account.state.email === email);
};
