import type { Address } from 'viem';
import type { SuccessfulSwapQuote, SwapParameters } from '@/api/records/SwapQuote';
import { findChainDefinition } from '@/wallet/chains';
import { useNativeBalance } from '@/wallet/rpc/chainReads';
import { swapErrorOf } from './formRules';

/** What the wallet lacks for the highest fee: a node refuses a transaction whose sender couldn't pay that. */
export const useShortfall = (
  { sellChainId: chainId = 0, taker }: Partial<SwapParameters>,
  quote: SuccessfulSwapQuote | undefined,
) => {
  const { data: value } = useNativeBalance({ chainId, address: taker as Address });
  const coin = findChainDefinition(chainId)?.nativeCurrency;
  const balance = coin && value !== undefined ? { ...coin, value } : undefined;
  return swapErrorOf({ answer: quote, balance, hasFailed: false })?.message;
};
