import { useState } from 'react';
import type { OpenGraphNft } from '@/api/records/QuibEmbeds';
import { useMintableAsset } from '@/api/zints/mintableAssets';
import { createStateContext } from '@/utilities/createStateContext';

/** What can be minted and paid for in zints. */
export type MintWithZintsAsset = {
  chain: string;
  contractAddress: string;
  tokenId?: string;
  imageUrl?: string;
  imageFallbackUrl?: string;
  imageAspectRatio: number;
  name?: string;
  externalLink?: string;
  domain?: string;
};

type MintWithZintsSelectedAsset = {
  selectedAsset?: MintWithZintsAsset;
  /** The selected URL shows no token, or could not be read. */
  isAssetMissing?: boolean;
  setSelectedAsset: (selection: { asset: MintWithZintsAsset }) => void;
  selectedMintToAddress?: string;
  setSelectedMintToAddress: (selection: { address: string }) => void;
  /** Selects the token at this URL once it has been fetched. */
  setURLToFetchAsset: (selection: { url: string }) => void;
};

/** Either an asset or a URL, never both, so that a link can't show the previously selected asset. */
type Selection = { asset?: MintWithZintsAsset; url?: string };

const assetOf = (url: string | undefined, nft: OpenGraphNft | undefined): MintWithZintsAsset | undefined => {
  if (!url || !nft) return undefined;
  const { chain, contractAddress, tokenId, mediaUrl, collectionName } = nft;
  return {
    chain,
    contractAddress,
    tokenId,
    imageUrl: mediaUrl,
    imageFallbackUrl: mediaUrl,
    imageAspectRatio: 1,
    name: collectionName,
    externalLink: url,
  };
};

const useMintWithZintsSelectedAssetState = (): MintWithZintsSelectedAsset => {
  const [selection, setSelection] = useState<Selection>({});
  const [selectedMintToAddress, setMintToAddress] = useState<string>();
  const { data, isFetched, isFetching, refetch } = useMintableAsset({ url: selection.url });
  const assetOfPage = assetOf(selection.url, data?.asset);
  return {
    selectedAsset: assetOfPage ?? selection.asset,
    isAssetMissing: !!selection.url && !assetOfPage && isFetched && !isFetching,
    setSelectedAsset: setSelection,
    selectedMintToAddress,
    setSelectedMintToAddress: ({ address }) => setMintToAddress(address),
    setURLToFetchAsset: ({ url }) => {
      // An earlier read of the same link may have failed.
      if (url === selection.url && !assetOfPage) void refetch();
      setSelection({ url });
    },
  };
};

export const [MintWithZintsSelectedAssetProvider, useMintWithZintsSelectedAsset] =
  createStateContext<MintWithZintsSelectedAsset>(useMintWithZintsSelectedAssetState, {
    setSelectedAsset: () => {},
    setSelectedMintToAddress: () => {},
    setURLToFetchAsset: () => {},
  });
