/*
 * Puts sample conversations into the state: one-to-one chats, groups, a group of 300 messages and
 * an announcement. The builders share one state and one now, so every time is counted back from
 * the same moment. A builder adds the conversation first, then its members, then its messages
 * oldest first, because addMessage only appends and seedLines sets read times on the members it
 * finds. People and quibs have to be in the state beforehand, since the builders look them up.
 */
import type { Context } from '../core/backend';
import { seeded, sha1 } from '../core/seeding';
import type { State } from '../core/state';
import { mediaUrl, pictureEmbed } from '../pictures/media';
import { allQuibs } from '../quibs/state';
import { seededAdminUsername, seededUsername } from '../users/people';
import { seededPerson } from '../users/seed';
import { webOrigin } from '../webOrigin';
import { type Chat, groupChats, pairChats, smallTalk } from './chats';
import { invitePrefix, linksIn } from './links';
import {
  addConversation,
  addMember,
  addMessage,
  type Conversation,
  day,
  type Message,
  type NewMessage,
  newGroup,
  pairId,
} from './state';

type Seeding = { state: State; now: number };

const minute = 60_000;
const hour = 60 * minute;

/**
 * Hashing the name gives a group the same id on each run, cut to the 32 characters that newId also
 * yields. Two groups with one name would share an id, and the later would replace the earlier.
 */
const seededId = (text: string) => sha1(text).slice(0, 32);

const seedLines = ({ state, now }: Seeding, conversation: Conversation, chat: Chat) => {
  const { lines, hoursAgo, unread = 0 } = chat;
  // The last line was sent hoursAgo before now, and each line before it four minutes earlier. With
  // three lines and hoursAgo 2, they fall 128, 124 and 120 minutes before now. Rounding keeps the
  // times whole when hoursAgo is a fraction.
  const timeOf = (index: number) =>
    Math.round(now - hoursAgo * hour - (lines.length - 1 - index) * 4 * minute);
  lines.forEach(([by, text], index) => {
    addMessage(conversation, { sender: seededPerson(state, by), text, sentAt: timeOf(index) });
  });
  for (const member of conversation.members.values()) {
    const isFirstAccount = member.person.username === seededUsername;
    // Everyone has read to the last line except the first account, which stops short by the unread
    // count. With five lines and unread 2 it gets the time of index 2, so the lines at 3 and 4 are
    // newer than its lastReadAt.
    member.lastReadAt = timeOf(lines.length - 1 - (isFirstAccount ? unread : 0));
    // Applied after lastReadAt, so the chat's own settings win if they include it. Without any,
    // nothing changes.
    if (isFirstAccount) Object.assign(member, chat.own);
  }
};

const seedPair = ({ state, now }: Seeding, username: string) => {
  const people = [seededPerson(state, seededUsername), seededPerson(state, username)] as const;
  const conversation = addConversation(state, { id: pairId(...people), createdAt: now - 60 * day });
  // Having read up to now leaves the announcement read. For the ordinary pairs, seedLines then
  // overwrites this time.
  for (const person of people) addMember(conversation, person, { lastReadAt: now });
  return conversation;
};

const seedGroup = (seeding: Seeding, chat: (typeof groupChats)[number]) => {
  const { state, now } = seeding;
  const people = (usernames: string[] = []) => usernames.map(username => seededPerson(state, username));
  const { name, description, photo, invite, expiredCodes = [], membersCanInvite = false } = chat;
  const host = seeded(people(chat.admins)[0], 'a host');
  const photoUrl = photo && mediaUrl(photo);
  const conversation = addConversation(state, {
    id: seededId(name),
    createdAt: now - 60 * day,
    group: newGroup({
      host,
      name,
      description,
      photoUrl,
      invite,
      expiredCodes: [...expiredCodes],
      membersCanInvite,
    }),
  });
  // Members are keyed by zun, so a person named in two of these lists keeps the entry from the
  // later loop, for example removed rather than admin.
  for (const person of people(chat.admins)) addMember(conversation, person, { access: 'admin' });
  for (const person of people(chat.members)) addMember(conversation, person, { inviter: host });
  for (const person of people(chat.removed)) addMember(conversation, person, { status: 'removed' });
  for (const person of people(chat.invited))
    addMember(conversation, person, { status: 'invited', category: 'request', inviter: host });
  seedLines(seeding, conversation, chat);
};

/** One message of each kind, for the end of the long conversation. */
const showcase = (state: State, [old, pinned]: Message[]): Omit<NewMessage, 'sender'>[] => {
  const linking = (text: string) => ({ text, links: linksIn(state, text) });
  const quib = seeded(
    [...allQuibs(state).values()].find(({ parent, deleted }) => !parent && !deleted),
    'a quib',
  );
  const { url, media = {} } = pictureEmbed('lighthouse.jpg');
  const video = { sourceUrl: mediaUrl('sea-clip.mp4'), thumbnailUrl: mediaUrl('sea-clip.jpg') };
  const target = seededPerson(state, 'hal');
  return [
    { type: 'group_membership_addition', target, text: `${target.zun}` },
    { type: 'group_name_change', text: 'Slow trains' },
    { type: 'message_ttl_change', text: '365' },
    { type: 'pin_message', text: pinned?.id ?? '' },
    // A type that this version of the app doesn't know.
    { type: 'poll', text: 'Window or aisle?' },
    { text: 'Wrong group, sorry', deletedBy: seededPerson(state, 'teodor') },
    { text: `${url} End of the line`, links: { medias: [media] } },
    { text: video.sourceUrl, links: { videos: [{ ...video, width: 640, height: 360, duration: 6000 }] } },
    linking('Worth a read: https://quietrooms.example/why-we-still-need-reading-rooms'),
    linking(`${webOrigin}/${quib.author.username}/${quib.hash.slice(0, 10)}`),
    linking(`${invitePrefix}night-owls`),
    { text: 'Coming back to this: still true.', inReplyTo: old },
    { text: 'Same time next month, then.' },
  ];
};

/** 300 messages over 40 days, to page through and jump around in. */
const seedLongGroup = ({ state, now }: Seeding) => {
  const people = ['teodor', seededUsername, 'tove', 'hal'].map(name => seededPerson(state, name));
  const conversation = addConversation(state, {
    id: seededId('Slow trains'),
    createdAt: now - 60 * day,
    ttlDays: 365,
    group: newGroup({ host: people[0]!, name: 'Slow trains', photoUrl: mediaUrl('channel-maps.jpg') }),
  });
  for (const [index, person] of people.entries())
    addMember(conversation, person, { access: index < 2 ? 'admin' : 'write', lastReadAt: now });
  const { messages } = conversation;
  const say = (details: Omit<NewMessage, 'sender'>) => {
    // The position in the list sets the time, counted back from index 299 at 11 hours ago. Index
    // 294 is five minutes earlier, and 293 opens the next gap at 30 hours ago. Index 0 lands 942
    // hours and five minutes back, about 39 days, which is still after the group was created.
    const index = messages.length;
    // Bursts of six, about a day apart.
    const sentAt = now - 11 * hour - Math.floor((299 - index) / 6) * 19 * hour - ((299 - index) % 6) * minute;
    // Senders take turns in twos: indexes 0 and 1 go to the first person, 2 and 3 to the second, 4
    // and 5 to the third, then round again. The fourth person never gets a turn.
    return addMessage(conversation, { sender: people[Math.floor(index / 2) % 3]!, sentAt, ...details });
  };
  while (messages.length < 287) say({ text: smallTalk[messages.length % smallTalk.length]! });
  conversation.pinned = messages[100];
  // The small talk must be in place by now, because the showcase replies to message 26 and names
  // the pinned message 100. Mapping in order makes the last one index 299.
  const last = showcase(state, [messages[26]!, messages[100]!]).map(say).at(-1)!;
  last.reactions = people.map((by, index) => ({ by, reaction: index ? '👍' : '🚂', at: last.sentAt }));
};

const seedAnnouncement = (seeding: Seeding) => {
  const title = 'Welcome to direct quibs';
  const payload = {
    title,
    body: 'Write to one person or start a group. Messages from people you don’t follow wait in Requests.',
    imageUrl: mediaUrl('sea-evening.jpg'),
    actionTitle: 'Visit /brimlark',
    actionTarget: `${webOrigin}/~/channel/brimlark`,
  };
  addMessage(seedPair(seeding, seededAdminUsername), {
    type: 'rich_announcement',
    sender: seededPerson(seeding.state, seededAdminUsername),
    text: title,
    payload: { type: 'rich_announcement', payload },
    sentAt: seeding.now - 3 * day,
  });
};

export const seedDirectQuibs = (seeding: Context & { now: number }) => {
  for (const [username, chat] of pairChats) seedLines(seeding, seedPair(seeding, username), chat);
  for (const chat of groupChats) seedGroup(seeding, chat);
  seedLongGroup(seeding);
  seedAnnouncement(seeding);
};
