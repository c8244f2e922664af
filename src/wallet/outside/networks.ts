/*
 * Decides whether a wallet app must first be told of a chain, and builds the request that tells
 * it. What a wallet app knows is a fixed list plus the chains added on this device, stored for
 * each wallet type. A caller checks knowsNetwork, sends addChainRequest and calls rememberNetwork
 * once that succeeds.
 */
import { storage } from '@/storage/syncStorage';
import type { OutsideWalletType } from '@/wallet/adapter';
import { findChainDefinition, getChainDefinition } from '@/wallet/chains';
import { toQuantity } from '@/wallet/hex';

/** The chains that each wallet app knows without being told. */
const supportedNetworkIds: Record<OutsideWalletType, readonly number[]> = {
  coinbase: [1, 42161, 43114, 8453, 56, 250, 100, 10, 137, 7000, 7777777],
  rainbow: [1, 8453, 10, 42161, 7777777, 81457, 33139, 137, 43114, 666666666, 57073, 1996, 1625, 80094, 56],
};

export const publicRpcUrlOf = (chainId: number) => {
  const url = findChainDefinition(chainId)?.rpcUrls.default.http[0];
  if (!url) throw new Error(`RPC for chainId ${chainId} not found`);
  return url;
};

const keyOf = (type: OutsideWalletType) => `mwp-provider.custom-networks.${type}`;

/**
 * The stored text '2741,5000' reads as [2741, 5000]; with nothing stored the list is empty.
 */
const addedNetworks = (type: OutsideWalletType) =>
  storage.getString(keyOf(type))?.split(',').map(Number) ?? [];

export const knowsNetwork = (type: OutsideWalletType, chainId: number) =>
  supportedNetworkIds[type].includes(chainId) || addedNetworks(type).includes(chainId);

/**
 * Doesn't look for duplicates, so call it only for a chain that knowsNetwork denies.
 */
export const rememberNetwork = (type: OutsideWalletType, chainId: number) =>
  storage.set(keyOf(type), [...addedNetworks(type), chainId].join(','));

export const addChainRequest = (chainId: number) => {
  const { name, nativeCurrency, rpcUrls, blockExplorers } = getChainDefinition(chainId);
  const chain = {
    chainId: toQuantity(chainId),
    chainName: name,
    nativeCurrency,
    rpcUrls: rpcUrls.default.http,
    blockExplorerUrls: blockExplorers && [blockExplorers.default.url],
  };
  return { method: 'wallet_addEthereumChain', params: [chain] };
};
