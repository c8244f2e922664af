// The client library is large: load this module with `await import`, and import only types from it elsewhere.
import {
  type Account,
  type Address,
  type Chain,
  createPublicClient,
  createWalletClient,
  custom,
  http,
} from 'viem';
import { publicActionsL2 } from 'viem/op-stack';
import type { BoundWalletClient, EthereumProvider } from '@/wallet/adapter';

export type RpcEndpoint = { url: string; headers: Record<string, string> };

/** Without an endpoint, requests go to the chain's public one. */
export const createTransport = (endpoint: RpcEndpoint | undefined, signal?: AbortSignal) =>
  http(endpoint?.url, { fetchOptions: { headers: endpoint?.headers, signal } });

/** The library's default suits Ethereum's blocks; most of the wallet's chains make one every second or two. */
const pollingInterval = 1000;

export const createReadClient = (chain: Chain, endpoint: RpcEndpoint | undefined, signal?: AbortSignal) =>
  createPublicClient({ chain, transport: createTransport(endpoint, signal), pollingInterval });

export const createL2ReadClient = (...parameters: Parameters<typeof createReadClient>) =>
  createReadClient(...parameters).extend(publicActionsL2());

export type ReadClient = ReturnType<typeof createReadClient>;
export type L2ReadClient = ReturnType<typeof createL2ReadClient>;

export const createProviderClient = (
  chain: Chain,
  account: Address | Account,
  request: EthereumProvider['request'],
): BoundWalletClient =>
  // A retry could ask the user again, or pay twice.
  createWalletClient({ chain, account, transport: custom({ request }, { retryCount: 0 }) });
