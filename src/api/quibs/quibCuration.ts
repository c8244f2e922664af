/*
 * Handles how quibs are ranked, hidden and reported: pins in channels and on profiles, muting or
 * blocking an author, downvotes, feedback and reports. Channel pins call the backend and then
 * invalidate the channel's feeds, whereas profile pins and visibility changes edit the caches
 * optimistically and return undo functions. Profile pinning has to change two things in step, the
 * order of the cached pages and the `pinned` flag on the shared quib records.
 */
import type { InfiniteData } from '@tanstack/react-query';
import { editQueryData } from '@/api/cache/editQueryData';
import type { FamilyTools } from '@/api/cache/family';
import { globalQuibs, globalUsers } from '@/api/cache/globalCaches';
import { invalidate } from '@/api/cache/invalidate';
import { defineWrite, endpoint } from '@/api/cache/write';
import { channelFeedKeys } from '@/api/channels/channelFeeds';
import { invalidateInbox } from '@/api/directQuibs/inbox';
import { removeQuibFromFeed } from '@/api/feed/feedItems';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { buildUserQuibsAndRepliesKey, buildUserQuibsKey } from '@/api/users/userQuibs';
import { UpdateUserVisibilityError } from '@/errors/errors';
import { reportingQuibsHelpUrl } from '@/settings';

/**
 * The pin requests send only the hash; `channelKey` is there for `channelFeedKeys`, which receives
 * the same argument.
 */
type QuibInChannel = { quibHash: string; channelKey: string };

export const usePinQuib = defineWrite({
  call: (
    { apiClient },
    { quibHash, notifyChannelMembers }: QuibInChannel & { notifyChannelMembers?: boolean },
  ) => apiClient.boostQuib({ quibHash, notifyChannelMembers }),
  invalidates: channelFeedKeys,
});

export const useUnpinQuib = defineWrite({
  call: ({ apiClient }, { quibHash }: QuibInChannel) => apiClient.removeQuibBoost({ quibHash }),
  invalidates: channelFeedKeys,
});

type QuibPage = { result: { quibs: QuibRecord[] }; next?: { cursor?: string } };

/**
 * Sorts a copy, because `sort` works in place and the array belongs to the query cache. Timestamps
 * 5, 9, 7 come out as 9, 7, 5.
 */
const newestFirst = (quibs: readonly QuibRecord[]) =>
  [...quibs].sort((one, other) => other.timestamp - one.timestamp);

/**
 * Only the page that holds the quib changes: pinning `a` in `c, b, a` gives `a, c, b`. A page
 * without it keeps its order, so the quib is never inserted into a second page.
 */
const pinnedFirst = (quibs: readonly QuibRecord[], pinned: QuibRecord) =>
  quibs.some(({ hash }) => hash === pinned.hash)
    ? [{ ...pinned, pinned: true }, ...quibs.filter(({ hash }) => hash !== pinned.hash)]
    : [...quibs];

/** Reorders every loaded page of the lists on a user's profile. The undo refetches them. */
const arrangeProfilePages = (
  { queryClient }: FamilyTools,
  zun: number,
  arrange: (newestFirst: QuibRecord[]) => QuibRecord[],
) => {
  // A profile has two lists, with and without replies, and a pin has to show in both.
  const queryKeys = [buildUserQuibsKey({ zun }), buildUserQuibsAndRepliesKey({ zun })];
  for (const queryKey of queryKeys) {
    // Pages are sorted one by one and keep their `next` cursor, so no quib crosses a page boundary
    // and later loading continues from the same place.
    editQueryData<InfiniteData<QuibPage>>(queryClient, queryKey, data => ({
      ...data,
      pages: data.pages.map(({ next, result }) => ({
        next,
        result: { quibs: arrange(newestFirst(result.quibs)) },
      })),
    }));
  }
  // Earlier order isn't saved anywhere, so undoing means asking the backend for it again.
  return () => Promise.all(queryKeys.map(queryKey => invalidate(queryClient, queryKey)));
};

const setPinned = ({ queryClient }: FamilyTools, hash: string, pinned: boolean) =>
  globalQuibs.edit(queryClient, { hash, pinned });

export const usePinQuibOnUserProfile = defineWrite({
  optimistic: (tools, { quib }: { quib: QuibRecord }) => {
    // Filled while the pages are rearranged. It is a Set because the same pinned quib can turn up
    // in both profile lists.
    const pinnedBefore = new Set<string>();
    const undoOrder = arrangeProfilePages(tools, quib.author.zun, quibs => {
      // The quib being pinned is skipped, or it would be unpinned along with the earlier ones.
      for (const { hash, pinned } of quibs) if (pinned && hash !== quib.hash) pinnedBefore.add(hash);
      return pinnedFirst(quibs, quib);
    });
    // Must stay after `arrangeProfilePages`: the callback passed there fills `pinnedBefore`, and
    // before it has run there would be nothing to unpin.
    const undoUnpins = [...pinnedBefore].map(hash => setPinned(tools, hash, false));
    // Hands back every undo, so a failed pin restores the earlier pins as well as this quib's flag
    // and the order.
    return [...undoUnpins, setPinned(tools, quib.hash, true), undoOrder];
  },
  call: ({ apiClient }, { quib }) => apiClient.pinQuibOnUserProfile({ quibHash: quib.hash }),
});

export const useUnpinQuibOnUserProfile = defineWrite({
  // The identity callback is enough, since `arrangeProfilePages` has already sorted each page
  // newest first, which drops the quib back to its place by date.
  optimistic: (tools, { quib }: { quib: QuibRecord }) => [
    setPinned(tools, quib.hash, false),
    arrangeProfilePages(tools, quib.author.zun, quibs => quibs),
  ],
  call: ({ apiClient }, { quib }) => apiClient.unpinQuibOnUserProfile({ quibHash: quib.hash }),
});

type Author = { targetZun: number; quibHash: string };
type Visibility = { invisible: boolean; blocking?: boolean };

/**
 * The author is held in two places, the user cache and the copy inside this quib, so both get the
 * same viewer context. Other cached quibs by the same author are not edited here.
 */
const setVisibility = (
  { queryClient }: FamilyTools,
  { targetZun: zun, quibHash: hash }: Author,
  viewerContext: Visibility,
) => [
  globalUsers.edit(queryClient, { zun, viewerContext }),
  globalQuibs.edit(queryClient, { hash, author: { zun, viewerContext } }),
];

/** Mutes the author of a quib, or blocks them. */
export const useMarkInvisibleFromQuib = defineWrite({
  // Muting and blocking both set `invisible`; `blocking` tells them apart. With `block: false` the
  // result is `invisible: true, blocking: false`.
  optimistic: (tools, { block, ...author }: Author & { block: boolean }) =>
    setVisibility(tools, author, { invisible: true, blocking: block }),
  call: async ({ apiClient }, { targetZun, block }) =>
    (await apiClient.limitVisibility({ targetZun, block }, { target: { targetZun } })).data,
  error: error => new UpdateUserVisibilityError({ error }),
});

/**
 * `void` discards the promise from `invalidateInbox`, so the write doesn't wait for the inbox to
 * refresh.
 */
export const useMarkVisibleFromQuib = defineWrite({
  optimistic: (tools, author: Author) => setVisibility(tools, author, { invisible: false }),
  call: async ({ apiClient }, { targetZun }) =>
    (await apiClient.removeVisibilityRestrictions({ targetZun })).data,
  // Brings their conversation back.
  onSuccess: ({ queryClient }) => void invalidateInbox(queryClient),
  error: error => new UpdateUserVisibilityError({ error }),
});

type Downvote = { quibHash: string; channelKey?: string; downvote: boolean; isWarning?: boolean };

/** Hides a quib from its channel. */
export const useDownvoteQuib = defineWrite({
  call: ({ apiClient }, { quibHash, downvote, isWarning = false }: Downvote) =>
    apiClient.downvoteQuib({ quibHash, downvote, isWarning }),
  // Nothing is hidden optimistically: the quib leaves the feeds once the backend has accepted the
  // downvote.
  onSuccess: ({ queryClient }, { quibHash, channelKey, downvote }) => {
    // Withdrawing a downvote doesn't put the quib back, and without a channel there is no feed to
    // take it from.
    if (!downvote || !channelKey) return;
    // The default and curated feeds are cached separately, so each needs its own removal.
    removeQuibFromFeed(queryClient, { feedKey: channelKey, feedType: 'default', quibHash });
    removeQuibFromFeed(queryClient, { feedKey: channelKey, feedType: 'curated', quibHash });
  },
});

/** Asks for fewer quibs like this one. */
export const useRecordQuibFeedback = defineWrite({ call: endpoint('recordQuibFeedback') });

const reportQuibOptions = [
  {
    id: 'spam',
    label: 'Spammy',
    description: "It's irrelevant, uninteresting or looks automatically generated.",
  },
  {
    id: 'offensive',
    label: 'Offensive',
    description: "It's disturbing or unpleasant and I don't want to see it.",
  },
  {
    id: 'fraudulent',
    label: 'Fraudulent',
    description: "It's misleading or deceiving users with incorrect information.",
  },
] as const;

/**
 * Derived from the options, which `as const` keeps literal, so a new option's id becomes an
 * accepted reason without a second edit.
 */
type ReportReason = (typeof reportQuibOptions)[number]['id'];

const useSendReport = defineWrite({
  call: ({ apiClient }, { quibHash, reason }: { quibHash: string; reason: ReportReason }) =>
    apiClient.reportQuib({ quibHash, reason }),
});

export const useReportQuib = () => ({
  reportQuibOptions,
  learnMoreUrl: reportingQuibsHelpUrl,
  reportQuib: useSendReport(),
});

/** Runs an installed action on a quib. */
export const usePostQuibAction = defineWrite({
  call: async ({ apiClient }, body: { quibHash: string; quibZun: number; quibActionPostUrl: string }) =>
    (await apiClient.postQuibAction(body)).data.result,
});
