import { allChannels } from '../channels/state';
import type { Context } from '../core/backend';
import { chance, seeded, sha1 } from '../core/seeding';
import type { State } from '../core/state';
import { pictureEmbed } from '../pictures/media';
import { seededUsername } from '../users/people';
import { seededPerson } from '../users/seed';
import { allPeople, type Person } from '../users/state';
import type { Conversation, SeedReply } from './conversation';
import { chatter } from './conversations/chatter';
import { forms } from './conversations/forms';
import { home } from './conversations/home';
import { links } from './conversations/links';
import { long } from './conversations/long';
import { making } from './conversations/making';
import { margins } from './conversations/margins';
import { minds } from './conversations/minds';
import { outdoors } from './conversations/outdoors';
import { ownPages } from './conversations/ownPages';
import { addQuib, allQuibs, bookmarksOf, type Quib } from './state';

const conversations = [
  ...chatter,
  ...forms,
  ...home,
  ...links,
  ...long,
  ...making,
  ...margins,
  ...minds,
  ...outdoors,
  ...ownPages,
];

const week = 7 * 24 * 3_600_000;

const shuffle = (people: Person[], text: string) =>
  people
    .map(person => ({ person, order: chance(`${text} ${person.username}`) }))
    .sort((a, b) => a.order - b.order)
    .map(({ person }) => person);

type Seeding = {
  state: State;
  byName: Map<string, Quib>;
  now: number;
};

const addReactions = (quib: Quib, people: Person[], likes: number) => {
  const fans = shuffle(people, quib.hash).filter(({ zun }) => zun !== quib.author.zun);
  for (const { zun } of fans.slice(0, likes)) quib.likedBy.add(zun);
  quib.bookmarkCount = Math.floor(likes / 7);
  quib.viewCount = likes * 37 + Math.floor(chance(quib.hash) * 90) + 12;
};

const addConversation = (seeding: Seeding, conversation: Conversation, weeksAgo: number) => {
  const { state, byName, now } = seeding;
  const person = (username: string) => seededPerson(state, username);
  const people = [...allPeople(state).values()];

  const add = (details: Conversation | NonNullable<SeedReply[4]>, fields: Parameters<typeof addQuib>[1]) => {
    const { pictures, embeds, name, quotes, likes, hidden, replyDisabled } = details;
    const quib = addQuib(state, {
      ...fields,
      embeds: pictures ? { ...embeds, images: pictures.map(pictureEmbed) } : embeds,
      quotes: quotes?.map(quoted => seeded(byName.get(quoted), quoted)),
      hidden,
      replyDisabled,
    });
    addReactions(quib, people, likes ?? Math.floor(chance(`likes ${quib.hash}`) ** 2 * 14));
    if (name) byName.set(name, quib);
    return quib;
  };

  const addReplies = (parent: Quib, replies: readonly SeedReply[] = []) => {
    for (const [by, minutesLater, text, nested, details = {}] of replies) {
      const timestamp = parent.timestamp + minutesLater * 60_000;
      if (timestamp > now) continue;
      const hash = `0x${sha1(`${parent.hash} ${by} ${text}`)}`;
      addReplies(add(details, { hash, author: person(by), text, timestamp, parent }), nested);
    }
  };

  const root = add(conversation, {
    hash: `0x${sha1(`${weeksAgo} ${conversation.by} ${conversation.text}`)}`,
    author: person(conversation.by),
    text: conversation.text,
    timestamp: now - conversation.hoursAgo * 3_600_000 - weeksAgo * week,
    channel: conversation.channel ? allChannels(state).get(conversation.channel) : undefined,
    pinned: conversation.pinned && weeksAgo === 0,
    disallowed: conversation.disallowed,
    deleted: conversation.deleted,
  });
  for (const username of conversation.requibbedBy ?? []) root.requibbedBy.add(person(username).zun);
  addReplies(root, conversation.replies);
};

export const seedQuibs = ({ state, settings, now }: Context & { now: number }) => {
  const seeding: Seeding = { state, byName: new Map(), now };
  const oldestFirst = conversations.toSorted((a, b) => b.hoursAgo - a.hoursAgo);
  for (let weeksAgo = settings.weeks - 1; weeksAgo >= 0; weeksAgo--) {
    for (const conversation of oldestFirst) addConversation(seeding, conversation, weeksAgo);
  }

  const viewer = seededPerson(state, seededUsername);
  const bookmarked = [...allQuibs(state).values()]
    .filter(quib => !quib.parent && quib.author !== viewer)
    .slice(0, 42);
  for (const quib of bookmarked) {
    bookmarksOf(state, viewer).add(quib.hash);
    quib.bookmarkCount += 1;
  }
};
