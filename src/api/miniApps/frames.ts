import { editQueryData } from '@/api/cache/editQueryData';
import { globalFrames } from '@/api/cache/globalCaches';
import { type CacheTools, useBound } from '@/api/cache/useBound';
import type { FrameDetails } from '@/api/records/FrameDetails';

export const buildFrameDetailsKey = globalFrames.buildKey;
export const useGloballyCachedFrame = globalFrames.useRead;

const bindMerge =
  ({ queryClient }: CacheTools) =>
  (frame: FrameDetails) =>
    globalFrames.merge(queryClient, frame);

const bindBatchMerge =
  ({ queryClient, usage }: CacheTools) =>
  (frames: readonly FrameDetails[]) =>
    globalFrames.mergeBatch(queryClient, usage, frames);

/** The undo restores the whole previous entry; if there was none, it leaves only the domain. */
const bindUpdate =
  ({ queryClient }: CacheTools) =>
  (updates: Partial<FrameDetails> & { domain: string }) => {
    const queryKey = globalFrames.buildKey(updates);
    const current = queryClient.getQueryData<Partial<FrameDetails>>(queryKey) ?? { domain: updates.domain };
    globalFrames.merge(queryClient, updates);
    return () => editQueryData<Partial<FrameDetails>>(queryClient, queryKey, () => current);
  };

export const useMergeIntoGloballyCachedFrame = () => useBound(bindMerge);
export const useBatchMergeIntoGloballyCachedFrame = () => useBound(bindBatchMerge);
export const useOptimisticallyUpdateFrame = () => useBound(bindUpdate);
