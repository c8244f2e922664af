/*
 * Sets up one global cache per record type by telling `createGlobalCache` how to build a key, how
 * to identify a record and when a record counts as complete. The key builders also run without an
 * identity, for the prefix of all entries, hence the optional chaining. Identities fall back to an
 * empty value when a partial record lacks its id, so such records share one entry.
 */
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { FrameDetails } from '@/api/records/FrameDetails';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import { createGlobalCache } from './globalCache';
import { compactQueryKey } from './queryKey';

/** Matches the lifetime of feed pages; otherwise a liked quib would revert to the page's unliked copy. */
const retention = 3_600_000;

type QuibIdentity = { hash: string; requib?: unknown };

export const globalQuibs = createGlobalCache<QuibRecord, QuibIdentity>({
  // Only whether `requib` is set enters the key. Without an identity this part must stay
  // undefined, since `false` would narrow the prefix to half of the entries.
  buildKey: identity =>
    compactQueryKey(['globallyCachedQuib', identity?.hash, identity && !!identity.requib]),
  identify: ({ hash = '', requib }) => ({ hash, requib }),
  // An edit with `requib` set also reaches the entry without it, and the reverse. `requib` itself
  // is left out of the twin's updates, so that each entry keeps its own.
  twin: ({ requib, ...updates }) => ({ identity: { hash: updates.hash ?? '', requib: !requib }, updates }),
  // Compared with undefined because a quib with an empty text is still complete.
  isWhole: quib => !!quib.author && quib.text !== undefined,
  retention,
});

export const globalUsers = createGlobalCache<UserRecord, { zun: number }>({
  buildKey: identity => compactQueryKey(['globallyCachedUser', identity?.zun]),
  identify: ({ zun = 0 }) => ({ zun }),
  // One of the three fields is enough; a user entry made by an edit alone may have none.
  isWhole: user => !!(user.username || user.displayName || user.pfp),
  usageToCreate: 2,
  retention,
});

export const globalChannels = createGlobalCache<ChannelRecord, { key: string }>({
  buildKey: identity => compactQueryKey(['globallyCachedChannel', identity?.key]),
  identify: ({ key = '' }) => ({ key }),
  isWhole: channel => !!channel.name,
  partialFields: ['viewerContext'],
  retention,
});

/** What inbox rows render, whichever list they are in. */
export const globalConversations = createGlobalCache<DirectQuibConversation, { conversationId: string }>({
  buildKey: identity =>
    compactQueryKey(['globallyCachedDirectQuibInboxConversation', identity?.conversationId]),
  identify: ({ conversationId = '' }) => ({ conversationId }),
  isWhole: () => true,
  holdsWholeRecords: true,
  retention,
});

export const globalFrames = createGlobalCache<FrameDetails, { domain: string }>({
  buildKey: identity => compactQueryKey(['frameDetails', identity?.domain]),
  identify: ({ domain = '' }) => ({ domain }),
  isWhole: frame => !!frame.name,
  retention,
});
