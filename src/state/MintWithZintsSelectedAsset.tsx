import { useState } from 'react';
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
  zintsActionText?: string;
  domain?: string;
};

type MintWithZintsSelectedAsset = {
  selectedAsset?: MintWithZintsAsset;
  setSelectedAsset: (selection: { asset: MintWithZintsAsset }) => void;
  selectedMintToAddress?: string;
  setSelectedMintToAddress: (selection: { address: string }) => void;
  /** Selects the token at this URL once it has been fetched. */
  setURLToFetchAsset: (selection: { url: string }) => void;
};

/** Either an asset or a URL, never both, so that a link can't show the previously selected asset. */
type Selection = { asset?: MintWithZintsAsset; url?: string };

const useAssetOfPage = (url: string | undefined): MintWithZintsAsset | undefined => {
  const nft = useMintableAsset({ url }).data?.asset;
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
  const assetOfPage = useAssetOfPage(selection.url);
  return {
    selectedAsset: assetOfPage ?? selection.asset,
    setSelectedAsset: setSelection,
    selectedMintToAddress,
    setSelectedMintToAddress: ({ address }) => setMintToAddress(address),
    setURLToFetchAsset: setSelection,
  };
};

export const [MintWithZintsSelectedAssetProvider, useMintWithZintsSelectedAsset] =
  createStateContext<MintWithZintsSelectedAsset>(useMintWithZintsSelectedAssetState, {
    setSelectedAsset: () => {},
    setSelectedMintToAddress: () => {},
    setURLToFetchAsset: () => {},
  });
