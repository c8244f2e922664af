import type { InfiniteData } from '@tanstack/react-query';
import { editQueryData } from '@/api/cache/editQueryData';
import { callHook, type FamilyTools, useFamilyTools } from '@/api/cache/family';
import { globalQuibs, globalUsers } from '@/api/cache/globalCaches';
import { undoOnFailure } from '@/api/cache/undoOnFailure';
import { useInvalidateFeedItems, useRemoveQuibFromFeed } from '@/api/feed/feedItems';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { UpdateUserVisibilityError } from '@/errors/errors';
import { reportingQuibsHelpUrl } from '@/settings';

const channelFeedTypes = ['default', 'curated', 'priority', 'members'];

const useInvalidateChannelFeeds = () => {
  const invalidateFeedItems = useInvalidateFeedItems();
  return (channelKey: string) => {
    for (const feedType of channelFeedTypes) void invalidateFeedItems({ feedKey: channelKey, feedType });
  };
};

export const usePinQuib = () => {
  const { apiClient } = useFamilyTools();
  const invalidateChannelFeeds = useInvalidateChannelFeeds();
  return async ({
    quibHash,
    notifyChannelMembers,
    channelKey,
  }: {
    quibHash: string;
    notifyChannelMembers?: boolean;
    channelKey: string;
  }) => {
    await apiClient.boostQuib({ quibHash, notifyChannelMembers });
    invalidateChannelFeeds(channelKey);
  };
};

export const useUnpinQuib = () => {
  const { apiClient } = useFamilyTools();
  const invalidateChannelFeeds = useInvalidateChannelFeeds();
  return async ({ quibHash, channelKey }: { quibHash: string; channelKey: string }) => {
    await apiClient.removeQuibBoost({ quibHash });
    invalidateChannelFeeds(channelKey);
  };
};

type QuibPage = { result: { quibs: QuibRecord[] }; next?: { cursor?: string } };

const newestFirst = (quibs: readonly QuibRecord[]) =>
  quibs.toSorted((one, other) => other.timestamp - one.timestamp);

const pinnedFirst = (quibs: readonly QuibRecord[], pinned: QuibRecord) =>
  quibs.some(({ hash }) => hash === pinned.hash)
    ? [{ ...pinned, pinned: true }, ...quibs.filter(({ hash }) => hash !== pinned.hash)]
    : [...quibs];

/** Orders every loaded page of the lists on a user's profile anew. */
const arrangeProfilePages = (
  { queryClient }: FamilyTools,
  zun: number,
  arrange: (newestFirst: QuibRecord[]) => QuibRecord[],
) => {
  for (const list of ['userQuibs', 'userQuibsAndReplies']) {
    editQueryData<InfiniteData<QuibPage>>(
      queryClient,
      [list, zun],
      data =>
        data && {
          ...data,
          pages: data.pages.map(({ next, result }) => ({
            next,
            result: { quibs: arrange(newestFirst(result.quibs)) },
          })),
        },
    );
  }
};

export const usePinQuibOnUserProfile = () => {
  const tools = useFamilyTools();
  return async ({ quib }: { quib: QuibRecord }) => {
    const { apiClient, queryClient } = tools;
    const { hash } = quib;
    arrangeProfilePages(tools, quib.author.zun, quibs => {
      for (const earlier of quibs) {
        if (earlier.pinned) globalQuibs.update(queryClient, { hash: earlier.hash, pinned: false });
      }
      return pinnedFirst(quibs, quib);
    });
    const revert = globalQuibs.update(queryClient, { hash, pinned: true }, { hash, pinned: false });
    await undoOnFailure(() => apiClient.pinQuibOnUserProfile({ quibHash: hash }), revert);
  };
};

export const useUnpinQuibOnUserProfile = () => {
  const tools = useFamilyTools();
  return async ({ quib: { hash, author } }: { quib: QuibRecord }) => {
    const { apiClient, queryClient } = tools;
    const revert = globalQuibs.update(queryClient, { hash, pinned: false }, { hash, pinned: true });
    arrangeProfilePages(tools, author.zun, quibs => quibs);
    await undoOnFailure(() => apiClient.unpinQuibOnUserProfile({ quibHash: hash }), revert);
  };
};

type Visibility = { invisible: boolean; blocking?: boolean };

const writeVisibility = async <Answer>(
  { queryClient }: FamilyTools,
  { targetZun: zun, quibHash: hash }: { targetZun: number; quibHash: string },
  viewerContext: Visibility,
  previous: Visibility,
  write: () => Promise<{ data: Answer }>,
) => {
  const revertUser = globalUsers.update(
    queryClient,
    { zun, viewerContext },
    { zun, viewerContext: previous },
  );
  const revertQuib = globalQuibs.update(
    queryClient,
    { hash, author: { zun, viewerContext } },
    { hash, author: { zun, viewerContext: previous } },
  );
  try {
    return (await undoOnFailure(write, revertUser, revertQuib)).data;
  } catch (error) {
    throw new UpdateUserVisibilityError({ error });
  }
};

/** Mutes the author of a quib, or blocks them. */
export const useMarkInvisibleFromQuib = () => {
  const tools = useFamilyTools();
  return (target: { targetZun: number; quibHash: string; block: boolean }) => {
    const { targetZun, block } = target;
    return writeVisibility(
      tools,
      target,
      { invisible: true, blocking: block },
      { invisible: false, blocking: false },
      () => tools.apiClient.limitVisibility({ targetZun, block }),
    );
  };
};

export const useMarkVisibleFromQuib = () => {
  const tools = useFamilyTools();
  return (target: { targetZun: number; quibHash: string }) =>
    writeVisibility(tools, target, { invisible: false }, { invisible: true }, () =>
      tools.apiClient.removeVisibilityRestrictions({ targetZun: target.targetZun }),
    );
};

/** Hides a quib from its channel. */
export const useDownvoteQuib = () => {
  const { apiClient } = useFamilyTools();
  const removeQuibFromFeed = useRemoveQuibFromFeed();
  return async ({
    quibHash,
    channelKey,
    downvote,
    isWarning = false,
  }: {
    quibHash: string;
    channelKey?: string;
    downvote: boolean;
    isWarning?: boolean;
  }) => {
    await apiClient.downvoteQuib({ quibHash, downvote, isWarning });
    if (!downvote || !channelKey) return;
    removeQuibFromFeed({ feedKey: channelKey, feedType: 'default', quibHash });
    removeQuibFromFeed({ feedKey: channelKey, feedType: 'curated', quibHash });
  };
};

/** Asks for fewer quibs like this one. */
export const useRecordQuibFeedback = callHook('recordQuibFeedback');

export const reportQuibOptions = [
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

type ReportReason = (typeof reportQuibOptions)[number]['id'];

export const useReportQuib = () => {
  const { apiClient } = useFamilyTools();
  return {
    reportQuibOptions,
    learnMoreUrl: reportingQuibsHelpUrl,
    reportQuib: async ({ quibHash, reason }: { quibHash: string; reason: ReportReason }) => {
      await apiClient.reportQuib({ quibHash, reason });
    },
  };
};

/** Lets an action that the user installed work on a quib. */
export const usePostQuibAction = () => {
  const { apiClient } = useFamilyTools();
  return async (body: { quibHash: string; quibZun: number; quibActionPostUrl: string }) =>
    (await apiClient.postQuibAction(body)).data.result;
};

export const useScrapeEmbed = callHook('scrapeEmbed');
