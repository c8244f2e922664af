import type { FeedItem, TopHat } from '@/api/records/FeedItem';
import { isThere } from '../quibs/state';
import { briefUserRecord, quibRecord } from '../state/records';
import type { Person, Quib, State } from '../state/state';

/** Follows too few to fill a feed of one's own. */
const isNew = (viewer: Person) => viewer.follows.size < 5;

const isPopular = (quib: Quib) => quib.likedBy.size >= 20;

const followedAmong = (state: State, zuns: Set<number>, viewer: Person) =>
  [...zuns].flatMap(zun => (viewer.follows.has(zun) ? (state.people.get(zun) ?? []) : []));

/** Why somebody's home feed holds a quib, or nothing if it doesn't. */
const reasonAtHome = (state: State, quib: Quib, viewer: Person) => {
  if (quib.author === viewer || viewer.follows.has(quib.author.zun)) return 'following';
  if (quib.channel?.followers.has(viewer.zun)) return 'channel';
  if (followedAmong(state, quib.requibbedBy, viewer).length > 0) return 'requib';
  return isNew(viewer) && isPopular(quib) ? 'popular' : undefined;
};

const reasonIn = (state: State, feedKey: string, quib: Quib, viewer: Person) => {
  switch (feedKey) {
    case 'home':
      return reasonAtHome(state, quib, viewer);
    case 'following':
      return quib.author === viewer || viewer.follows.has(quib.author.zun) ? 'following' : undefined;
    case 'trending':
      return isPopular(quib) ? 'popular' : undefined;
    default:
      return quib.channel?.key === feedKey && !quib.disallowed ? 'channel' : undefined;
  }
};

type FeedQuib = { id: string; timestamp: number; quib: Quib; reason: string };

/** All of a feed, newest first; what is pinned to a channel leads it unless it is read strictly by time. */
export const feedOf = (state: State, feedKey: string, viewer: Person, byTime = false): FeedQuib[] => {
  const entries = [...state.quibs.values()].flatMap(quib => {
    const reason = !quib.parent && isThere(quib) && reasonIn(state, feedKey, quib, viewer);
    const isMuted = viewer.mutes.has(quib.author.zun) || viewer.blocks.has(quib.author.zun);
    return reason && !isMuted ? { id: quib.hash, timestamp: quib.timestamp, quib, reason } : [];
  });
  const leads = ({ quib }: FeedQuib) => (state.channels.has(feedKey) && !byTime && quib.pinned ? 1 : 0);
  return entries.sort((a, b) => leads(b) - leads(a) || b.timestamp - a.timestamp);
};

const allReplies = (quib: Quib): Quib[] =>
  quib.replies
    .filter(reply => isThere(reply) && !reply.hidden)
    .flatMap(reply => [reply, ...allReplies(reply)]);

/** The latest word of somebody the viewer follows, once there is a conversation to look into. */
const replyToShow = (replies: Quib[], viewer: Person) =>
  replies.length < 3
    ? undefined
    : replies
        .filter(({ author }) => viewer.follows.has(author.zun))
        .sort((a, b) => b.timestamp - a.timestamp)[0];

/** Names those of the viewer's circle who stand for a quib by somebody outside it. */
const topHat = (state: State, { quib, reason }: FeedQuib, viewer: Person): TopHat | undefined => {
  if (quib.author === viewer || viewer.follows.has(quib.author.zun)) return undefined;
  const isRequib = reason === 'requib';
  const actors = followedAmong(state, isRequib ? quib.requibbedBy : quib.likedBy, viewer);
  const [actor1, actor2] = actors.map(briefUserRecord);
  if (!actor1) return undefined;
  const interactionType = isRequib ? 'requib' : 'like';
  return { type: 'interactions', interactionType, actor1, actor2, numActors: actors.length };
};

export const feedItem = (state: State, entry: FeedQuib, viewer: Person, feedKey: string): FeedItem => {
  const { id, quib, reason, timestamp } = entry;
  const replies = allReplies(quib);
  const shown = replyToShow(replies, viewer);
  const others = new Set(replies.map(({ author }) => author));
  if (shown) others.delete(shown.author);
  return {
    id,
    timestamp,
    quib: quibRecord(state, quib, viewer, { asRequib: reason === 'requib' }),
    replies: shown ? [quibRecord(state, shown, viewer)] : [],
    otherParticipants: shown ? [...others].slice(0, 3).map(briefUserRecord) : [],
    pinned: (quib.pinned && quib.channel?.key === feedKey) || undefined,
    meta: {
      includeReason: { type: reason },
      topHat: topHat(state, entry, viewer),
    },
  };
};

export const suggestedUsers = (state: State, viewer: Person) =>
  [...state.people.values()]
    .filter(({ zun }) => zun !== viewer.zun && !viewer.follows.has(zun) && !viewer.dismissed.has(zun))
    .sort((a, b) => b.followers.size - a.followers.size);

/** Whether others brought something into the feed since the viewer last looked. */
export const hasNewItems = (state: State, feedKey: string, viewer: Person) => {
  const seenAt = viewer.feedsSeen.get(feedKey) ?? 0;
  return feedOf(state, feedKey, viewer).some(
    ({ quib, timestamp }) => timestamp > seenAt && quib.author !== viewer,
  );
};

export const followedChannels = (state: State, viewer: Person) =>
  [...state.channels.values()].filter(({ followers }) => followers.has(viewer.zun));

/** The channels with a page of their own on the home screen. */
export const highlightedChannels = (state: State, viewer: Person) =>
  followedChannels(state, viewer)
    .sort((a, b) => Number(viewer.favorites.includes(b.key)) - Number(viewer.favorites.includes(a.key)))
    .slice(0, 3);

/** Which pages of the home screen have something new. */
export const unseenFeeds = (state: State, viewer: Person) =>
  ['home', 'following', ...highlightedChannels(state, viewer).map(({ key }) => key)].map(channelKey => ({
    channelKey,
    hasNewItems: hasNewItems(state, channelKey, viewer),
  }));
