/*
 * Finds the NFT behind a URL by having the backend process attachments with an empty text and that
 * URL as the only embed.
 */
import { recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { OpenGraphNft } from '@/api/records/QuibEmbeds';

/** The token at a URL, resolved the same way as a new quib's embeds. */
const mintableAssets = recordFamily<{ asset?: OpenGraphNft }, { url?: string }>({
  key: ({ url }) => compactQueryKey(['mintableAssets', url]),
  fetch: async ({ apiClient }, { url = '' }) => {
    const { data } = await apiClient.processQuibAttachments({ text: '', embeds: [url] });
    // The URL has to match exactly. Without a matching page or NFT the record is still an object,
    // with `asset` undefined.
    const page = data.result.embeds?.urls.find(({ openGraph }) => openGraph.url === url);
    return { asset: page?.openGraph.nft };
  },
});

export const { buildKey: buildMintableAssetsKey } = mintableAssets;

/**
 * Without a URL the query is disabled.
 */
export const useMintableAsset = ({ url }: { url?: string }) =>
  mintableAssets.useNonSuspense({ url }, { enabled: !!url });
