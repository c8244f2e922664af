/*
 * Tracks one channel streak per person and works out its progress on demand. Only the channel and
 * the start time are stored; the count comes from the person's quibs whenever a record is
 * requested. A missed day therefore needs no clean-up job: measureStreak returns undefined and no
 * streak is reported.
 */
import type { ChannelStreak } from '@/api/records/ChannelStreak';
import { done, type Handlers } from '../core/handler';
import { defineState, type State } from '../core/state';
import { allQuibs, isLive } from '../quibs/state';
import { type Person, personOf } from '../users/state';
import { type Channel, channelOf } from './state';

const day = 86_400_000;

/** By zun. */
const allStreaks = defineState(() => new Map<number, { channel: Channel; startedAt: number }>());

/** Counts the 24-hour windows since the start that have a quib. Undefined once a window has ended without one. */
export const measureStreak = (startedAt: number, postedAt: number[], now: number) => {
  // Windows run from the start time, not from midnight: a quib 30 hours after the start falls in
  // window 1, and one before the start gets a negative index.
  const windowOf = (time: number) => Math.floor((time - startedAt) / day);
  const current = windowOf(now);
  const windows = postedAt.map(windowOf).filter(index => index >= 0 && index <= current);
  const latestWindowQuibCount = windows.filter(index => index === current).length;
  const alreadyQuibbedToday = latestWindowQuibCount > 0;
  const streakCount = new Set(windows).size;
  // Every window before the current one must have a quib, while the current one may still be
  // empty. In window 3, quibs in windows 0, 1 and 2 give 3 - 0, which is enough; quibs in 0, 1 and
  // 3 give 3 - 1 = 2, and the streak has ended.
  if (streakCount - Number(alreadyQuibbedToday) < current) return undefined;
  const expiresAtTimestamp = startedAt + (current + 1) * day;
  return {
    streakCount,
    metadata: {
      startedAtTimestamp: startedAt,
      expiresAtTimestamp,
      latestWindowQuibCount,
      alreadyQuibbedToday,
    },
  };
};

export const streakRecord = (state: State, person: Person): ChannelStreak | undefined => {
  const streak = allStreaks(state).get(person.zun);
  if (!streak) return undefined;
  const postedAt = [...allQuibs(state).values()]
    .filter(quib => quib.author === person && quib.channel === streak.channel && isLive(quib))
    .map(({ timestamp }) => timestamp);
  const progress = measureStreak(streak.startedAt, postedAt, Date.now());
  const { key, name, description, imageUrl, followers, extraFollowers } = streak.channel;
  const channel = { key, name, description, imageUrl, followerCount: followers.size + extraFollowers };
  // An ended streak stays in the map but is reported as undefined.
  return progress && { channel, ...progress };
};

/** Gives everyone the longest streak that their seeded quibs amount to. */
export const seedStreaks = ({ state, now }: { state: State; now: number }) => {
  const recent = [...allQuibs(state).values()]
    .filter(quib => quib.channel && quib.timestamp > now - 14 * day)
    .sort((a, b) => a.timestamp - b.timestamp);
  for (const { author, channel, timestamp: startedAt } of recent) {
    // Starts are tried from the oldest quib on, and the first that works is kept. With quibs on
    // days 0, 3 and 4 and now at 4.5, day 0 fails and day 3 gives a streak of 2.
    if (!channel || allStreaks(state).has(author.zun)) continue;
    const postedAt = recent
      .filter(quib => quib.author === author && quib.channel === channel)
      .map(({ timestamp }) => timestamp);
    const { streakCount = 0 } = measureStreak(startedAt, postedAt, now) ?? {};
    if (streakCount > 1) allStreaks(state).set(author.zun, { channel, startedAt });
  }
};

export const streakHandlers: Handlers = {
  getActiveChannelStreak: ({ input, state }) => ({
    result: { streak: streakRecord(state, personOf(state, input.zun)) },
  }),
  startChannelStreak: ({ input, viewer, state }) => {
    // Replaces any streak the person already had, in this channel or another. Earlier quibs fall
    // before the new start and do not count.
    allStreaks(state).set(viewer.zun, { channel: channelOf(state, input.channelKey), startedAt: Date.now() });
    return { result: { streak: streakRecord(state, viewer) } };
  },
  stopActiveChannelStreaks: ({ viewer, state }) => {
    allStreaks(state).delete(viewer.zun);
    return done;
  },
};
