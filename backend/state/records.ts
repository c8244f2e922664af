/*
 * Builds the records that the API sends from stored people, channels and quibs, mostly as one
 * viewer sees them. Relations are stored as sets of zuns or as object references; here they become
 * counts, flags and short lists. `quibRecord` draws on the other builders and calls itself for
 * quotes and replies. The stored data is only read.
 */
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import { isThere } from '../quibs/state';
import type { Channel, Person, Quib, State } from './state';

/**
 * A zun without a person is dropped, because `flatMap` flattens the empty array away.
 */
const peopleOf = (state: State, zuns: Iterable<number>) =>
  [...zuns].flatMap(zun => state.people.get(zun) ?? []);

const usernamesIn = (text: string) =>
  [...text.matchAll(/@([a-z0-9][a-z0-9-]{0,15})/gi)].map(([, name]) => name!);

/**
 * The slash must start the text or follow whitespace, and the channel must exist. With only `art`
 * known, `/art and/or /nope` gives just `art`.
 */
const channelKeysIn = (state: State, text: string) =>
  [...text.matchAll(/(?<!\S)\/([a-z0-9-]{1,16})/g)]
    .map(([, key]) => key!)
    .filter(key => state.channels.has(key));

const followersYouKnow = (state: State, person: Person, viewer: Person) => {
  // The total is taken before the cut: of five known followers, three are listed and `totalCount`
  // is 5.
  const known = peopleOf(state, person.followers).filter(({ zun }) => viewer.follows.has(zun));
  return { users: known.slice(0, 3).map(user => briefUserRecord(user)), totalCount: known.length };
};

/** Enough to name somebody and show their picture. */
export const briefUserRecord = ({ zun, username, displayName, pfpUrl }: Person): UserRecord => ({
  zun,
  username,
  displayName,
  pfp: { url: pfpUrl },
});

/**
 * Without a viewer, `viewerContext` is undefined. The follower count adds readers who exist only
 * as a number: 2 followers here and 1500 elsewhere make 1502.
 */
export const userRecord = (state: State, person: Person, viewer?: Person): UserRecord => ({
  ...briefUserRecord(person),
  profile: {
    bio: {
      text: person.bio,
      mentions: usernamesIn(person.bio),
      channelMentions: channelKeysIn(state, person.bio),
    },
    location: person.location,
    earlyWalletAdopter: person.earlyWalletAdopter,
  },
  followerCount: person.followers.size + person.readersElsewhere,
  followingCount: person.follows.size,
  viewerContext: viewer && {
    following: viewer.follows.has(person.zun),
    followedBy: person.follows.has(viewer.zun),
    blocking: viewer.blocks.has(person.zun),
    blockedBy: person.blocks.has(viewer.zun),
    invisible: viewer.mutes.has(person.zun) || viewer.blocks.has(person.zun),
    followersYouKnow: followersYouKnow(state, person, viewer),
  },
});

/**
 * The order decides for somebody with several roles: a lead who is also in `members` is the owner.
 */
const roleIn = ({ leadZun, moderatorZun, members }: Channel, zun: number) => {
  if (zun === leadZun) return 'owner';
  if (zun === moderatorZun) return 'moderator';
  return members.has(zun) ? 'member' : 'none';
};

/**
 * `favoritePosition` is -1 for a channel that isn't among the viewer's favorites. In a
 * members-only channel, `canQuib` depends on `members` alone.
 */
export const channelRecord = (channel: Channel, viewer?: Person): ChannelRecord => ({
  key: channel.key,
  type: 'channel',
  name: channel.name,
  description: channel.description,
  descriptionMentionedUsernames: usernamesIn(channel.description),
  imageUrl: channel.imageUrl,
  fastImageUrl: channel.imageUrl,
  headerAction: channel.headerAction,
  followerCount: channel.followers.size + channel.followersElsewhere,
  memberCount: channel.members.size,
  publicQuibbing: !channel.membersOnly,
  feeds: [{ type: 'default', name: 'Main' }],
  viewerContext: viewer && {
    following: channel.followers.has(viewer.zun),
    isMember: channel.members.has(viewer.zun),
    favoritePosition: viewer.favorites.indexOf(channel.key),
    enableNotifications: channel.notifies.has(viewer.zun),
    canQuib: !channel.membersOnly || channel.members.has(viewer.zun),
  },
});

/**
 * `withReplies` chooses which replies are written out; without it the record still has their
 * count.
 */
type QuibOptions = { asRequib?: boolean; withReplies?: Quib[]; withQuotes?: boolean };

/**
 * Quotes are built with `withQuotes: false`, so nesting stops after one level however long a chain
 * of quotes is. Replies get the default options: they show their own quotes, but of their replies
 * only the count. A deleted quib keeps its hashes and counts, so that a thread holds together, but
 * loses its text and embeds.
 */
export const quibRecord = (
  state: State,
  quib: Quib,
  viewer: Person,
  { asRequib, withReplies, withQuotes = true }: QuibOptions = {},
): QuibRecord => {
  const { author, channel, parent } = quib;
  // Only requibbers whom the viewer follows are named, while the count covers everybody: with ten
  // requibs, two of them by followed people, the count is 10 and two names are listed.
  const requibbers = peopleOf(state, quib.requibbedBy).filter(({ zun }) => viewer.follows.has(zun));
  return {
    hash: quib.hash,
    threadHash: quib.threadHash,
    parentHash: parent?.hash,
    parentAuthor: parent && { zun: parent.author.zun, username: parent.author.username },
    author: userRecord(state, author, viewer),
    text: quib.deleted ? '' : quib.text,
    timestamp: quib.timestamp,
    mentions: usernamesIn(quib.text).map(username => ({ username: username.toLowerCase() })),
    channelMentions: channelKeysIn(state, quib.text).map(key => ({ key })),
    channel: channel && {
      key: channel.key,
      type: 'channel',
      name: channel.name,
      imageUrl: channel.imageUrl,
      authorContext: { role: roleIn(channel, author.zun) },
    },
    embeds: quib.deleted
      ? undefined
      : {
          images: [],
          urls: [],
          unknowns: [],
          ...quib.embeds,
          quibs: withQuotes
            ? quib.quotes.map(quoted => quibRecord(state, quoted, viewer, { withQuotes: false }))
            : [],
        },
    replies: {
      count: quib.replies.filter(isThere).length,
      quibs: withReplies?.map(reply => quibRecord(state, reply, viewer)),
    },
    reactions: { count: quib.likedBy.size },
    requibs: { count: quib.requibbedBy.size, requibbers: requibbers.map(briefUserRecord) },
    bookmarkCount: quib.bookmarkCount,
    viewCount: quib.viewCount,
    quoteCount: quib.quotedBy.filter(isThere).length,
    zintsTipped: 0,
    viewerContext: {
      reacted: quib.likedBy.has(viewer.zun),
      requib: quib.requibbedBy.has(viewer.zun),
      bookmarked: viewer.bookmarks.has(quib.hash),
    },
    deleted: quib.deleted,
    pinned: author.pinnedQuib === quib.hash || undefined,
    replyDisabled: quib.replyDisabled,
    requib: asRequib || undefined,
  };
};
