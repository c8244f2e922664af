import type { SuccessfulSwapQuote, SwapAmount } from '@/api/records/SwapQuote';
import { useWalletChainNativeAssetQuery } from '@/api/wallet/chainNativeAsset';
import { findChainDefinition } from '@/wallet/chains';
import { ZERO_ADDRESS } from '@/wallet/positions';
import { useChainRead } from '@/wallet/rpc/chainReads';
import { gasLimitOf } from '@/wallet/swap/planSwap';

const refetchInterval = 30_000;

/** The most that the swap's gas can cost. A quote could name any fee, and use up more. */
export const useHighestGasFee = (
  chainId: number,
  quote: SuccessfulSwapQuote | undefined,
): SwapAmount | undefined => {
  const { data: prices } = useChainRead(chainId, ['feesPerGas'], client => client.estimateFeesPerGas(), {
    refetchInterval,
  });
  const { data: coin } = useWalletChainNativeAssetQuery({ params: { chainId }, query: { refetchInterval } });
  const symbol = findChainDefinition(chainId)?.nativeCurrency.symbol;
  if (!quote || !prices || !symbol) return undefined;
  return {
    token: {
      chainId,
      chain: quote.price.sell.token.chain,
      address: ZERO_ADDRESS,
      symbol,
      price: coin?.price,
    },
    amount: String(gasLimitOf(quote) * prices.maxFeePerGas),
  };
};
