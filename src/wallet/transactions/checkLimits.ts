import type { Address } from 'viem';
import type { Fees } from '@/wallet/fees/estimateGas';
import type { OwnTransaction } from '@/wallet/pendingTransactions';
import type { ReadClient } from '@/wallet/rpc/clients';
import { HeldUpError } from './inDoubt';

/** Rejects if blocks take more by now than was shown: the transaction would wait, and all later ones with it. */
export const checkPrice = async (
  reader: Pick<ReadClient, 'getBlock'>,
  { maxFeePerGas, maxPriorityFeePerGas = 0n }: Partial<Fees>,
) => {
  if (maxFeePerGas === undefined) return;
  const { baseFeePerGas } = await reader.getBlock();
  if ((baseFeePerGas ?? 0n) + maxPriorityFeePerGas > maxFeePerGas)
    throw new HeldUpError("Network fees have gone up since they were shown, so this wasn't sent.");
};

/** Rejects if the transaction would also fail now, or needs more gas than it gets: that would be paid for too. */
export const checkLimits = async (
  reader: Pick<ReadClient, 'estimateGas' | 'getBlock'>,
  account: Address,
  { to, data, value, gas, ...fees }: OwnTransaction & { gas: bigint },
) => {
  const [needed] = await Promise.all([
    reader.estimateGas({ account, to, data, value }),
    checkPrice(reader, fees),
  ]);
  if (needed > gas) throw new Error('Transaction needs more gas than was shown');
};
