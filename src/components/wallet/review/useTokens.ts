import type { Address } from 'viem';
import type { Effect } from '@/wallet/review/effects';
import { useChainRead } from '@/wallet/rpc/chainReads';
import type { L2ReadClient } from '@/wallet/rpc/clients';
import { readDecimals } from '@/wallet/rpc/tokenDecimals';
import type { Token, Tokens } from './assetRows';
import { assetLabel } from './texts';

const abi = [
  {
    type: 'function',
    name: 'symbol',
    stateMutability: 'view',
    inputs: [],
    outputs: [{ type: 'string' }],
  },
] as const;

/** A page chooses how many tokens it names. */
const maxTokens = 20;

/** Undefined when the contract can't be read. */
export const readToken = async (
  client: L2ReadClient,
  address: Address,
  chainId: number,
): Promise<Token | undefined> => {
  const [symbol, decimals] = await Promise.allSettled([
    client.readContract({ address, abi, functionName: 'symbol' }),
    readDecimals(client, address),
  ]);
  if (symbol.status === 'rejected' || !symbol.value || decimals.status === 'rejected') return undefined;
  return {
    symbol: assetLabel({ symbol: symbol.value }, chainId),
    decimals: decimals.value ?? undefined,
  };
};

/** The names and decimals of a request's tokens, from their contracts: the page itself could say anything. */
export const useTokens = (effects: Effect[], chainId: number): Tokens => {
  const addresses = [
    ...new Set(effects.flatMap(({ token }) => (token ? [token.toLowerCase() as Address] : []))),
  ].slice(0, maxTokens);
  const { data = {} } = useChainRead(
    chainId,
    ['tokens', ...addresses],
    async client => {
      const tokens = await Promise.all(addresses.map(address => readToken(client, address, chainId)));
      return Object.fromEntries(
        addresses.flatMap((address, index) => (tokens[index] ? [[address, tokens[index]]] : [])),
      );
    },
    { enabled: !!addresses.length },
  );
  return data;
};
