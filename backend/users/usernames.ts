import type { OwnedUsername } from '@/api/records/AccountDetails';
import { done, type Handlers, HttpError } from '../core/handler';
import { definePersonState, type State } from '../core/state';
import { allPeople, type Person, verificationsOf } from './state';

const coolDown = 28 * 24 * 3_600_000;

/** `spare` has the names that a person owns but isn't using. */
export const namesOf = definePersonState<{ spare: Set<string>; changedAt?: number }>(() => ({
  spare: new Set(),
}));

const ownedNames = (state: State, person: Person) =>
  [...namesOf(state, person).spare, ...(person.username ? [person.username] : [])].sort();

export const findNameOwner = (state: State, name: string) =>
  [...allPeople(state).values()].find(person => ownedNames(state, person).includes(name.toLowerCase()));

const toRecord = (name: string): OwnedUsername => ({
  name,
  type: name.endsWith('.eth') ? 'ens_l1' : 'lodix',
});

const nextPossibleUpdateAt = (state: State, person: Person) => {
  const { changedAt } = namesOf(state, person);
  return changedAt && changedAt + coolDown > Date.now() ? changedAt + coolDown : undefined;
};

export const usernameHandlers: Handlers = {
  getUserUsernames: ({ viewer, state }) => ({
    result: {
      usernames: ownedNames(state, viewer).map(toRecord),
      nextPossibleUpdateAt: nextPossibleUpdateAt(state, viewer),
      usernameUpdateLimitMillis: coolDown,
    },
  }),

  /** There is no name service to ask: a free name belongs to whoever has a verified Ethereum address. */
  addUserUsername: ({ input, viewer, state }) => {
    const name = input.username.name.toLowerCase();
    if (!/^\S+\.eth$/.test(name)) throw new HttpError(400, 'invalid_name', 'This is not an ENS name.');
    if (findNameOwner(state, name)) throw new HttpError(400, 'name_taken', 'This name is already in use.');
    if (!verificationsOf(state, viewer).some(({ protocol }) => protocol === 'ethereum')) {
      throw new HttpError(400, 'ens_not_verified', 'Verify the address that owns this name first.', {
        showConnectAddressLink: true,
      });
    }
    namesOf(state, viewer).spare.add(name);
    return done;
  },

  setUserUsername: ({ input: { username }, viewer, state }) => {
    if (username === viewer.username) return done;
    const names = namesOf(state, viewer);
    if (!names.spare.has(username)) throw new HttpError(403, 'name_not_owned');
    if (nextPossibleUpdateAt(state, viewer)) throw new HttpError(400, 'username_change_limit');
    names.spare.delete(username);
    if (viewer.username) names.spare.add(viewer.username);
    names.changedAt = Date.now();
    viewer.username = username;
    return done;
  },
};
