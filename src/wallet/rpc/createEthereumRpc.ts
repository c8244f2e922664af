import type { Chain } from 'viem';
import { logInDevOnly } from '@/errors/devLog';
import { baseRpcUrl, serverConfiguration } from '@/settings';
import { base } from '@/wallet/chains';
import type { RpcEndpoint } from './clients';

export const loadClients = () => import('./clients');

/** Clients that read through the backend's proxy. They are promises because their library loads on first use. */
export const createEthereumRpc = (authTokenSecret: string | undefined) => {
  const endpointOf = (chainId: number): RpcEndpoint | undefined => {
    if (!authTokenSecret) {
      logInDevOnly('No authToken, falling back to public eth rpc transport');
      return undefined;
    }
    return {
      url: `${serverConfiguration.baseApiUrl}/${chainId}/eth-rpc`,
      headers: { Authorization: `Bearer ${authTokenSecret}` },
    };
  };

  return {
    getTransport: async ({ chainId }: { chainId: number }) =>
      (await loadClients()).createTransport(endpointOf(chainId)),
    getPublicClient: async ({ chain }: { chain: Chain }) =>
      (await loadClients()).createReadClient(chain, endpointOf(chain.id)),
    /** Reads Base through the build's own RPC URL, if it has one. */
    getBaseReader: async () =>
      (await loadClients()).createReadClient(
        base,
        baseRpcUrl ? { url: baseRpcUrl, headers: {} } : endpointOf(base.id),
      ),
    /** Adds the layer-1 fee estimates of OP-stack chains. */
    getL2PublicClient: async ({ chain, signal }: { chain: Chain; signal?: AbortSignal }) =>
      (await loadClients()).createL2ReadClient(chain, endpointOf(chain.id), signal),
  };
};

export type EthereumRpc = ReturnType<typeof createEthereumRpc>;
