/*
 * Builds the starting state from the seed lists: people, then channels, then conversations, then
 * the default viewer's own follows and bookmarks, and last the first account. The order matters,
 * because later steps look up people, channels and quibs that earlier ones stored. Follows,
 * memberships and likes are drawn from hashes of names and texts instead of random numbers, so
 * they come out alike at every start, while the times count back from `now`.
 */
import { createHash } from 'node:crypto';
import { seedChannels } from '../channels/channels';
import { mediaUrl, pictureEmbed } from '../pictures/seeds';
import type { Conversation, SeedReply } from '../quibs/conversation';
import { chatter } from '../quibs/conversations/chatter';
import { forms } from '../quibs/conversations/forms';
import { home } from '../quibs/conversations/home';
import { links } from '../quibs/conversations/links';
import { long } from '../quibs/conversations/long';
import { making } from '../quibs/conversations/making';
import { minds } from '../quibs/conversations/minds';
import { outdoors } from '../quibs/conversations/outdoors';
import { ownPages } from '../quibs/conversations/ownPages';
import { addQuib } from '../quibs/state';
import { seedFirstAccount } from '../signIn/seededAccounts';
import {
  findByUsername,
  follow,
  newPerson,
  type Person,
  type Quib,
  type State,
  unfollow,
} from '../state/state';
import { seededUsername, seedPeople } from '../users/people';

const conversations = [
  ...chatter,
  ...forms,
  ...home,
  ...links,
  ...long,
  ...making,
  ...minds,
  ...outdoors,
  ...ownPages,
];

const week = 7 * 24 * 3_600_000;
const firstZun = 1042;

/**
 * Serves both as the source of quib hashes and as the dice behind `chance`.
 */
const digest = (text: string) => createHash('sha1').update(text).digest('hex');

/** A number from 0 to 1 that is the same for the same text at every start. */
const chance = (text: string) => Number.parseInt(digest(text).slice(0, 8), 16) / 0xffffffff;

/**
 * Stops the start with the missing name, where an undefined person or quote would otherwise
 * surface much later.
 */
const known = <Thing>(thing: Thing | undefined, name: string) => {
  if (!thing) throw new Error(`The seeds speak of ${name} before it is there`);
  return thing;
};

/**
 * Sorts by a hash of the text and the username, so each text shuffles the people differently but
 * repeatably.
 */
const inLastingOrder = (people: Person[], text: string) =>
  people
    .map(person => ({ person, order: chance(`${text} ${person.username}`) }))
    .sort((a, b) => a.order - b.order)
    .map(({ person }) => person);

/**
 * What the steps share. `byName` holds the latest quib told under a name, and `person` throws for
 * an unknown username.
 */
type Seeding = {
  state: State;
  byName: Map<string, Quib>;
  person: (username: string) => Person;
  now: number;
};

/**
 * The author never likes their own quib. With 20 likes the quib gets 2 bookmarks and at least 20 *
 * 37 + 12 = 752 views; these counts follow `likes` even if there are fewer people to like it.
 */
const react = (quib: Quib, people: Person[], likes: number) => {
  const fans = inLastingOrder(people, quib.hash).filter(({ zun }) => zun !== quib.author.zun);
  for (const { zun } of fans.slice(0, likes)) quib.likedBy.add(zun);
  quib.bookmarkCount = Math.floor(likes / 7);
  quib.viewCount = likes * 37 + Math.floor(chance(quib.hash) * 90) + 12;
};

/**
 * `weeksAgo` is part of the root's hash, and replies hash their parent's hash, so a conversation
 * told in several weeks gets new hashes each time instead of overwriting its earlier quibs.
 */
const addConversation = (seeding: Seeding, told: Conversation, weeksAgo: number) => {
  const { state, byName, person, now } = seeding;
  const people = [...state.people.values()];

  // Stores one quib, root or reply. A name is registered only after its quib is added, so quotes
  // can only point back to quibs told earlier.
  const add = (details: Conversation | NonNullable<SeedReply[4]>, said: Parameters<typeof addQuib>[1]) => {
    const { pictures, embeds, name, quotes, likes, hidden, replyDisabled } = details;
    const quib = addQuib(state, {
      ...said,
      embeds: pictures ? { ...embeds, images: pictures.map(pictureEmbed) } : embeds,
      quotes: quotes?.map(quoted => known(byName.get(quoted), quoted)),
      hidden,
      replyDisabled,
    });
    // Squaring favours small numbers: a chance of 0.5 gives 0.25 * 14, rounded down to 3 likes.
    react(quib, people, likes ?? Math.floor(chance(`likes ${quib.hash}`) ** 2 * 14));
    if (name) byName.set(name, quib);
    return quib;
  };

  // Walks the tree depth first, since a reply needs its parent's quib for its time, hash and
  // thread.
  const addReplies = (parent: Quib, replies: readonly SeedReply[] = []) => {
    for (const [by, minutesLater, text, further, details = {}] of replies) {
      const timestamp = parent.timestamp + minutesLater * 60_000;
      // A reply that would lie in the future is left out together with everything below it.
      if (timestamp > now) continue;
      const hash = `0x${digest(`${parent.hash} ${by} ${text}`)}`;
      addReplies(add(details, { hash, author: person(by), text, timestamp, parent }), further);
    }
  };

  // Something told 5 hours ago is dated 173 hours back when `weeksAgo` is 1. Only the latest
  // telling is pinned, so older copies don't compete for the profile.
  const root = add(told, {
    hash: `0x${digest(`${weeksAgo} ${told.by} ${told.text}`)}`,
    author: person(told.by),
    text: told.text,
    timestamp: now - told.hoursAgo * 3_600_000 - weeksAgo * week,
    channel: told.channel ? state.channels.get(told.channel) : undefined,
    pinned: told.pinned && weeksAgo === 0,
    disallowed: told.disallowed,
    deleted: told.deleted,
  });
  for (const username of told.requibbedBy ?? []) root.requibbedBy.add(person(username).zun);
  addReplies(root, told.replies);
};

/**
 * Everybody is stored before the follows are drawn, because each person is weighed against the
 * whole list.
 */
const addPeople = ({ state, person }: Seeding) => {
  seedPeople.forEach((seed, index) => {
    const pfpUrl = mediaUrl(`person-${seed.username}.jpg`);
    state.people.set(firstZun + index, newPerson(firstZun + index, { ...seed, pfpUrl }));
  });
  const people = [...state.people.values()];
  for (const follower of people) {
    for (const followee of people) {
      // 3,000 readers elsewhere make a follow 0.25 + 0.25 = 0.5 likely; from 6,000 on it stays at
      // 0.75.
      const likely = Math.min(0.75, 0.25 + followee.readersElsewhere / 12_000);
      if (chance(`${follower.username} follows ${followee.username}`) < likely) follow(follower, followee);
    }
  }
  person('vera').blocks.add(person(seededUsername).zun);
};

const addChannels = ({ state, person }: Seeding) => {
  for (const { lead, moderator, ...seed } of seedChannels) {
    // Picks roughly the given share of people. A share of 0 picks nobody, so a channel for members
    // only starts with just its lead as a member.
    const keeping = (share: number, what: string) =>
      new Set(
        [...state.people.values()]
          .filter(({ username }) => chance(`${username} ${what} ${seed.key}`) < share)
          .map(({ zun }) => zun),
      );
    const leadZun = person(lead).zun;
    const moderatorZun = moderator ? person(moderator).zun : undefined;
    state.channels.set(seed.key, {
      ...seed,
      imageUrl: mediaUrl(`channel-${seed.key}.jpg`),
      leadZun,
      moderatorZun,
      membersOnly: seed.membersOnly ?? false,
      followers: keeping(0.45, 'follows'),
      members: keeping(seed.membersOnly ? 0 : 0.2, 'belongs to').add(leadZun),
      notifies: new Set(),
    });
  }
};

/**
 * Follows come before unfollows, or the loop over the talkers could bring the strangers back.
 */
const settleIn = ({ state, person, now }: Seeding) => {
  const viewer = person(seededUsername);
  const strangers = ['corvin', 'quill', 'reynard', 'vera', 'yuma'].map(person);
  for (const talker of state.people.values()) if (talker.readersElsewhere > 0) follow(viewer, talker);
  for (const stranger of strangers) unfollow(viewer, stranger);
  for (const key of ['walks', 'kitchen', 'running', 'photos', 'brimlark']) {
    state.channels.get(key)?.followers.add(viewer.zun);
  }
  viewer.favorites = ['walks', 'kitchen'];
  // A map keeps insertion order, so these are the first 42 root quibs by others, and the bookmarks
  // run from older to newer.
  const kept = [...state.quibs.values()].filter(quib => !quib.parent && quib.author !== viewer).slice(0, 42);
  for (const quib of kept) {
    viewer.bookmarks.add(quib.hash);
    quib.bookmarkCount += 1;
  }
  for (const key of ['home', 'walks', 'kitchen']) viewer.feedsSeen.set(key, now - 90 * 60_000);
};

/** The network as it stands when the backend starts; with more `weeks`, the conversations are told that often. */
export const createState = ({ now = Date.now(), weeks = 1 } = {}): State => {
  const state: State = {
    people: new Map(),
    channels: new Map(),
    quibs: new Map(),
    accounts: new Map(),
    formerAddresses: new Set(),
    tokens: new Map(),
    recoveryLinks: new Map(),
    recoveries: new Map(),
    uploads: new Map(),
  };
  const person = (username: string) => known(findByUsername(state, username), username);
  const seeding: Seeding = { state, byName: new Map(), person, now };
  addPeople(seeding);
  addChannels(seeding);
  // Oldest first, in a sorted copy that leaves the shared list alone. Quotes rely on this order,
  // as does the order of the stored quibs.
  const told = conversations.toSorted((a, b) => b.hoursAgo - a.hoursAgo);
  // With `weeks` at 3 this runs 2, 1, 0, so names end up pointing at the most recent telling.
  for (let weeksAgo = weeks - 1; weeksAgo >= 0; weeksAgo--) {
    for (const conversation of told) addConversation(seeding, conversation, weeksAgo);
  }
  settleIn(seeding);
  seedFirstAccount(state);
  return state;
};
