import type { Address } from 'viem';
import type { Effect } from '@/wallet/review/effects';
import { useContractReads } from '@/wallet/rpc/chainReads';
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

/** A token for debts begins like this, and would be cut before the name of what is borrowed. */
const debt = /^(variable|stable)Debt(?=.)/;

/** A page chooses how many tokens it names. */
const maxTokens = 20;

export const readToken = async (client: L2ReadClient, address: Address, chainId: number): Promise<Token> => {
  const [symbol, decimals] = await Promise.all([
    client.readContract({ address, abi, functionName: 'symbol' }),
    readDecimals(client, address),
  ]);
  if (!symbol) throw new Error('Token has no symbol');
  return {
    symbol: assetLabel({ symbol: symbol.replace(debt, '') }, chainId),
    decimals: decimals ?? undefined,
  };
};

/** The names and decimals of a request's tokens, from their contracts: the page itself could say anything. */
export const useTokens = (effects: Effect[], chainId: number): Tokens => {
  const addresses = [
    ...new Set(effects.flatMap(({ token }) => (token ? [token.toLowerCase() as Address] : []))),
  ];
  const tokens = useContractReads(chainId, 'token', addresses.slice(0, maxTokens), (client, address) =>
    readToken(client, address, chainId),
  );
  return Object.fromEntries(
    addresses.map((address, index) => [address, index < maxTokens ? tokens[index] : null]),
  );
};
