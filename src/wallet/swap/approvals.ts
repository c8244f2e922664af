import type { Address, Hex } from 'viem';
import { encodeFunctionData } from 'viem/utils';
import type { SwapAmount } from '@/api/records/SwapQuote';
import { assertHex } from '@/wallet/hex';
import type { OwnTransaction } from '@/wallet/pendingTransactions';
import type { ReadClient } from '@/wallet/rpc/clients';
import { allowanceAbi, permit2Address, readAllowance } from './contracts';
import type { SwapPlan } from './planSwap';

type Approval = { to: Address; data: Hex };

const unlimited = 2n ** 256n - 1n;

const approve = (token: Address, spender: Address, units: bigint): Approval => ({
  to: token,
  data: encodeFunctionData({ abi: allowanceAbi, functionName: 'approve', args: [spender, units] }),
});

/** Some tokens change an allowance only from or to nothing. */
const changeAllowance = <Change extends { to: Address; data?: Hex }>(
  reader: Pick<ReadClient, 'call'>,
  owner: Address,
  spender: Address,
  change: Change,
) =>
  reader.call({ account: owner, to: change.to, data: change.data }).then(
    () => [change],
    () => [approve(change.to, spender, 0n), change],
  );

/** The transactions that let the exchange, or Permit2, move the token, unless its allowance covers the amount. */
export const missingApprovals = async (
  reader: ReadClient,
  owner: Address,
  { token, amount = '0' }: SwapAmount,
  { permit, approval, swap }: SwapPlan,
): Promise<OwnTransaction[]> => {
  if (!permit && !approval) return [];
  const to = assertHex(token.address);
  const spender = permit ? permit2Address : assertHex(swap.to);
  const allowance = await readAllowance(reader, to, owner, spender);
  if (BigInt(amount) <= allowance) return [];
  const needed = approval ?? approve(to, spender, unlimited);
  return allowance ? changeAllowance(reader, owner, spender, needed) : [needed];
};
