import { bytesToHex, randomBytes } from '@noble/hashes/utils';
import type { Address } from 'viem';
import type { SuccessfulSwapQuote, SwapAmount, SwapParameters } from '@/api/records/SwapQuote';
import { useWalletChainNativeAssetQuery } from '@/api/wallet/chainNativeAsset';
import { findChainDefinition, isOpStack } from '@/wallet/chains';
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

/** In bytes. */
const sampleSize = 1000;

/** Some chains charge for the bytes of a transaction besides its gas. Random ones can't be compressed, so they cost most. */
const readPrices = async (client: L2ReadClient, chainId: number, taker: Address) => {
  const data = `0x${bytesToHex(randomBytes(sampleSize))}` as const;
  const [{ maxFeePerGas }, feeOfSample] = await Promise.all([
    client.estimateFeesPerGas(),
    isOpStack(chainId) ? client.estimateL1Fee({ account: taker, to: taker, data }) : 0n,
  ]);
  return { gas: maxFeePerGas, byte: feeOfSample / BigInt(sampleSize) };
};

/** Their hex digits are two to a byte, and the names around them make up for signatures and an approval. */
const mostBytesOf = ({ steps }: SuccessfulSwapQuote) => BigInt(JSON.stringify(steps ?? []).length) / 2n;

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
  const { data: prices } = useChainRead(
    chainId,
    ['swapPrices'],
    client => readPrices(client, chainId, taker as Address),
    { refetchInterval },
  );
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
    amount: String(highestGasOf(quote, isApproved) * prices.gas + mostBytesOf(quote) * prices.byte),
  };
};
