import { formatCents } from '@/utilities/dollars';
import { amountTextToQuantity } from '@/wallet/amountText';
import { paidToken } from './usdc';

const unitsPerCent = 10n ** BigInt(paidToken.decimals - 2);

const plainAmount = /^\d*([.,]\d{0,2})?$/;
/** Groups of three digits after one kind of mark, then maybe cents after another. */
const groupedAmount = /^([1-9]\d{0,2})([.,'’\s])(\d{3}(?:\2\d{3})*)((?!\2)[.,]\d{0,2})?$/;

/** Keeps digits and the first decimal point, with at most two digits after it. */
const filterAmount = (typed: string) => {
  const [whole = '', fraction] = typed.replace(/[^\d.]/g, '').split('.');
  return fraction === undefined ? whole : `${whole}.${fraction.slice(0, 2)}`;
};

/**
 * The amount text for what was typed or pasted, in any country's format. A single point is a decimal point. Undefined if
 * a comma could mean either.
 */
export const readAmount = (typed: string, decimalMark: string) => {
  const text = typed.replace(/^[^\d.,]+|[^\d.,]+$/g, '');
  if (plainAmount.test(text)) return text.replace(',', '.');
  const [, first, mark = '', rest = '', cents = ''] = groupedAmount.exec(text) ?? [];
  const isUnclear = rest.length === 3 && !cents && ['.', decimalMark].includes(mark);
  if (first && !isUnclear) return first + rest.replaceAll(mark, '') + cents.replace(',', '.');
  return text.includes(',') ? undefined : filterAmount(text);
};

/** In dollars; fractions of a cent are cut. */
export const formatUnits = (units: bigint) => formatCents(Number(units / unitsPerCent));

/** What the form shows for an amount text. An unknown balance doesn't block the payment. */
export const payForm = (text: string, balance: bigint | undefined) => {
  const units = amountTextToQuantity(text, paidToken.decimals);
  if (balance !== undefined && units > balance) {
    const shortfall = `You only have ${formatUnits(balance).slice(1)} USDC in your wallet.`;
    return { units, title: 'Insufficient funds', canPay: false, shortfall };
  }
  return { units, title: text ? 'Confirm' : 'Enter amount', canPay: units > 0n };
};
