import type { Address } from 'viem';
import { findChainByKey, findChainDefinition } from '@/wallet/chains';
import { isNative, ZERO_ADDRESS } from '@/wallet/positions';
import { ETHER_DECIMALS } from '@/wallet/tokenAmounts';
import { useChainRead } from './chainReads';
import type { ReadClient } from './clients';

const abi = [
  {
    type: 'function',
    name: 'decimals',
    stateMutability: 'view',
    inputs: [],
    outputs: [{ type: 'uint8' }],
  },
  {
    type: 'function',
    name: 'symbol',
    stateMutability: 'view',
    inputs: [],
    outputs: [{ type: 'string' }],
  },
] as const;

/** The largest `uint8`. */
const maxDecimals = 255;

/** Whether the contract itself failed to answer, rather than the connection to its chain. */
const isUnanswered = (error: { cause?: { name?: string } }) =>
  ['ContractFunctionRevertedError', 'ContractFunctionZeroDataError'].includes(error.cause?.name ?? '');

/** Null for a contract without decimals. */
export const readDecimals = async (
  client: Pick<ReadClient, 'readContract'>,
  address: Address,
): Promise<number | null> => {
  const decimals = await client.readContract({ address, abi, functionName: 'decimals' }).catch(error => {
    if (isUnanswered(error)) return null;
    throw error;
  });
  // The client library doesn't hold a contract to the type, and an amount with a billion digits ends the app.
  if (decimals !== null && decimals > maxDecimals) throw new Error('Token has too many decimals');
  return decimals;
};

/** In characters. */
const longestSymbol = 20;

const readNames = async (client: Pick<ReadClient, 'readContract'>, address: Address) => {
  const [decimals, symbol] = await Promise.all([
    readDecimals(client, address),
    // Some old tokens have it in another form.
    client.readContract({ address, abi, functionName: 'symbol' }).catch(() => ''),
  ]);
  return { decimals, symbol: symbol.slice(0, longestSymbol) };
};

type Token = { chain: string; address?: string; decimals?: number; symbol?: string };

/**
 * A token's decimals as its contract has them: with the wrong ones from elsewhere, the same digits are another amount.
 * Undefined until they are known. They never change, so a form that reads them early spares its review the wait.
 *
 * Its symbol is for what leaves the wallet: 3 ETH could be listed as 3 USDC. The contract of a token that is worth
 * something tells the truth. That of a worthless one may not, so it says nothing about what is bought.
 */
export const useTokenFacts = (token: Token | undefined) => {
  const { chain, address = '', decimals = ETHER_DECIMALS, symbol } = token ?? {};
  const chainId = findChainByKey(chain ?? '')?.id;
  const isCoin = isNative({ address }) || address === ZERO_ADDRESS;
  const { data } = useChainRead(
    chainId ?? 0,
    ['tokenFacts', address.toLowerCase()],
    client => readNames(client, address as Address),
    { enabled: !!chainId && !isCoin, isConstant: true },
  );
  if (isCoin)
    return {
      decimals: ETHER_DECIMALS,
      symbol: findChainDefinition(chainId ?? 0)?.nativeCurrency.symbol ?? symbol,
    };
  return data && { decimals: data.decimals ?? decimals, symbol: data.symbol || symbol };
};
