/*
 * Takes the provider through an asset, a link whose token has yet to load, the loaded token and
 * the asset again. Writing to the query cache by hand takes the place of a server's answer, so the
 * test decides when the token arrives.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { buildMintableAssetsKey } from '@/api/zints/mintableAssets';
import {
  MintWithZintsSelectedAssetProvider,
  useMintWithZintsSelectedAsset,
} from './MintWithZintsSelectedAsset';

const asset = { chain: 'base', contractAddress: '0x1', imageAspectRatio: 1, name: 'Chosen' };
const url = 'https://mint.example/token';

it("provides the latest selection, and a link's token only once it has loaded", async () => {
  // With fetching off by default, the link stays without a token until the test writes one.
  const queryClient = new QueryClient({ defaultOptions: { queries: { enabled: false, gcTime: 0 } } });
  const wrapper = ({ children }: PropsWithChildren) => (
    <QueryClientProvider client={queryClient}>
      <MintWithZintsSelectedAssetProvider>{children}</MintWithZintsSelectedAssetProvider>
    </QueryClientProvider>
  );
  const { result } = await renderHook(useMintWithZintsSelectedAsset, { wrapper });

  await act(() => result.current.setSelectedAsset({ asset }));
  expect(result.current.selectedAsset).toEqual(asset);

  await act(() => result.current.setURLToFetchAsset({ url }));
  // Choosing a link has to drop the earlier asset at once, or "Chosen" would be offered for
  // another page's token.
  expect(result.current.selectedAsset).toBeUndefined();

  const nft = {
    chain: 'base',
    contractAddress: '0x2',
    mediaUrl: 'https://a.example/2.png',
    collectionName: 'Linked',
  };
  // Uses the key built for this URL, so the mounted hook picks the data up and renders again.
  await act(() => queryClient.setQueryData(buildMintableAssetsKey({ url }), { asset: nft }));
  expect(result.current.selectedAsset).toMatchObject({
    contractAddress: '0x2',
    name: 'Linked',
    imageUrl: nft.mediaUrl,
    externalLink: url,
  });

  // The link's token is still in the cache here; the asset wins because selecting it drops the
  // URL.
  await act(() => result.current.setSelectedAsset({ asset }));
  expect(result.current.selectedAsset).toEqual(asset);
});
