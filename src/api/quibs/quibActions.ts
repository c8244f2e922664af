/*
 * Defines the writes a viewer makes on one quib: liking, requibbing, bookmarking, tipping and
 * deleting. Each write takes the whole quib record, because the optimistic edit computes new
 * counts from the values in it, while the request sends only its hash. The edit goes into the
 * shared quib cache; writes that also change which quibs a list holds name that list's keys under
 * `invalidates`.
 */
import { globalQuibs } from '@/api/cache/globalCaches';
import { defineWrite } from '@/api/cache/write';
import { buildActiveChannelStreakKey } from '@/api/channels/channelStreaks';
import { acceptMissing } from '@/api/client/apiErrors';
import { buildFeedItemsKey } from '@/api/feed/feedItems';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { buildUserQuibsKey } from '@/api/users/userQuibs';
import { withIdempotencyKey } from '@/api/zints/withIdempotencyKey';
import { RequibError, UpdateQuibLikeError } from '@/errors/errors';
import { editBookmark, editCreatedRequib, editLike, editTip, editUndoneRequib } from './quibEdits';
import { buildBookmarkedQuibsKey } from './quibLists';

type QuibArgument = { quib: QuibRecord };

export const useCreateQuibLike = defineWrite({
  optimistic: (tools, { quib }: QuibArgument) => globalQuibs.edit(tools.queryClient, editLike(quib, true)),
  // Like counts sit on the quib record, so the cache edit covers them and no list key is
  // invalidated.
  call: async ({ apiClient }, { quib }) => (await apiClient.createQuibLike({ quibHash: quib.hash })).data,
  error: (error, { quib }) => new UpdateQuibLikeError({ quibHash: quib.hash, error }),
});

export const useDeleteQuibLike = defineWrite({
  optimistic: (tools, { quib }: QuibArgument) => globalQuibs.edit(tools.queryClient, editLike(quib, false)),
  call: async ({ apiClient }, { quib }) => (await apiClient.deleteQuibLike({ quibHash: quib.hash })).data,
  error: (error, { quib }) => new UpdateQuibLikeError({ quibHash: quib.hash, error }),
});

type Viewer = { viewerZun?: number; viewerUsername?: string; viewerDisplayName?: string };

/**
 * `invalidates` puts both zuns through a Set so that no key is built twice. With author 7 and
 * viewer 9 it gives keys for 7 and 9; with author 7 and no viewer zun, the fallback leaves just 7.
 */
export const useCreateRequib = defineWrite({
  optimistic: (tools, { quib, viewerZun, viewerUsername, viewerDisplayName }: QuibArgument & Viewer) => {
    // Any of these may be undefined; `editCreatedRequib` then still raises the count but may leave
    // the list of requibbers alone.
    const viewer = { zun: viewerZun, username: viewerUsername, displayName: viewerDisplayName };
    return globalQuibs.edit(tools.queryClient, editCreatedRequib(quib, viewer));
  },
  call: ({ apiClient }, { quib }) => apiClient.createRequib({ quibHash: quib.hash }),
  // The requib appears on the viewer's profile, and changes a count on the author's.
  invalidates: ({ quib, viewerZun }) =>
    [...new Set([quib.author.zun, viewerZun ?? quib.author.zun])].map(zun => buildUserQuibsKey({ zun })),
  error: (error, { quib }) => new RequibError({ quibHash: quib.hash, zun: quib.author.zun, error }),
});

export const useUndoRequib = defineWrite({
  // The viewer's zun is required here, unlike on creation, since it picks the entry to take out of
  // the requibbers.
  optimistic: (tools, { quib, viewerZun }: QuibArgument & { viewerZun: number }) =>
    globalQuibs.edit(tools.queryClient, editUndoneRequib(quib, viewerZun)),
  call: ({ apiClient }, { quib }) => apiClient.deleteRequib({ quibHash: quib.hash }),
  invalidates: ({ viewerZun }) => [buildUserQuibsKey({ zun: viewerZun })],
});

export const useBookmarkQuib = defineWrite({
  optimistic: (tools, { quib }: QuibArgument) =>
    globalQuibs.edit(tools.queryClient, editBookmark(quib, true)),
  call: ({ apiClient }, { quib }) => apiClient.bookmarkQuib({ quibHash: quib.hash }),
  invalidates: () => [buildBookmarkedQuibsKey()],
});

export const useRemoveQuibBookmark = defineWrite({
  optimistic: (tools, { quib }: QuibArgument) =>
    globalQuibs.edit(tools.queryClient, editBookmark(quib, false)),
  call: ({ apiClient }, { quib }) => apiClient.removeQuibBookmark({ quibHash: quib.hash }),
  invalidates: () => [buildBookmarkedQuibsKey()],
});

export const useTipQuib = defineWrite({
  optimistic: (tools, { quib, zintsAmount }: QuibArgument & { zintsAmount: number }) =>
    globalQuibs.edit(tools.queryClient, editTip(quib, zintsAmount)),
  // The key's scope joins hash and amount: 50 zints on quib `a` gives `tip:a:50`, and 60 gives a
  // different scope.
  call: ({ apiClient }, { quib, zintsAmount }) =>
    withIdempotencyKey(`tip:${quib.hash}:${zintsAmount}`, idempotencyKey =>
      apiClient.tipQuib({ quibHash: quib.hash, zintsAmount, idempotencyKey }),
    ),
});

export const useDeleteQuib = defineWrite({
  // The record stays in the cache, marked as deleted, so lists that still refer to the hash can
  // tell.
  optimistic: (tools, { quib }: QuibArgument) =>
    globalQuibs.edit(tools.queryClient, { hash: quib.hash, deleted: true }),
  // A rejection goes through `acceptMissing` first, so the delete fails only if that handler
  // throws.
  call: ({ apiClient }, { quib }) => apiClient.deleteQuib({ quibHash: quib.hash }).catch(acceptMissing),
  // Two keys are named for a quib without a channel and five for one with a channel, where the
  // author's streak may change too.
  invalidates: ({ quib: { channel, author } }) => [
    buildFeedItemsKey({ feedKey: 'home', feedType: 'default' }),
    buildUserQuibsKey(),
    ...(channel
      ? [
          buildFeedItemsKey({ feedKey: channel.key, feedType: 'default' }),
          buildFeedItemsKey({ feedKey: channel.key, feedType: 'curated' }),
          buildActiveChannelStreakKey({ zun: author.zun }),
        ]
      : []),
  ],
});
