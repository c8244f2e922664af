/*
 * Stores starter packs, which are named lists of people that a viewer can read, create, change,
 * delete or follow as a whole. Packs hold zuns rather than people, and these are looked up again
 * when the members are needed. What a user sends goes through checked before it is stored, and
 * changing or deleting goes through ownPackOf, which admits only the creator.
 */
import { randomUUID } from 'node:crypto';
import type { StarterPackRecord } from '@/api/records/StarterPackRecord';
import type { Context } from '../core/backend';
import { done, found, type Handlers, HttpError, pageOf } from '../core/handler';
import { defineState, type State } from '../core/state';
import { canAddLinks } from '../users/follows';
import { briefUserRecord, pageOfUsers } from '../users/records';
import { seededPerson } from '../users/seed';
import { follow, type Person, peopleOf, personOf } from '../users/state';

type Content = { name: string; description: string; labels: string[]; zuns: number[] };
type Pack = Content & { id: string; creator: Person };

const maxMembersPerPage = 50;

/** Oldest first. */
const allPacks = defineState(() => new Map<string, Pack>());

const packOf = (state: State, id: string) => found(allPacks(state).get(id), 'starter pack');

const ownPackOf = (state: State, id: string, viewer: Person) => {
  const pack = packOf(state, id);
  // Compares the person objects themselves, so the viewer must be the same object that was stored
  // when the pack was created.
  if (pack.creator !== viewer) throw new HttpError(403, 'not_the_creator');
  return pack;
};

const packRecord = ({ id, name, description, labels, creator }: Pack): StarterPackRecord => ({
  id,
  name,
  description,
  labels,
  creator: briefUserRecord(creator),
});

const checked = (state: State, { name, description, labels, zuns }: Content): Content => {
  // Duplicates go before the limit of 100 is tested, so 5, 5 and 9 count as two members. The order
  // of first appearance is kept.
  const members = [...new Set(zuns)].map(zun => personOf(state, zun).zun);
  // The name needs something other than spaces, but its length is measured, and the name stored,
  // with any outer spaces included.
  const isValid = name.trim() && name.length <= 50 && description.length <= 250 && members.length <= 100;
  if (!isValid) throw new HttpError(400, 'invalid_starter_pack');
  return { name, description, labels, zuns: members };
};

export const starterPackHandlers: Handlers = {
  getStarterPack: ({ input, state }) => ({ result: { starterPack: packRecord(packOf(state, input.id)) } }),
  getStarterPacks: ({ input, state }) => {
    const theirs = [...allPacks(state).values()].filter(({ creator }) => creator.zun === input.zun);
    // The map keeps packs in the order they were added, so reversing puts the newest first. The
    // filter made a new array, so the stored order isn't disturbed.
    const { page, next } = pageOf(theirs.reverse(), input);
    return { result: { starterPacks: page.map(packRecord) }, next };
  },
  // A request for 80 users gets at most 50, and so does one that names no limit.
  getStarterPackUsers: ({ input: { id, cursor, limit = maxMembersPerPage }, viewer, state }) =>
    pageOfUsers(state, packOf(state, id).zuns, viewer, { cursor, limit: Math.min(limit, maxMembersPerPage) }),

  createStarterPack: ({ input, viewer, state }) => {
    const pack = { ...checked(state, input), id: randomUUID().slice(0, 8), creator: viewer };
    allPacks(state).set(pack.id, pack);
    return { result: { starterPack: packRecord(pack) } };
  },
  updateStarterPack: ({ input, viewer, state }) => {
    // Both the owner check and the content check run before anything is assigned, so a refused
    // update leaves the pack as it was. The checked content has no id or creator, so neither can
    // be changed this way.
    Object.assign(ownPackOf(state, input.id, viewer), checked(state, input));
    return done;
  },
  deleteStarterPack: ({ input, viewer, state }) => {
    allPacks(state).delete(ownPackOf(state, input.id, viewer).id);
    return done;
  },
  followAllStarterPackUsers: ({ input, viewer, state }) => {
    const members = peopleOf(state, packOf(state, input.id).zuns);
    // Members are looked up and the limit is tested before the first follow, so a refusal here
    // doesn't leave the pack half followed.
    if (!canAddLinks(state, viewer)) throw new HttpError(400, 'follow_limit_reached');
    for (const member of members) follow(viewer, member);
    return done;
  },
};

/**
 * These entries skip checked, so they have to keep to its limits by themselves. Each needs at
 * least one member to be its creator.
 */
const seeds = [
  {
    id: 'people-who-walk',
    name: 'People who walk',
    description: 'Worth lacing up for. Expect mud, maps and strong opinions about socks.',
    labels: ['Travel'],
    members: ['amaru', 'esko', 'sunniva', 'wend', 'ilse', 'hal', 'moss'],
  },
  {
    id: 'kitchen-table',
    name: 'The kitchen table',
    description: 'Bakers, growers and people who will tell you what to do with too many tomatoes.',
    labels: ['Food'],
    members: ['juniper', 'pilar', 'okon', 'inez', 'basil', 'rasha', 'lucho'],
  },
];

/** A pack's first member is its creator. */
export const seedStarterPacks = ({ state }: Context) => {
  for (const { members, ...pack } of seeds) {
    const people = members.map(username => seededPerson(state, username));
    allPacks(state).set(pack.id, { ...pack, creator: people[0]!, zuns: people.map(({ zun }) => zun) });
  }
};
