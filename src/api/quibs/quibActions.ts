import { type FamilyTools, useFamilyTools } from '@/api/cache/family';
import { globalQuibs } from '@/api/cache/globalCaches';
import { undoOnFailure } from '@/api/cache/undoOnFailure';
import { useInvalidateFeedItems } from '@/api/feed/feedItems';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { RequibError, UpdateQuibLikeError } from '@/errors/errors';
import { generateIdempotencyKey } from '@/utilities/generateIdempotencyKey';
import {
  editBookmark,
  editCreatedRequib,
  editDeleted,
  editLike,
  editTip,
  editUndoneRequib,
  type QuibEdit,
} from './quibEdits';

type QuibArgument = { quib: QuibRecord };

/** Every view of the quib shows the edit at once; a failure of the write, or of what follows it, undoes it. */
const writeOptimistically = <Answer>(
  { queryClient }: FamilyTools,
  { updates, revertUpdates }: QuibEdit,
  write: () => Promise<Answer>,
) => undoOnFailure(write, globalQuibs.update(queryClient, updates, revertUpdates));

const writeLike = async (tools: FamilyTools, quib: QuibRecord, reacted: boolean) => {
  const quibHash = quib.hash;
  try {
    return await writeOptimistically(tools, editLike(quib, reacted), async () => {
      const { data } = reacted
        ? await tools.apiClient.createQuibLike({ quibHash })
        : await tools.apiClient.deleteQuibLike({ quibHash });
      return data;
    });
  } catch (error) {
    throw new UpdateQuibLikeError({ quibHash, error });
  }
};

export const useCreateQuibLike = () => {
  const tools = useFamilyTools();
  return ({ quib }: QuibArgument) => writeLike(tools, quib, true);
};

export const useDeleteQuibLike = () => {
  const tools = useFamilyTools();
  return ({ quib }: QuibArgument) => writeLike(tools, quib, false);
};

type Viewer = { viewerZun?: number; viewerUsername?: string; viewerDisplayName?: string };

export const useCreateRequib = () => {
  const tools = useFamilyTools();
  return async ({ quib, viewerZun, viewerUsername, viewerDisplayName }: QuibArgument & Viewer) => {
    const { apiClient, queryClient } = tools;
    const quibHash = quib.hash;
    const { zun } = quib.author;
    const viewer = { zun: viewerZun, username: viewerUsername, displayName: viewerDisplayName };
    try {
      await writeOptimistically(tools, editCreatedRequib(quib, viewer), async () => {
        await apiClient.createRequib({ quibHash });
        void queryClient.invalidateQueries({ queryKey: ['userQuibs', zun] });
      });
    } catch (error) {
      throw new RequibError({ quibHash, zun, error });
    }
  };
};

export const useUndoRequib = () => {
  const tools = useFamilyTools();
  return ({ quib, viewerZun }: QuibArgument & { viewerZun: number }) =>
    writeOptimistically(tools, editUndoneRequib(quib, viewerZun), async () => {
      await tools.apiClient.deleteRequib({ quibHash: quib.hash });
      void tools.queryClient.invalidateQueries({ queryKey: ['userQuibs', viewerZun] });
    });
};

const writeBookmark = (tools: FamilyTools, quib: QuibRecord, bookmarked: boolean) =>
  writeOptimistically(tools, editBookmark(quib, bookmarked), async () => {
    const quibHash = quib.hash;
    if (bookmarked) await tools.apiClient.bookmarkQuib({ quibHash });
    else await tools.apiClient.removeQuibBookmark({ quibHash });
    void tools.queryClient.invalidateQueries({ queryKey: ['bookmarkedQuibs'] });
  });

export const useBookmarkQuib = () => {
  const tools = useFamilyTools();
  return ({ quib }: QuibArgument) => writeBookmark(tools, quib, true);
};

export const useRemoveQuibBookmark = () => {
  const tools = useFamilyTools();
  return ({ quib }: QuibArgument) => writeBookmark(tools, quib, false);
};

export const useTipQuib = () => {
  const tools = useFamilyTools();
  return ({ quib, zintsAmount }: QuibArgument & { zintsAmount: number }) =>
    writeOptimistically(tools, editTip(quib, zintsAmount), async () => {
      const idempotencyKey = generateIdempotencyKey();
      await tools.apiClient.tipQuib({ quibHash: quib.hash, zintsAmount, idempotencyKey });
    });
};

export const useDeleteQuib = () => {
  const tools = useFamilyTools();
  const invalidateFeedItems = useInvalidateFeedItems();
  return ({ quib }: QuibArgument) =>
    writeOptimistically(tools, editDeleted(quib), async () => {
      const { apiClient, queryClient } = tools;
      await apiClient.deleteQuib({ quibHash: quib.hash });
      void invalidateFeedItems({ feedKey: 'home', feedType: 'default' });
      if (quib.channel) {
        void invalidateFeedItems({ feedKey: quib.channel.key, feedType: 'default' });
        void invalidateFeedItems({ feedKey: quib.channel.key, feedType: 'curated' });
        void queryClient.invalidateQueries({ queryKey: ['activeChannelStreak', quib.author.zun] });
      }
      void queryClient.invalidateQueries({ queryKey: ['userQuibs'] });
    });
};
