import { FeedItemType, type MixedFeedItem } from '@/api/feed/feedPages';
import type { NotificationPreviewItem } from '@/api/records/NotificationGroupRecord';
import { identifiableQuibs, type QuibRecord } from '@/api/records/QuibRecord';

/** A list item's viewability change. */
export type ViewChange = { item: unknown; isViewable: boolean };

export type Player = { play: () => void; pause: () => void };

/** Extracts the quib from a list item: a plain quib, a wrapped thread quib, a notification, or a mixed feed item. */
const quibOf = (item: unknown): QuibRecord | undefined => {
  if (typeof item !== 'object' || item === null) return undefined;
  if ('wrappedQuib' in item) return (item.wrappedQuib as { quib: QuibRecord }).quib;
  if ('content' in item) return (item as NotificationPreviewItem).content?.quib;
  if (!('type' in item)) return item as QuibRecord;
  const entry = item as MixedFeedItem;
  return entry.type === FeedItemType.Quib ? entry.item.quib : undefined;
};

/** Plays at most one visible video at a time. */
export const createVideoFeedPlayback = () => {
  // A quib can be mounted more than once, for example quoted and on its own. Its newest player is the one that plays.
  let registered: { hash: string; player: Player }[] = [];
  const playerOf = (hash: string) => registered.findLast(entry => entry.hash === hash)?.player;
  let current: string | undefined;

  const pause = (hash: string) => {
    for (const entry of registered) if (entry.hash === hash) entry.player.pause();
  };

  const playIfIdle = (hash: string) => {
    const player = playerOf(hash);
    if (!player || current !== undefined) return;
    current = hash;
    player.play();
  };

  const switchTo = (hash: string) => {
    const player = playerOf(hash);
    if (!player || hash === current) return;
    if (current !== undefined) pause(current);
    current = hash;
    player.play();
  };

  const stop = (hash: string) => {
    if (hash !== current || !playerOf(hash)) return;
    current = undefined;
    pause(hash);
  };

  return {
    register: (hash: string, player: Player) => {
      registered.push({ hash, player });
      return () => {
        registered = registered.filter(entry => entry.player !== player);
      };
    },

    isEmpty: () => registered.length === 0,

    handleEnterOrLeave: (changes: readonly ViewChange[]) => {
      for (const { item, isViewable } of changes) {
        const quib = quibOf(item);
        if (!quib) continue;
        for (const { hash } of [...identifiableQuibs(quib.embeds?.quibs), quib]) {
          if (isViewable) playIfIdle(hash);
          else stop(hash);
        }
      }
    },

    /** A video that fills most of the screen takes over from the one that plays. */
    handleMajorityVisible: (changes: readonly ViewChange[]) => {
      for (const { item, isViewable } of changes) {
        const quib = isViewable && quibOf(item);
        if (quib) switchTo(quib.hash);
      }
    },
  };
};
