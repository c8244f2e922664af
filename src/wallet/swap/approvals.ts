import type { Address, Hex } from 'viem';
import { decodeFunctionResult, encodeFunctionData } from 'viem/utils';
import type { SuccessfulSwapQuote, SwapAmount, SwapParameters } from '@/api/records/SwapQuote';
import { assertHex, isSameAddress } from '@/wallet/hex';
import type { OwnTransaction } from '@/wallet/pendingTransactions';
import type { ReadClient } from '@/wallet/rpc/clients';
import { limitGas } from '@/wallet/transactions/limitGas';
import {
  allowanceAbi,
  distinctAddresses,
  lockdownAbi,
  permit2Address,
  readAllowance,
  rehearsalAbi,
} from './contracts';
import { approvalGasLimitOf, type SwapPlan, swapCallOf } from './planSwap';
import bytecode from './rehearsal.json';

type Approval = { to: Address; data: Hex };

export type Takeback = Approval & { gas: bigint };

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

/**
 * The transactions that end what the wallet has allowed an exchange earlier, beyond what this swap needs. A contract on the
 * way could behave in the rehearsal, and have the exchange take all of that once the swap is mined.
 */
export const readTakebacks = async (
  reader: Pick<ReadClient, 'call' | 'estimateGas' | 'getBlock'>,
  quote: SuccessfulSwapQuote | undefined,
  { taker, sellToken = '', sellAmount = '0' }: Partial<SwapParameters>,
  valuables: string[],
): Promise<Takeback[]> => {
  const exchange = assertHex(swapCallOf(quote)?.to);
  const owner = taker as Address;
  const tokens = distinctAddresses([sellToken, ...valuables]);
  const needed = quote?.steps?.[0]?.type === 'permit2' ? 0n : BigInt(sellAmount);
  const args = [tokens, exchange, sellToken as Address, needed] as const;
  const { data = '0x' } = await reader.call({
    account: owner,
    to: owner,
    data: encodeFunctionData({ abi: rehearsalAbi, functionName: 'findExcesses', args }),
    stateOverride: [{ address: owner, code: assertHex(bytecode.Rehearsal) }],
  });
  const [allowed, permitted] = decodeFunctionResult({
    abi: rehearsalAbi,
    functionName: 'findExcesses',
    data,
  });
  const changes = tokens
    .filter((_, index) => allowed[index])
    .map(token =>
      needed && isSameAddress(token, sellToken)
        ? changeAllowance(reader, owner, exchange, approve(token, exchange, needed))
        : [approve(token, exchange, 0n)],
    );
  const pairs = tokens.filter((_, index) => permitted[index]).map(token => ({ token, spender: exchange }));
  const lockdown: Approval = {
    to: permit2Address,
    data: encodeFunctionData({ abi: lockdownAbi, functionName: 'lockdown', args: [pairs] }),
  };
  const takebacks = [...(await Promise.all(changes)).flat(), ...(pairs.length ? [lockdown] : [])];
  const gas = approvalGasLimitOf(quote);
  return Promise.all(
    // One that has to wait for another can't be estimated yet.
    takebacks.map(takeback =>
      limitGas(reader, owner, { ...takeback, gas }, gas).catch(() => ({ ...takeback, gas })),
    ),
  );
};
