import type { VerificationRecord } from '@/api/records/AccountDetails';
import type { ConnectedAccount, UserLocation } from '@/api/records/UserRecord';
import { found } from '../core/handler';
import { definePersonState, defineState, type State } from '../core/state';

export type Person = {
  zun: number;
  username?: string;
  displayName: string;
  bio: string;
  pfpUrl?: string;
  location?: UserLocation;
  earlyWalletAdopter?: boolean;
  /** The app hides their quibs. */
  isNerfed?: boolean;
  /** Sees the banner that asks new users to follow people. */
  isNewcomer?: boolean;
  needsFollowInstructions?: boolean;
  /** Added to the follower count, so that the network looks larger than its seeds. */
  extraFollowers: number;
  follows: Set<number>;
  followers: Set<number>;
  blocks: Set<number>;
  mutes: Set<number>;
  /** The people whose new quibs this person is notified of. */
  notifiedOf: Set<number>;
};

/** By zun. */
export const allPeople = defineState(() => new Map<number, Person>());

export const newPerson = (zun: number, details: Partial<Person> = {}): Person => ({
  zun,
  displayName: `!${zun}`,
  bio: '',
  extraFollowers: 0,
  follows: new Set(),
  followers: new Set(),
  blocks: new Set(),
  mutes: new Set(),
  notifiedOf: new Set(),
  ...details,
});

export const follow = (follower: Person, followee: Person) => {
  if (follower === followee) return;
  follower.follows.add(followee.zun);
  followee.followers.add(follower.zun);
};

export const unfollow = (follower: Person, followee: Person) => {
  follower.follows.delete(followee.zun);
  followee.followers.delete(follower.zun);
};

/** Whether the viewer has muted or blocked the person. */
export const isInvisibleTo = (viewer: Person, { zun }: Person) =>
  viewer.mutes.has(zun) || viewer.blocks.has(zun);

/** The zuns that match a person's uploaded address book. */
export const matchedContactsOf = definePersonState(() => new Set<number>());

/** Newest first. */
export const verificationsOf = definePersonState<VerificationRecord[]>(() => []);

/** By platform. */
export const connectedAccountsOf = definePersonState(() => new Map<string, ConnectedAccount>());

export const findByUsername = (state: State, username: string) => {
  const wanted = username.toLowerCase();
  return [...allPeople(state).values()].find(person => person.username === wanted);
};

export const personOf = (state: State, zun: number) => found(allPeople(state).get(zun), 'user');

export const peopleOf = (state: State, zuns: Iterable<number>) =>
  [...zuns].flatMap(zun => allPeople(state).get(zun) ?? []);
