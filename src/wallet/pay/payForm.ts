import { formatCents } from '@/utilities/dollars';
import { amountTextToQuantity } from '@/wallet/amountText';
import { paidToken } from './usdc';

const unitsPerCent = 10n ** BigInt(paidToken.decimals - 2);

/**
 * Keeps digits and one decimal point, with at most two digits after it. In a pasted "12,50" the comma is the
 * decimal point, in "1,250" it only groups the digits.
 */
export const filterAmount = (typed: string) => {
  const amount = typed.replace(/[^\d.,]/g, '').replace(/^(\d*),(\d{1,2})$/, '$1.$2');
  const [whole = '', fraction] = amount.replaceAll(',', '').split('.');
  return fraction === undefined ? whole : `${whole}.${fraction.slice(0, 2)}`;
};

/** In dollars; fractions of a cent are cut. */
export const formatUnits = (units: bigint) => formatCents(Number(units / unitsPerCent));

/** What the form shows for a filtered amount. An unknown balance doesn't block the payment. */
export const payForm = (text: string, balance: bigint | undefined) => {
  const units = amountTextToQuantity(text, paidToken.decimals);
  if (balance !== undefined && units > balance) {
    const shortfall = `You only have ${formatUnits(balance).slice(1)} USDC in your wallet.`;
    return { units, title: 'Insufficient funds', canPay: false, shortfall };
  }
  return { units, title: text ? 'Confirm' : 'Enter amount', canPay: units > 0n };
};
