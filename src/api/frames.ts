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

/** The undo puts the entry back as it was, whatever the edit named. */
const bindUpdate =
  ({ queryClient }: CacheTools) =>
  (updates: Partial<FrameDetails> & { domain: string }) => {
    const queryKey = globalFrames.buildKey(updates);
    const held = queryClient.getQueryData<FrameDetails>(queryKey);
    globalFrames.merge(queryClient, updates);
    return () => editQueryData<FrameDetails>(queryClient, queryKey, () => held);
  };

export const useMergeIntoGloballyCachedFrame = () => useBound(bindMerge);
export const useBatchMergeIntoGloballyCachedFrame = () => useBound(bindBatchMerge);
export const useOptimisticallyUpdateFrame = () => useBound(bindUpdate);
