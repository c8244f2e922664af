import { useQueries, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { Address } from 'viem';
import { registerQueryDefaults } from '@/api/cache/queryDefaults';
import { yieldToEvents } from '@/utilities/scheduling';
import { getChainDefinition } from '@/wallet/chains';
import type { L2ReadClient } from './clients';
import type { EthereumRpc } from './createEthereumRpc';
import { useEthereumRpc } from './EthereumRpc';

const family = 'chainRead';

const retryInterval = 5_000;

const constant = { staleTime: Number.POSITIVE_INFINITY, gcTime: Number.POSITIVE_INFINITY };

// An old fee or balance is wrong rather than merely stale. A failure is told at once: the RPC client has already retried.
registerQueryDefaults([family], { persist: 'never', staleTime: 0, gcTime: 0, retry: false });

/**
 * A read that has failed is repeated until it succeeds. One that nobody waits for any more ends, since only a few
 * connections are open at a time.
 */
const queryOf = <Data>(
  { getL2PublicClient }: EthereumRpc,
  chainId: number,
  key: unknown[],
  read: (client: L2ReadClient) => Promise<Data>,
  refetchInterval: number | false = false,
) => ({
  queryKey: [family, chainId, ...key],
  queryFn: async ({ signal }: { signal: AbortSignal }) =>
    read(await getL2PublicClient({ chain: getChainDefinition(chainId), signal })),
  refetchInterval: ({ state }: { state: { error: unknown } }) =>
    state.error ? retryInterval : refetchInterval,
});

export const useChainRead = <Data>(
  chainId: number,
  key: unknown[],
  read: (client: L2ReadClient) => Promise<Data>,
  {
    refetchInterval,
    enabled,
    isConstant,
  }: {
    refetchInterval?: number;
    enabled?: boolean;
    /** It can't change, so that one read is enough. */
    isConstant?: boolean;
  } = {},
) => {
  const { data, error, isPending } = useQuery({
    ...queryOf(useEthereumRpc(), chainId, key, read, refetchInterval),
    enabled,
    ...(isConstant && constant),
  });
  // The query forgets its failure while it repeats the read, and what a page says of it would come and go.
  const [failure, setFailure] = useState(error);
  if (!isPending && error !== failure) setFailure(error);
  return { data, error: failure, isPending: isPending && !failure };
};

/**
 * What is constant about each contract: undefined while it is read, and null from a failure until a later success. A slow
 * one holds up no other, nor what else is asked for at the same time, such as a scan.
 */
export const useContractReads = <Data>(
  chainId: number,
  name: string,
  addresses: Address[],
  read: (client: L2ReadClient, address: Address) => Promise<Data>,
) => {
  const rpc = useEthereumRpc();
  const results = useQueries({
    queries: addresses.map(address => ({
      ...queryOf(rpc, chainId, [name, address], async client => {
        await yieldToEvents();
        return read(client, address);
      }),
      ...constant,
    })),
  });
  return results.map(({ data, errorUpdateCount }) => data ?? (errorUpdateCount ? null : undefined));
};

/** An account's balance of a chain's own coin, kept fresh while the caller is mounted. */
export const useNativeBalance = ({
  chainId,
  address,
  enabled = true,
}: {
  chainId: number;
  address: Address;
  enabled?: boolean;
}) =>
  useChainRead(chainId, ['balance', address], client => client.getBalance({ address }), {
    refetchInterval: 20_000,
    enabled,
  });
