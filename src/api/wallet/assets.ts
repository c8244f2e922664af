/*
 * Keeps one global cache entry per asset key and exports the hooks that merge into it or update
 * it.
 */
import { createGlobalCache } from '@/api/cache/globalCache';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { AssetMetadata } from '@/api/records/Wallet';

type Asset = Partial<AssetMetadata> & { key: string };

const globalAssets = createGlobalCache<Asset, { key?: string }>({
  buildKey: identity => compactQueryKey(['globallyCachedAsset', identity?.key]),
  identify: ({ key }) => ({ key }),
  // Having its key is enough, even if other metadata is still absent.
  isWhole: asset => asset.key !== undefined,
  retention: 600_000,
});

export const useMergeIntoGloballyCachedAsset = globalAssets.useMerge;
export const useOptimisticallyUpdateAsset = globalAssets.useUpdate;
