import type { Address } from 'viem';
import type { SuccessfulSwapQuote, SwapAmount, SwapParameters } from '@/api/records/SwapQuote';
import { useWalletChainNativeAssetQuery } from '@/api/wallet/chainNativeAsset';
import { findChainDefinition } from '@/wallet/chains';
import { ZERO_ADDRESS } from '@/wallet/positions';
import { useChainRead } from '@/wallet/rpc/chainReads';
import type { L2ReadClient } from '@/wallet/rpc/clients';
import { permit2Address, readAllowance } from '@/wallet/swap/contracts';
import { highestGasOf } from '@/wallet/swap/planSwap';

const refetchInterval = 30_000;

const isPermit2Approved = async (
  client: L2ReadClient,
  { sellToken, sellAmount = '0', taker }: Partial<SwapParameters>,
) =>
  sellToken !== ZERO_ADDRESS &&
  BigInt(sellAmount) <= (await readAllowance(client, sellToken as Address, taker as Address, permit2Address));

/** The most that the gas of a swap and its approvals can cost. A quote could name any fee, and use up more. */
export const useHighestGasFee = (
  swap: Partial<SwapParameters>,
  quote: SuccessfulSwapQuote | undefined,
): SwapAmount | undefined => {
  const { sellChainId: chainId = 0, sellToken, sellAmount, taker } = swap;
  const { data: isApproved = false, isPending } = useChainRead(
    chainId,
    ['isPermit2Approved', sellToken, sellAmount, taker],
    client => isPermit2Approved(client, swap),
  );
  const { data: prices } = useChainRead(chainId, ['feesPerGas'], client => client.estimateFeesPerGas(), {
    refetchInterval,
  });
  const { data: coin } = useWalletChainNativeAssetQuery({ params: { chainId }, query: { refetchInterval } });
  const symbol = findChainDefinition(chainId)?.nativeCurrency.symbol;
  if (!quote || !prices || isPending || !symbol) return undefined;
  return {
    token: {
      chainId,
      chain: quote.price.sell.token.chain,
      address: ZERO_ADDRESS,
      symbol,
      price: coin?.price,
    },
    amount: String(highestGasOf(quote, isApproved) * prices.maxFeePerGas),
  };
};
