/*
 * Describes the data that the backend holds in memory and offers the few helpers that create, link
 * and find people. People refer to one another by zun, whereas quibs point straight at their
 * author, channel, parent and replies. A change to a person therefore shows at once in all quibs
 * that hold that object.
 */
import type { OnboardingState } from '@/api/records/OnboardingState';
import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import type { UserPreferences } from '@/api/records/UserPreferences';
import type { UserLocation } from '@/api/records/UserRecord';

export type Address = `0x${string}`;

export type Person = {
  zun: number;
  /**
   * Has to be stored in lower case, or `findByUsername` never finds it.
   */
  username?: string;
  displayName: string;
  bio: string;
  pfpUrl?: string;
  location?: UserLocation;
  earlyWalletAdopter?: boolean;
  /** Is asked to follow some people, and then to look at the feed that makes. */
  isNewcomer?: boolean;
  /**
   * A plain number added to the size of `followers` when records are made; no people stand behind
   * it.
   */
  readersElsewhere: number;
  /**
   * Mirrors the other person's `followers`. Change both through `follow` and `unfollow`, or counts
   * and flags contradict each other.
   */
  follows: Set<number>;
  followers: Set<number>;
  blocks: Set<number>;
  mutes: Set<number>;
  /** Hashes, in the order they were kept. */
  bookmarks: Set<string>;
  /** Channel keys, in the person's own order. */
  favorites: string[];
  dismissed: Set<number>;
  /** Up to when each feed was looked at, by its key. */
  feedsSeen: Map<string, number>;
  preferences: UserPreferences;
  /**
   * The hash of a quib, compared with `quib.hash` to mark the pinned one.
   */
  pinnedQuib?: string;
};

export type Channel = {
  key: string;
  name: string;
  description: string;
  imageUrl: string;
  leadZun: number;
  moderatorZun?: number;
  followersElsewhere: number;
  membersOnly: boolean;
  headerAction?: { title: string; target: string };
  followers: Set<number>;
  members: Set<number>;
  notifies: Set<number>;
};

/**
 * Parents and replies can refer to each other, so a quib can't be turned into JSON as it is;
 * `quibRecord` makes a finite copy.
 */
export type Quib = {
  hash: string;
  threadHash: string;
  parent?: Quib;
  author: Person;
  text: string;
  timestamp: number;
  channel?: Channel;
  embeds?: Partial<QuibEmbeds>;
  quotes: Quib[];
  quotedBy: Quib[];
  replies: Quib[];
  likedBy: Set<number>;
  requibbedBy: Set<number>;
  bookmarkCount: number;
  viewCount: number;
  hidden?: boolean;
  replyDisabled?: boolean;
  disallowed?: boolean;
  pinned?: boolean;
  deleted?: boolean;
};

/** What the backend knows of one custody key. */
export type Account = {
  address: Address;
  state: Omit<OnboardingState, 'user'> & { id: string };
  person?: Person;
  emailToken?: string;
  stateRequests: number;
  phoneCheck?: { phone: string; code: string };
  registration?: { deadline: number; signerHash: Address; registerHash: Address; doneAt?: number };
};

export type Recovery = {
  id: string;
  email: string;
  address: Address;
  reviewedAt: number;
  completedAt?: number;
};

export type Upload = { type: string; bytes: Uint8Array };

export type State = {
  people: Map<number, Person>;
  channels: Map<string, Channel>;
  quibs: Map<string, Quib>;
  accounts: Map<Address, Account>;
  /** Custody keys whose account has moved on to another one. */
  formerAddresses: Set<Address>;
  /** The custody key behind each auth token. */
  tokens: Map<string, Address>;
  recoveryLinks: Map<string, { email: string; expiresAt: number }>;
  recoveries: Map<string, Recovery>;
  /**
   * A key may be present with the value `undefined`, so `has` and `get` answer different questions
   * here.
   */
  uploads: Map<string, Upload | undefined>;
};

/**
 * Each call makes its own sets and maps, so no two people share the defaults. `details` comes last
 * and replaces them: `newPerson(5)` is shown as `!5` unless a `displayName` is given.
 */
export const newPerson = (zun: number, details: Partial<Person> = {}): Person => ({
  zun,
  displayName: `!${zun}`,
  bio: '',
  readersElsewhere: 0,
  follows: new Set(),
  followers: new Set(),
  blocks: new Set(),
  mutes: new Set(),
  bookmarks: new Set(),
  favorites: [],
  dismissed: new Set(),
  feedsSeen: new Map(),
  preferences: {},
  ...details,
});

/**
 * Writes both sides of the relation. Following oneself does nothing, and following twice changes
 * nothing, as both sides are sets.
 */
export const follow = (follower: Person, followee: Person) => {
  if (follower === followee) return;
  follower.follows.add(followee.zun);
  followee.followers.add(follower.zun);
};

export const unfollow = (follower: Person, followee: Person) => {
  follower.follows.delete(followee.zun);
  followee.followers.delete(follower.zun);
};

/**
 * Looks through all people, so the cost grows with their number. People without a username never
 * match.
 */
export const findByUsername = ({ people }: State, username: string) => {
  const wanted = username.toLowerCase();
  return [...people.values()].find(person => person.username === wanted);
};
