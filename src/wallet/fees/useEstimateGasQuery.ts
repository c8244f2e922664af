import { useQuery } from '@tanstack/react-query';
import type { Address, Hex } from 'viem';
import { registerQueryDefaults } from '@/api/cache/queryDefaults';
import { useWalletChainNativeAssetQuery } from '@/api/wallet/chainNativeAsset';
import { getChainDefinition, isOpStack } from '@/wallet/chains';
import type { L2ReadClient } from '@/wallet/rpc/clients';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import { feeView } from './feeView';

const family = 'chainRead';

// An old fee or balance is wrong rather than merely stale, and the RPC client has already retried.
registerQueryDefaults([family], { persist: 'never', staleTime: 0, gcTime: 0, retry: false });

const useChainRead = <Data>(
  chainId: number,
  key: unknown[],
  read: (client: L2ReadClient) => Promise<Data>,
  options?: { refetchInterval?: number; enabled?: boolean },
) => {
  const { getL2PublicClient } = useEthereumRpc();
  const { data, error, isPending } = useQuery({
    queryKey: [family, chainId, ...key],
    queryFn: async () => read(await getL2PublicClient({ chain: getChainDefinition(chainId) })),
    ...options,
  });
  return { data, error, isPending };
};

type FeeRequest = { chainId: number; account: Address; to?: Address; data?: Hex; value?: bigint };

/** The fee of a transaction and whether the account can pay it, kept fresh while the caller is mounted. */
export const useEstimateGasQuery = ({ chainId, account, to, data, value }: FeeRequest) => {
  const request = { account, to, data, value };
  const requestKey = [account, to, data, String(value)];
  const hasL1Fee = isOpStack(chainId);

  const nativeAsset = useWalletChainNativeAssetQuery({ params: { chainId } }).data;
  const feesPerGas = useChainRead(chainId, ['feesPerGas'], client => client.estimateFeesPerGas(), {
    refetchInterval: 10_000,
  });
  const gas = useChainRead(chainId, ['gas', ...requestKey], client => client.estimateGas(request));
  const balance = useChainRead(
    chainId,
    ['balance', account],
    client => client.getBalance({ address: account }),
    {
      refetchInterval: 20_000,
    },
  );
  const l1Fee = useChainRead(
    chainId,
    ['l1Fee', ...requestKey],
    client => client.estimateL1Fee({ ...request, chain: client.chain }),
    { refetchInterval: 10_000, enabled: hasL1Fee },
  );

  return feeView({
    value,
    nativeAsset,
    feesPerGas,
    gas,
    balance: balance.data,
    l1Fee: hasL1Fee ? l1Fee : undefined,
  });
};
