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

/**
 * A token could burn any amount of gas. The page has shown what a limit costs, so nothing gets more. The need may grow
 * until the transaction is mined. Rejects if the transaction would fail now, since that would be paid for too.
 */
export const limitGas = async <Request extends OwnTransaction>(
  reader: Pick<ReadClient, 'estimateGas' | 'getBlock'>,
  account: Address,
  request: Request,
  limit: bigint,
) => {
  const { to, data, value } = request;
  const [estimate] = await Promise.all([
    reader.estimateGas({ account, to, data, value }),
    checkPrice(reader, request),
  ]);
  if (estimate > limit) throw new Error('Transaction needs more gas than was shown');
  const ample = (estimate * 3n) / 2n;
  return { ...request, gas: ample < limit ? ample : limit };
};
