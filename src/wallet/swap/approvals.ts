import type { Address } from 'viem';
import { encodeFunctionData } from 'viem/utils';
import type { ReadClient } from '@/wallet/rpc/clients';
import { allowanceAbi } from './contracts';

export type Allowance = { token: Address; spender: Address; units: bigint };

const approvalOf = ({ token, spender, units }: Allowance) => ({
  to: token,
  data: encodeFunctionData({ abi: allowanceAbi, functionName: 'approve', args: [spender, units] }),
});

/** The transactions that give an allowance. None if an earlier one covers what is needed. */
export const missingApprovals = async (
  reader: Pick<ReadClient, 'readContract' | 'call'>,
  owner: Address,
  allowance: Allowance,
  needed: bigint,
) => {
  const { token, spender } = allowance;
  const given = await reader.readContract({
    address: token,
    abi: allowanceAbi,
    functionName: 'allowance',
    args: [owner, spender],
  });
  if (given >= needed) return [];
  const approval = approvalOf(allowance);
  if (!given) return [approval];
  // Some tokens, such as USDT, change an allowance only from or to nothing.
  return reader.call({ account: owner, ...approval }).then(
    () => [approval],
    () => [approvalOf({ ...allowance, units: 0n }), approval],
  );
};
