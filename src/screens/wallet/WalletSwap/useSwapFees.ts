import type { Address } from 'viem';
import type { SuccessfulSwapQuote, SwapParameters } from '@/api/records/SwapQuote';
import { findChainDefinition } from '@/wallet/chains';
import { withHeadroom } from '@/wallet/fees/estimateGas';
import { useChainRead, useNativeBalance } from '@/wallet/rpc/chainReads';
import { approvalGasLimitOf, gasLimitOf } from '@/wallet/swap/planSwap';
import { fundsError } from './formRules';

/**
 * The most that each gas may cost. A minute may pass until all is mined, so there is room for the price to rise. A node
 * refuses a transaction whose sender couldn't pay its limits, so this also tells what the wallet lacks for them.
 */
export const useSwapFees = (
  { sellChainId: chainId, taker }: SwapParameters,
  quote: SuccessfulSwapQuote | undefined,
) => {
  const { data: estimate } = useChainRead(chainId, ['feesPerGas'], client => client.estimateFeesPerGas(), {
    refetchInterval: 30_000,
  });
  const { data: value } = useNativeBalance({ chainId, address: taker as Address });
  const coin = findChainDefinition(chainId)?.nativeCurrency;
  if (!quote || !estimate || !coin || value === undefined) return undefined;
  const shortfallOf = (fee: bigint) => fundsError(quote.price.sell, fee, { ...coin, value });
  const gas = gasLimitOf(quote);
  // An approval may leave less for the swap.
  const gasOfAll = quote.steps?.length === 1 ? gas : gas + approvalGasLimitOf(quote);
  return {
    fees: withHeadroom(estimate, price => !shortfallOf(gasOfAll * price)),
    shortfall: shortfallOf(gas * estimate.maxFeePerGas)?.message,
  };
};
