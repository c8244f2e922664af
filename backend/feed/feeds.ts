/*
 * Works out feeds on demand from the shared state: no feed is stored, so each feedOf call walks
 * every quib again. reasonIn says why a quib belongs to a feed, or undefined if it doesn't; feedOf
 * drops the muted ones and sorts the rest, and feedItem turns one resulting entry into the record
 * for the client. hasNewItems and unseenFeeds run the same feedOf and compare its timestamps with
 * the times in feedsSeenBy, so what counts as new follows the same rules as what is shown.
 */
import type { FeedItem, TopHat } from '@/api/records/FeedItem';
import { allChannels, favoritesOf } from '../channels/state';
import type { State } from '../core/state';
import { quibRecord } from '../quibs/records';
import { allQuibs, isLive, type Quib, unwantedBy } from '../quibs/state';
import { hasMutedWord } from '../settings/mutedWords';
import { briefUserRecord } from '../users/records';
import { allPeople, isInvisibleTo, type Person } from '../users/state';
import { dismissedBy, feedsSeenBy } from './state';

/** Follows too few people to fill a home feed. */
const isNew = (viewer: Person) => viewer.follows.size < 5;

const isPopular = (quib: Quib) => quib.likedBy.size >= 20;

/**
 * flatMap filters and maps at once: a zun that the viewer doesn't follow, or that belongs to
 * nobody, yields an empty array and vanishes. The people come out in the order of the set.
 */
const followedAmong = (state: State, zuns: Set<number>, viewer: Person) =>
  [...zuns].flatMap(zun => (viewer.follows.has(zun) ? (allPeople(state).get(zun) ?? []) : []));

/** Why the viewer's home feed includes a quib; undefined if it doesn't. */
const homeReason = (state: State, quib: Quib, viewer: Person) => {
  // Comes before all the reasons, so an unwanted quib stays out even when its author is followed.
  if (unwantedBy(state, viewer).has(quib.hash)) return undefined;
  // The first match wins from here on: a followed author's quib in a followed channel counts as
  // 'following', not 'channel'.
  if (quib.author === viewer || viewer.follows.has(quib.author.zun)) return 'following';
  if (quib.channel?.followers.has(viewer.zun) && isShownInChannel(quib)) return 'channel';
  if (followedAmong(state, quib.requibbedBy, viewer).length > 0) return 'requib';
  // A quib with 20 likes gets in for a viewer with 4 follows, but not for one with 5.
  return isNew(viewer) && isPopular(quib) ? 'popular' : undefined;
};

/**
 * For a quib without a channel both lookups give undefined and the checks pass, so callers have to
 * test for the channel themselves, as the two here do.
 */
const isShownInChannel = ({ channel, author: { zun }, disallowed }: Quib) =>
  !disallowed && !channel?.banned.has(zun) && !channel?.restricted.has(zun);

/**
 * A key other than the three named ones is taken for a channel key. An unknown one matches no
 * quib, which makes an empty feed and not an error.
 */
const reasonIn = (state: State, feedKey: string, quib: Quib, viewer: Person) => {
  switch (feedKey) {
    case 'home':
      return homeReason(state, quib, viewer);
    case 'following':
      return quib.author === viewer || viewer.follows.has(quib.author.zun) ? 'following' : undefined;
    case 'trending':
      return isPopular(quib) ? 'popular' : undefined;
    default:
      return quib.channel?.key === feedKey && isShownInChannel(quib) ? 'channel' : undefined;
  }
};

type FeedQuib = { id: string; timestamp: number; quib: Quib; reason: string };

/** The whole feed, newest first. A channel's pinned quibs come first unless `byTime` is set. */
export const feedOf = (state: State, feedKey: string, viewer: Person, byTime = false): FeedQuib[] => {
  const entries = [...allQuibs(state).values()].flatMap(quib => {
    // Replies never enter a feed by themselves; they only come along with their thread in
    // feedItem.
    const reason = !quib.parent && isLive(quib) && reasonIn(state, feedKey, quib, viewer);
    const isMuted =
      isInvisibleTo(viewer, quib.author) ||
      (['home', 'following'].includes(feedKey) && hasMutedWord(state, viewer, quib));
    return reason && !isMuted ? { id: quib.hash, timestamp: quib.timestamp, quib, reason } : [];
  });
  // Pinning counts only in a channel's own feed: in 'home' the same quib is sorted by time like
  // the rest.
  const leads = ({ quib }: FeedQuib) => (allChannels(state).has(feedKey) && !byTime && quib.pinned ? 1 : 0);
  // With a pinned quib at 100 and a plain one at 200, the leads differ by 1 and the pinned one
  // goes first. Two of the same kind give 0, so the timestamps decide.
  return entries.sort((a, b) => leads(b) - leads(a) || b.timestamp - a.timestamp);
};

/**
 * Depth first: each reply is followed by its own descendants. A hidden reply, or one that isn't
 * live, takes everything below it along, because the recursion never enters it.
 */
const allReplies = (quib: Quib): Quib[] =>
  quib.replies
    .filter(reply => isLive(reply) && !reply.hidden)
    .flatMap(reply => [reply, ...allReplies(reply)]);

/** The latest reply by someone the viewer follows, for threads with at least three replies. */
const replyToShow = (replies: Quib[], viewer: Person) =>
  replies.length < 3
    ? undefined
    : replies
        .filter(({ author }) => viewer.follows.has(author.zun))
        .sort((a, b) => b.timestamp - a.timestamp)[0];

/** For a stranger's quib: the people the viewer follows who liked or requibbed it. */
const topHat = (state: State, { quib, reason }: FeedQuib, viewer: Person): TopHat | undefined => {
  if (quib.author === viewer || viewer.follows.has(quib.author.zun)) return undefined;
  const isRequib = reason === 'requib';
  // Requibs count only when they are the reason for the quib's presence; otherwise the likes do.
  const actors = followedAmong(state, isRequib ? quib.requibbedBy : quib.likedBy, viewer);
  const [actor1, actor2] = actors.map(briefUserRecord);
  // The second actor may be missing, while numActors still counts everyone: with five followed
  // likers the record names two and says 5.
  if (!actor1) return undefined;
  const interactionType = isRequib ? 'requib' : 'like';
  return { type: 'interactions', interactionType, actor1, actor2, numActors: actors.length };
};

export const feedItem = (state: State, entry: FeedQuib, viewer: Person, feedKey: string): FeedItem => {
  const { id, quib, reason, timestamp } = entry;
  const replies = allReplies(quib);
  const shown = replyToShow(replies, viewer);
  // A set of person objects, so somebody with several replies appears once. The author of the
  // shown reply is taken out below, as the reply already shows them.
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
  [...allPeople(state).values()]
    .filter(
      ({ zun }) => zun !== viewer.zun && !viewer.follows.has(zun) && !dismissedBy(state, viewer).has(zun),
    )
    .sort((a, b) => b.followers.size - a.followers.size);

/** Whether others have posted to the feed since the viewer last saw it. */
export const hasNewItems = (state: State, feedKey: string, viewer: Person) => {
  // A feed that was never seen counts from 0, so one quib by somebody else is enough to make it
  // new.
  const seenAt = feedsSeenBy(state, viewer).get(feedKey) ?? 0;
  return feedOf(state, feedKey, viewer).some(
    ({ quib, timestamp }) => timestamp > seenAt && quib.author !== viewer,
  );
};

/**
 * Returns a fresh array in the order of the channel map, so highlightedChannels can sort it in
 * place without touching the state. That sort is stable: favorites move to the front, and channels
 * of equal standing keep the map's order.
 */
export const followedChannels = (state: State, viewer: Person) =>
  [...allChannels(state).values()].filter(({ followers }) => followers.has(viewer.zun));

/** The channels with a page of their own on the home screen. */
export const highlightedChannels = (state: State, viewer: Person) =>
  followedChannels(state, viewer)
    .sort(
      (a, b) =>
        Number(favoritesOf(state, viewer).keys.includes(b.key)) -
        Number(favoritesOf(state, viewer).keys.includes(a.key)),
    )
    .slice(0, 3);

/** Which feeds have something new: the pages of the home screen, and every channel the viewer has opened. */
export const unseenFeeds = (state: State, viewer: Person) => {
  const highlighted = highlightedChannels(state, viewer).map(({ key }) => key);
  // The seen map also holds keys such as 'trending', which this filter drops because they are not
  // channels.
  const opened = [...feedsSeenBy(state, viewer).keys()].filter(key => allChannels(state).has(key));
  // The set removes the repeat when a channel is both highlighted and opened. Each remaining key
  // costs one full feedOf pass.
  return [...new Set(['home', 'following', ...highlighted, ...opened])].map(channelKey => ({
    channelKey,
    hasNewItems: hasNewItems(state, channelKey, viewer),
  }));
};
