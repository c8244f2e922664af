import type { Address } from 'viem';
import type { Effect } from '@/wallet/review/effects';
import { useChainRead } from '@/wallet/rpc/chainReads';
import type { L2ReadClient } from '@/wallet/rpc/clients';
import type { Token, Tokens } from './assetRows';
import { assetLabel } from './texts';

const view = { type: 'function', stateMutability: 'view', inputs: [] } as const;
const abi = [
  { ...view, name: 'symbol', outputs: [{ type: 'string' }] },
  { ...view, name: 'decimals', outputs: [{ type: 'uint8' }] },
] as const;

/** A page chooses how many tokens it names. */
const maxTokens = 20;

/** The largest `uint8`. */
const maxDecimals = 255;

/** Whether the contract itself failed to answer, rather than the connection to its chain. */
const isUnanswered = (error: { cause?: { name?: string } }) =>
  ['ContractFunctionRevertedError', 'ContractFunctionZeroDataError'].includes(error.cause?.name ?? '');

/** Undefined when the contract can't be read. */
export const readToken = async (
  client: L2ReadClient,
  address: Address,
  chainId: number,
): Promise<Token | undefined> => {
  const contract = { address, abi } as const;
  const [symbol, decimals] = await Promise.allSettled([
    client.readContract({ ...contract, functionName: 'symbol' }),
    client.readContract({ ...contract, functionName: 'decimals' }),
  ]);
  if (symbol.status === 'rejected' || !symbol.value) return undefined;
  const label = assetLabel({ symbol: symbol.value }, chainId);
  // The client library doesn't hold a contract to the type, and an amount with a billion digits ends the app.
  if (decimals.status === 'fulfilled')
    return decimals.value <= maxDecimals ? { symbol: label, decimals: decimals.value } : undefined;
  return isUnanswered(decimals.reason) ? { symbol: label } : undefined;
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
