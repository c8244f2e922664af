import { bytesToHex, randomBytes } from '@noble/hashes/utils';
import type { Address } from 'viem';
import type { SuccessfulSwapQuote, SwapAmount, SwapParameters } from '@/api/records/SwapQuote';
import { useWalletChainNativeAssetQuery } from '@/api/wallet/chainNativeAsset';
import { findChainDefinition, isOpStack } from '@/wallet/chains';
import { type Fees, withHeadroom } from '@/wallet/fees/estimateGas';
import { ZERO_ADDRESS } from '@/wallet/positions';
import { useChainRead, useNativeBalance } from '@/wallet/rpc/chainReads';
import type { L2ReadClient } from '@/wallet/rpc/clients';
import { readAllowance } from '@/wallet/swap/approvals';
import { permit2Address } from '@/wallet/swap/contracts';
import { highestGasOf } from '@/wallet/swap/planSwap';

const refetchInterval = 30_000;

const isPermit2Approved = async (
  client: L2ReadClient,
  { sellToken, sellAmount = '0', taker }: Partial<SwapParameters>,
) =>
  sellToken !== ZERO_ADDRESS &&
  BigInt(sellAmount) <= (await readAllowance(client, sellToken as Address, taker as Address, permit2Address));

const coinsSoldIn = ({ sellToken, sellAmount = '0' }: Partial<SwapParameters>) =>
  sellToken === ZERO_ADDRESS ? BigInt(sellAmount) : 0n;

/** In bytes. */
const sampleSize = 1000;

/** Some chains charge for the bytes of a transaction besides its gas. Random ones can't be compressed, so they cost most. */
const readPrices = async (client: L2ReadClient, chainId: number, taker: Address) => {
  const data = `0x${bytesToHex(randomBytes(sampleSize))}` as const;
  const [fees, feeOfSample] = await Promise.all([
    client.estimateFeesPerGas(),
    isOpStack(chainId) ? client.estimateL1Fee({ account: taker, to: taker, data }) : 0n,
  ]);
  return { fees, byte: feeOfSample / BigInt(sampleSize) };
};

/** Their hex digits are two to a byte, and the names around them make up for signatures and an approval. */
const mostBytesOf = ({ steps = [] }: SuccessfulSwapQuote) => BigInt(JSON.stringify(steps).length) / 2n;

/**
 * The most that the gas of a swap and its approvals can cost, with the fees per gas that keep it. A quote could name any
 * fee, and use up more. A minute may pass until all is mined, so there is room for the price to rise.
 */
export const useHighestGasFee = (
  swap: Partial<SwapParameters>,
  quote: SuccessfulSwapQuote | undefined,
): { fee: SwapAmount; fees: Fees } | undefined => {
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
  const { data: balance } = useNativeBalance({ chainId, address: taker as Address });
  const symbol = findChainDefinition(chainId)?.nativeCurrency.symbol;
  if (!quote || !prices || isPending || !symbol) return undefined;
  const gas = highestGasOf(quote, isApproved);
  const feeAt = (price: bigint) => gas * price + mostBytesOf(quote) * prices.byte;
  const fees = withHeadroom(
    prices.fees,
    price => balance === undefined || feeAt(price) + coinsSoldIn(swap) <= balance,
  );
  const { chain } = quote.price.sell.token;
  return {
    fee: {
      token: { chainId, chain, address: ZERO_ADDRESS, symbol, price: coin?.price },
      amount: String(feeAt(fees.maxFeePerGas)),
    },
    fees,
  };
};
