import { baseRpcUrl } from '@/settings';
import type { RequestArguments } from '@/wallet/adapter';
import { base } from '@/wallet/chains';
import { type EthereumRpc, loadClients } from '@/wallet/rpc/createEthereumRpc';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';

const readBase = async (rpc: EthereumRpc, request: RequestArguments): Promise<unknown> => {
  const transport = baseRpcUrl
    ? (await loadClients()).createTransport({ url: baseRpcUrl, headers: {} })
    : await rpc.getTransport({ chainId: base.id });
  return transport({ chain: base, retryCount: 0 }).request(request);
};

/** Answers JSON-RPC requests about Base. It holds no account and signs nothing. */
export const useReadOnlyBaseProvider = () => {
  const rpc = useEthereumRpc();
  return { request: (request: RequestArguments) => readBase(rpc, request) };
};
