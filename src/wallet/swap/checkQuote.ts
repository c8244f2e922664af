import { hashTypedData } from 'viem/utils';
import type { SuccessfulSwapQuote, SwapAmount, SwapParameters } from '@/api/records/SwapQuote';
import { findChainByKey } from '@/wallet/chains';
import type { Fees } from '@/wallet/fees/estimateGas';
import { isSameAddress } from '@/wallet/hex';
import { ZERO_ADDRESS } from '@/wallet/positions';
import { ETHER_DECIMALS } from '@/wallet/tokenAmounts';
import { permit2Address, permitTypes } from './contracts';
import type { SwapPlan } from './planSwap';

/** What the person chose and sees. None of it comes from the quote. */
export type SwapIntent = SwapParameters & {
  sellDecimals: number;
  buyDecimals: number;
  /** The most that each gas may cost. */
  fees: Fees;
};

const isShown = (
  { token, amount }: SwapAmount,
  chosen: { chainId: number; address: string; decimals: number; amount?: string },
) =>
  findChainByKey(token.chain)?.id === chosen.chainId &&
  isSameAddress(token.address, chosen.address) &&
  (token.decimals ?? ETHER_DECIMALS) === chosen.decimals &&
  amount === (chosen.amount ?? amount);

/** In seconds. The device's clock may be a little behind. */
const maxPermitLifetime = 30 * 60;
const clockTolerance = 5 * 60;

/** Whoever has a permit could wait for a better moment to use it. */
const endsSoon = (deadline: unknown) =>
  Number(deadline) <= Date.now() / 1000 + maxPermitLifetime + clockTolerance;

const expectedPermit = ({ sellChainId, sellToken, sellAmount }: SwapIntent, { permit, swap }: SwapPlan) => ({
  domain: { name: 'Permit2', chainId: sellChainId, verifyingContract: permit2Address },
  types: permitTypes,
  primaryType: 'PermitTransferFrom',
  message: {
    permitted: { token: sellToken, amount: sellAmount },
    spender: swap.to,
    nonce: permit?.message.nonce,
    deadline: permit?.message.deadline,
  },
});

/** Compares a quote with what was chosen. Returns what is wrong, if anything. */
export const checkQuote = (
  { price: { sell, buy } }: SuccessfulSwapQuote,
  plan: SwapPlan,
  intent: SwapIntent,
): string | undefined => {
  const { sellChainId, sellToken, sellAmount, buyChainId, buyToken } = intent;
  const { swap, allowance, permit } = plan;
  const sold = {
    chainId: sellChainId,
    address: sellToken,
    decimals: intent.sellDecimals,
    amount: sellAmount,
  };
  if (!isShown(sell, sold)) return 'sells something else';
  if (!isShown(buy, { chainId: buyChainId, address: buyToken, decimals: intent.buyDecimals }))
    return 'buys something else';

  // No fee in coins either: only the service itself could say what it is worth.
  if ((swap.value ?? 0n) !== (sellToken === ZERO_ADDRESS ? BigInt(sellAmount) : 0n))
    return 'pays another amount';
  if (allowance && !isSameAddress(allowance.token, sellToken)) return 'approves something else';
  if (permit && hashTypedData(permit as never) !== hashTypedData(expectedPermit(intent, plan) as never))
    return 'permits something else';
  if (permit && !endsSoon(permit.message.deadline)) return 'permits it for too long';
  return undefined;
};
